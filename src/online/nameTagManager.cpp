/*
 * Keeps a tag above each player of a match, afresh in every late frame. The slot ties everything
 * together: the tag at an index belongs to the user id at the same index of the lobby. For each
 * active tag, first its looks are set from the lobby, the roles and the score table, then its pose
 * from the player's place and the camera.
 */
#include "online/nameTagManager.h"

#include <algorithm>
#include <string>

#include "avatar/characterInput.h"
#include "core/onlinePart.h"
#include "online/matchScores.h"
#include "online/networkMainData.h"
#include "online/networkManagerRooms.h"
#include "online/playerValue.h"
#include "platform/render/camera.h"
#include "platform/widgets/spriteImage.h"
#include "platform/widgets/text.h"

namespace game {

namespace {

/// Who falls is thrown away from where he stood.
vec3 placeOf(const SceneObject& player) {
    const auto* walker = player.get<characterInput>();
    // Without a pelvis, or while he is on his feet, the object itself gives the place.
    const SceneObject* body = walker && walker->characterDisabled ? walker->pelvis.get() : nullptr;
    return (body ? *body : player).position();
}

}  // namespace

void nameTagManager::onLateFrame() {
    const auto* match = onlinePart<networkMainData>(scene());
    const auto* lobby = onlinePart<networkManagerRooms>(scene());
    if (!match || !lobby || !mainCamera) return;
    const platform::RoomPlayer* me = engine().network.rooms.me();
    for (size_t slot = 0; slot < nameTags.size(); ++slot) {
        const std::string& userID = lobby->playerIDs[slot];
        const SceneObject* player = match->whereIs(userID);
        // Without an object the tag keeps its last state, so one that was never switched on stays
        // off.
        if (player) nameTags[slot]->setActive(player->isActive());  // who has left the match leaves his behind
        if (!nameTags[slot]->isActive()) continue;
        dress(*nameTags[slot], static_cast<int>(slot));
        place(*nameTags[slot], player, me && me->userID == userID);
    }
}

// The tag needs children named nameObj, iconObj, bgObj and crownObj. If the lobby has no record of
// the player, the tag keeps its former looks.
void nameTagManager::dress(SceneObject& tag, int slot) const {
    const auto* lobby = onlinePart<networkManagerRooms>(scene());
    const std::string& userID = lobby->playerIDs[slot];
    const playerValue* player = lobby->playerWith(userID);
    auto* name = tag.findNamed("nameObj")->get<platform::Text>();
    if (!player || !name) return;
    name->text = shownName(engine(), player->name);
    name->colour = networkManagerRooms::getRankColor(player->mpRank);
    // The lobby's record can outlast the player's presence in the room; the icon then changes to
    // the closing one.
    const bool isThere = engine().network.rooms.player(userID);
    auto& sprites = engine().interface.sprites;
    if (auto* icon = tag.findNamed("iconObj")->get<platform::SpriteImage>())
        icon->sprite = sprites.find(isThere ? "rank." + std::to_string(player->mpRank) : "icon.close");
    if (auto* ground = tag.findNamed("bgObj")->get<platform::SpriteImage>())
        ground->sprite = sprites.find(
            onlinePart<networkMainData>(scene())->isPlayerCurrentlyWanted(userID) ? "card.wanted" : "card.police");
    const auto& table = onlinePart<matchScores>(scene())->table;
    // The table is sorted with the best first, so its front row leads. While it is empty nobody
    // wears the crown.
    tag.findNamed("crownObj")->setActive(!table.empty() && table.front().userID == userID);
}

/// It keeps its size on the screen, however far the camera zooms out.
void nameTagManager::place(SceneObject& tag, const SceneObject* player, bool isOwn) const {
    const float size = mainCamera->size;
    // Height and scale both grow with the camera's size: at 10 the tag floats 3.25 units up with a
    // scale of 0.01, at 20 it is 6.5 and 0.02. A tag without a player stays where it is.
    const vec3 above = player ? placeOf(*player) + vec3(0, 3.25f * size / 10, 0) : tag.position();
    // The others' tags glide after them, which smooths jerky movement: at 60 frames a second they
    // cover about 0.83 of the way each frame, and from 0.02 s a frame all of it. The own tag
    // follows at once.
    const float part = isOwn ? 1 : std::min(50 * engine().clock.frameTime(), 1.0f);
    tag.setPose(glm::mix(tag.position(), above, part), mainCamera->object().rotation());
    tag.setLocalScale(vec3(size / 1000));
}

}  // namespace game
