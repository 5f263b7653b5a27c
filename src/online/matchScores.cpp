#include "online/matchScores.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "online/networkMainData.h"
#include "online/scoreParticles.h"
#include "platform/network/networkView.h"
#include "police/copsManager.h"
#include "run/gameManager.h"
#include "world/Grid.h"

namespace game {

using platform::MaySend;
using platform::RoomPlayer;

namespace {

constexpr int asPolice = 10, asWanted[] = {20, 30, 40, 60, 100};  // points a second; the wanted by every second star
constexpr int sparkRanks[] = {0, 0, 1, 2, 3};                     // of his sparks, likewise
constexpr float nextTable = 2;                                    // s
constexpr float lastWords = 1.2f;  // s from the end of the clock to the result, for all to say theirs
constexpr std::array places{10000, 8000, 6000, 5000, 4500, 4000, 3500, 3000, 2500, 2000, 1500, 1000, 500, 0, 0, 0};
constexpr int survival = 5000, lessForDeath = 1000, forRole = 1000;

}  // namespace

void matchScores::onCreate() {
    view_ = get<platform::NetworkView>();
    view_->takes("setScore", MaySend::anyone, *this, &matchScores::setScore);
    view_->takes("updateScores", MaySend::master, *this, &matchScores::updateScores);
    rooms().listeners.add(*this);
}

// --- the course of a match

void matchScores::reset() {
    cancelDelayed();
    table.clear();
    myScore = deathCount = wantedPickups = rolesMoved_ = 0;
    paidSeconds_ = 0;
    isFinal = isCounting_ = hasEnded_ = false;
}

void matchScores::begin() {
    reset();
    begun_ = rooms().now();
    isCounting_ = true;
    addScorePerSecond();
    sync();
}

void matchScores::end() {
    if (std::exchange(hasEnded_, true)) return;
    isCounting_ = false;
    cancelDelayed();
    showRank(false, 0);
    tellMaster();
    delay(&matchScores::sendResult, lastWords);
}

void matchScores::masterChanged() {
    if (hasEnded_ && !isFinal) delay(&matchScores::sendResult, lastWords);
}

// --- the player's own points

/// By the room's time, so that a slow machine costs nobody points.
void matchScores::addScorePerSecond() {
    const double played = rooms().now() - begun_;
    const int second = static_cast<int>(played) + 1;
    myScore += (second - std::exchange(paidSeconds_, second)) * pointsPerSecond();
    tellMaster();
    constexpr double inside = 1.05;  // s: the next second has begun, also when the room's time shifts a little
    delay(&matchScores::addScorePerSecond, static_cast<float>(inside - std::fmod(played, 1)));
}

/// A wanted player earns nothing where the police can't follow him.
int matchScores::pointsPerSecond() {
    auto* run = find<gameManager>("gameManager");
    auto* match = get<networkMainData>();
    const bool isWanted = match->isCurrentlyWanted();
    const SceneObject* player = run ? run->controlled() : nullptr;
    const auto* world = find<Grid>("gridManager");
    bool isOutside = false;
    if (isWanted && player && world && player->hasTag("helicopter")) {
        const int x = static_cast<int>(player->position().x), z = static_cast<int>(player->position().z);
        isOutside = world->isInOcean(x, z) || world->isAboveRocks(x, z);
    }
    if (run) run->inRestrictedZoneRoyale = isOutside;
    const int stars = run && run->copManager ? run->copManager->currentLevel : 0;
    const int rank = std::clamp(stars / 2 - 1, 0, static_cast<int>(std::size(asWanted)) - 1);
    showRank(isWanted, sparkRanks[rank]);
    return isOutside ? 0 : isWanted ? asWanted[rank] : asPolice;
}

void matchScores::showRank(bool isWanted, int rank) const {
    const auto* run = find<gameManager>("gameManager");
    if (auto* particles = run ? run->get<scoreParticles>() : nullptr) particles->enableParticlesMP(isWanted, rank);
}

void matchScores::addScore(int amount) {
    if (!isCounting_) return;
    myScore += amount;
    tellMaster();
}

void matchScores::tellMaster() {
    view_->callMaster(&matchScores::setScore, myScore);
}

// --- the table

/// Nobody can have more than the time and the moves of roles may have brought him.
int matchScores::most() const {
    constexpr double fastest = asWanted[std::size(asWanted) - 1], slack = 5;  // points a second; s
    return static_cast<int>((rooms().now() - begun_ + slack) * fastest) + (rolesMoved_ + 1) * arrest;
}

void matchScores::setScore(const RoomPlayer& from, int score) {
    if (!rooms().isMaster() || isFinal || score < 0 || score > most()) return;
    auto row = std::find_if(table.begin(), table.end(), [&](const Row& row) { return row.userID == from.userID; });
    if (row == table.end()) row = table.insert(row, Row{from.userID, from.name});
    row->score = std::max(row->score, score);
    std::stable_sort(table.begin(), table.end(), [](const Row& a, const Row& b) { return a.score > b.score; });
}

void matchScores::sync() {
    if (rooms().isMaster()) {
        get<networkMainData>()->lookAfterRoles();
        sendTable(false);
    }
    delay(&matchScores::sync, nextTable);
}

/// Alone, nobody can send it.
void matchScores::sendResult() {
    if (!rooms().isInRoom()) isFinal = true;
    if (rooms().isMaster() && !isFinal) sendTable(true);
}

void matchScores::sendTable(bool isLast) {
    std::vector<std::string> names, userIDs;
    std::vector<int> scores;
    for (const Row& row : table) {
        names.push_back(row.name);
        scores.push_back(row.score);
        userIDs.push_back(row.userID);
    }
    view_->callAll(&matchScores::updateScores, names, scores, userIDs, isLast);
}

void matchScores::updateScores(const RoomPlayer&, std::vector<std::string> names, std::vector<int> scores,
                               std::vector<std::string> userIDs, bool isLast) {
    const size_t count = names.size();
    if (isFinal || scores.size() != count || userIDs.size() != count) return;
    std::vector<Row> told;
    for (size_t i = 0; i < count; ++i)
        if (get<networkMainData>()->slotOf(userIDs[i]) >= 0) told.push_back({userIDs[i], names[i], scores[i]});
    table = std::move(told);
    isFinal = isLast;
}

// --- the reward

matchScores::Result matchScores::result() const {
    const RoomPlayer* me = rooms().me();
    Result result{.score = myScore};
    const auto mine =
        std::find_if(table.begin(), table.end(), [&](const Row& row) { return me && row.userID == me->userID; });
    if (mine != table.end()) result.score = mine->score;
    result.position =
        static_cast<int>(std::count_if(table.begin(), mine, [&](const Row& row) { return row.score >= result.score; }));
    result.positionScore = places[std::min<size_t>(result.position, places.size() - 1)];
    result.survivalScore = std::max(0, survival - lessForDeath * deathCount);
    result.wantedPickupScore = forRole * wantedPickups;
    return result;
}

}  // namespace game
