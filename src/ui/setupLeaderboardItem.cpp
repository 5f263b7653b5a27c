/*
 * Fills a row from a rank and an opponent, or dresses it as the key to a present. Both looks
 * follow from the reward level of the rank. setupClaim() has to come before claimReward(), which
 * passes on the level stored there.
 */
#include "ui/setupLeaderboardItem.h"

#include "platform/widgets/layout.h"
#include "platform/widgets/selectable.h"
#include "platform/widgets/spriteImage.h"
#include "progression/questManager.h"

namespace game {

namespace {

constexpr vec4 ownInk(1, 0.82f, 0.22f, 1);

// Level 2 gives "reward.2" for the icon; callers add ".card" for the row and ".key" for the key.
std::string lookOf(int level) {
    return "reward." + std::to_string(level);
}

}  // namespace

setupLeaderboardItem::setupLeaderboardItem() {
    offer("claimReward", &setupLeaderboardItem::claimReward);
}

void setupLeaderboardItem::setupItem(int rankNumber, const dailyCompetition::Opponent& who, Who kind) {
    auto& sprites = engine().interface.sprites;
    // Ranks count from 0, so rank 0 reads "1"; rewardLevel() takes the number as it is.
    rank.write(std::to_string(rankNumber + 1));
    name.write(who.name);
    score.write(std::to_string(who.score));
    const std::string picture =
        "vehicle." + std::to_string(who.vehicle.rarity) + "." + std::to_string(who.vehicle.number);
    // Without a picture of that name the row keeps the sprite it has.
    if (sprites.has(picture)) vehicle->get<platform::SpriteImage>()->sprite = sprites.find(picture);

    auto& ground = *get<platform::SpriteImage>();
    ground.sprite = sprites.find(lookOf(dailyCompetition::rewardLevel(rankNumber)) + ".card");
    const float light = kind == Who::player ? 1 : kind == Who::other ? 0.75f : 0.42f;
    ground.colour = vec4(light, light, light, 1);
    if (kind == Who::player)
        for (const LayoutField* text : {&rank, &name, &score}) text->colour(ownInk);
}

void setupLeaderboardItem::setupClaim(int rankNumber, const std::string& words) {
    rewardLevel_ = dailyCompetition::rewardLevel(rankNumber);
    platform::setFace(*get<platform::Selectable>(), lookOf(rewardLevel_) + ".key");
    object().findNamed("icon")->get<platform::SpriteImage>()->sprite =
        engine().interface.sprites.find(lookOf(rewardLevel_));
    object().findNamed("text")->get<platform::Text>()->text = words;
}

void setupLeaderboardItem::claimReward() {
    if (auto* quests = find<questManager>("questManager")) quests->claimLeaderboard(rewardLevel_);
}

}  // namespace game
