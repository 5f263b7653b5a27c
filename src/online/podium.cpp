/*
 * Shows the end of a match: the best players rise on their blocks, then the reward is counted up.
 * moveUpPodiums starts show(), which waits for the scores, fills the signs, lowers the blocks and
 * awaits rise() for one after another. It hands over to showRubyReward(), which awaits count()
 * line by line and finally loads the next scene. onCreate has to note the heights of the blocks
 * before show() lowers them, since rise() takes heights_ as its goal. total_ and rubyCounter_
 * carry the sum from one line to the next.
 */
#include "online/podium.h"

#include <algorithm>
#include <string>

#include "core/quests.h"
#include "online/lobbyPreviews.h"
#include "online/networkManagerRooms.h"
#include "online/playerValue.h"
#include "platform/audio/audioSource.h"
#include "platform/render/camera.h"
#include "platform/render/particleSystem.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/spriteImage.h"
#include "services/fadePanel.h"
#include "services/placeName.h"
#include "services/sounds.h"

namespace game {

namespace {

constexpr float sunk = 20;           // units that the blocks rise on a wide screen
constexpr float headroom = 5;        // units that a model stands above its block
constexpr float unitsOfScreen = 15;  // to one of the world
constexpr float latestResult = 5;    // s that the podium waits for the last word of the master
constexpr int pointsForRuby = 2000;
constexpr float lineTime = 0.5f;  // s in which a line counts up

}  // namespace

void podium::onCreate() {
    for (size_t i = 0; i < blocks.size(); ++i) heights_[i] = blocks[i] ? blocks[i]->localPosition().y : 0;
}

void podium::moveUpPodiums() {
    // Routines still running are ended first, so that two shows don't move the same blocks at
    // once.
    endRoutines();
    run(show());
}

// --- the best three

Routine podium::show() {
    const auto* scores = get<matchScores>();
    // When the scores aren't final after these seconds, the show goes on with the result as it
    // stands.
    for (float waited = 0; !scores->isFinal && waited < latestResult; waited += engine().clock.frameTime())
        co_await nextFrame();
    result_ = scores->result();
    auto* lobby = get<networkManagerRooms>();
    lobby->show(networkManagerRooms::Stage::podium);
    // Needs the lobby's values and the room's own idea of who the player is, so it comes before
    // the disconnect.
    setupTop3();
    lobby->disconnectOnGameOver();
    platform::Store& store = engine().store;
    store.add(keys::sideQuestProgress(sideQuests::podiumsOnline), 1);
    // Positions count from 0, so 0 is the winner.
    if (result_.position == 0) store.add(keys::sideQuestProgress(sideQuests::firstPlacesOnline), 1);
    // Whole rubies only: a total of 4500 adds 4500 / 2000 = 2, and the rest is dropped.
    store.add("freeRubyAmount", result_.total() / pointsForRuby);  // counted up later, when he may have closed the game

    // A higher screen shows more of the way up, which takes no longer there.
    const auto* canvas = panelGameOver->parent()->get<platform::Canvas>();
    // A canvas 900 high gives 900 / 2 / 15 + 5 = 35 units. Up to a height of 450 the result is no
    // more than 20, and sunk decides.
    const float depth = std::max(sunk, canvas->size().y / 2 / unitsOfScreen + headroom);
    for (SceneObject* block : blocks)
        if (block) block->setLocalPosition(block->localPosition() - vec3(0, depth, 0));
    playSound(scene(), "podiumFanfare");
    co_await seconds(0.2f);
    // Runs from the last block to the first, so the winner rises at the end. The pitch climbs with
    // the places: 1.0 for place 2, 1.4 for place 1 and 1.8 for place 0.
    for (int place = static_cast<int>(blocks.size()); place-- > 0;) {
        run(playPodiumSoundDelayed(1.8f - 0.4f * static_cast<float>(place)));
        // The speed grows with the depth, so that the time stays the same: 35 units deep means 35
        // / 20 = 1.75 times the speed.
        const auto rising = run(rise(place, podiumMoveSpeed * depth / sunk));
        while (isRunning(rising)) co_await nextFrame();
        if (place == 0) celebrate();
        co_await seconds(place ? 0.5f : 2.5f);
    }
    if (auto* panel = panelGameOver->get<fadePanel>()) panel->fadeMe();
    get<lobbyPreviews>()->clearAll();
    run(showRubyReward());
}

void podium::setupTop3() {
    const auto* lobby = get<networkManagerRooms>();
    auto* models = get<lobbyPreviews>();
    const auto& table = get<matchScores>()->table;
    const platform::RoomPlayer* me = engine().network.rooms.me();
    const auto draw = [&](const LayoutField& picture, std::string_view sprite) {
        if (auto* image = picture->get<platform::SpriteImage>())
            image->sprite = engine().interface.sprites.find(sprite);
    };
    for (size_t place = 0; place < signs_.size(); ++place) {
        const Sign& sign = signs_[place];
        // Null when the table has fewer entries than there are signs, or when the lobby has no
        // slot with that userID; the card is then hidden and no model is set up.
        const playerValue* player = place < table.size() ? lobby->playerWith(table[place].userID) : nullptr;
        sign.card.show(player);
        if (!player) continue;
        sign.name.write(shownName(engine(), player->name));
        sign.name.colour(networkManagerRooms::getRankColor(player->mpRank));
        draw(sign.rankIcon, "rank." + std::to_string(player->mpRank));
        draw(sign.card, me && me->userID == table[place].userID ? "card.mine" : "card");
        // The winner goes to the single camera, the others to the member of their place.
        place == 0 ? models->enableSingleCam(*player, true)
                   : models->setupMember(*player, static_cast<int>(place), true);
    }
    winnersCrown.show(false);
    panelGameOver.show(true);
    if (auto* panel = panelGameOver->get<fadePanel>()) panel->defadeMe();
}

/// The signs are on the screen, and ride on the blocks.
void podium::onLateFrame() {
    auto* canvas = panelGameOver.isShown() ? panelGameOver->parent()->get<platform::Canvas>() : nullptr;
    if (!canvas || !eye) return;
    // Half the height of the canvas in units of the world: 900 gives 30. The view grows with the
    // canvas, so a block keeps its size in canvas units.
    eye->size = canvas->size().y / 2 / unitsOfScreen;
    for (size_t place = 0; place < signs_.size(); ++place)
        if (blocks[place])
            signs_[place].top->setPosition(canvas->fromScreen(vec2(eye->toScreen(blocks[place]->position()))));
}

Routine podium::rise(int place, float speed) {
    Ref<SceneObject> block = blocks[place];
    // The block is tested again after each wait, so the routine ends once the reference is empty,
    // and at once where there is no block.
    while (block && block->localPosition().y < heights_[place]) {
        vec3 position = block->localPosition();
        // The limit stops the last step exactly at the goal, however long the frame was, and
        // thereby ends the loop.
        position.y = std::min(position.y + speed * engine().clock.frameTime(), heights_[place]);
        block->setLocalPosition(position);
        co_await endOfFrame();
    }
}

Routine podium::playPodiumSoundDelayed(float pitch) {
    co_await seconds(0.3f);
    playSound(scene(), "podiumUp", pitch);
}

void podium::celebrate() {
    winnersCrown.show(true);
    if (!confetti) return;
    for (auto* paper : confetti->allInChildren<platform::ParticleSystem>()) paper->play();
}

// --- the reward

Routine podium::showRubyReward() {
    // Both start anew here because count() builds on total_, and checkRubyCounter only reacts to
    // more rubies than rubyCounter_ holds.
    total_ = rubyCounter_ = 0;
    const std::pair<const LayoutField*, int> lines[] = {{&scoreText, result_.score},
                                                        {&positionText, result_.positionScore},
                                                        {&survivalText, result_.survivalScore},
                                                        {&wantedPickupText, result_.wantedPickupScore}};
    for (const auto& [line, points] : lines) line->write("0");
    totalText.write("0");
    rubyAmountText.write("+0");
    positionObj.write(placeName(engine(), result_.position + 1) + "#");
    rubyPanel.show(true);
    if (auto* panel = rubyPanel->get<fadePanel>()) panel->defadeMe();
    for (const auto& [line, points] : lines) {
        sparkleBeside(*line);
        // count() keeps a reference to the line across its waits. It refers to a field of the
        // podium, not to the loop's own variable.
        const auto counting = run(count(*line, points));
        while (isRunning(counting)) co_await nextFrame();
        // Added only after the line has finished, since count() shows total_ plus its own part;
        // earlier, the points would appear twice.
        total_ += points;
    }
    sparkleBeside(totalText);
    co_await seconds(3);
    rubyPanel.show(false);
    get<networkManagerRooms>()->openMenu(true);
    scene().load("transitionScene");
}

void podium::sparkleBeside(const LayoutField& line) const {
    auto* sparks = counterParticles ? counterParticles->get<platform::RectTransform>() : nullptr;
    const auto* place = line ? line->get<platform::RectTransform>() : nullptr;
    // Only the height is taken from the line; the sparks keep their own x.
    if (sparks && place) sparks->setAnchoredPosition({sparks->anchoredPosition().x, place->anchoredPosition().y});
}

Routine podium::count(const LayoutField& line, int points) {
    // Without points the loop is skipped and the line keeps its "0". Otherwise a frame of 0.125 s
    // adds a quarter, so 1000 points show as 250, 500, 750 and 1000. As part is capped at 1, the
    // last turn shows the exact number.
    for (float part = 0; part < 1 && points > 0; co_await endOfFrame()) {
        part = std::min(part + engine().clock.frameTime() / lineTime, 1.0f);
        const int shown = static_cast<int>(part * static_cast<float>(points));
        line.write(std::to_string(shown));
        totalText.write(std::to_string(total_ + shown));
        checkRubyCounter(total_ + shown);
    }
}

/// Each with its own tick, a little higher than the last.
void podium::checkRubyCounter(int points) {
    // Goes on only when another multiple of 2000 is reached: 1999 gives 0, 2000 gives 1. Should
    // one frame pass several, the counter jumps to the newest and sounds once, at its pitch; 3
    // rubies give 1.15.
    if (rubyCounter_ >= points / pointsForRuby) return;
    rubyCounter_ = points / pointsForRuby;
    rubyAmountText.write("+" + std::to_string(rubyCounter_));
    if (!addRubySound) return;
    addRubySound->pitch = 1 + 0.05f * static_cast<float>(rubyCounter_);
    addRubySound->play();
}

}  // namespace game
