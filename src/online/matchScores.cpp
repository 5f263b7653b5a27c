#include "online/matchScores.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "online/networkMainData.h"
#include "online/networkManagerRooms.h"
#include "online/scoreParticles.h"
#include "platform/network/networkView.h"
#include "police/copsManager.h"
#include "run/gameManager.h"
#include "world/Grid.h"
#include "world/cells.h"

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
    constexpr platform::Within points{0, 1e6}, player{1, 8}, yesOrNo{0, 1};  // the second in letters of his id
    view_->takes("setScore", MaySend::anyone, *this, &matchScores::setScore, points);
    view_->takes("updateScores", MaySend::master, *this, &matchScores::updateScores, player, points, yesOrNo);
    rooms().listeners.add(*this);
}

// --- the course of a match

void matchScores::reset() {
    cancelDelayed();
    table.clear();
    myScore = deathCount = wantedPickups = 0;
    paidSeconds_ = visualScoreTarget_ = 0;
    visualScoreCurrent = 0;
    isFinal = isCounting_ = hasEnded_ = false;
}

/// Whoever comes late believes what the others may have earned meanwhile.
void matchScores::begin(double startsAt, int length) {
    constexpr double slack = 5;  // s: news of roles take their time
    reset();
    begun_ = rooms().now();
    endsAt_ = startsAt + length;
    const double late = std::clamp(begun_ - startsAt, 0.0, static_cast<double>(length));
    earned_.fill(static_cast<int>((late + slack) * asWanted[std::size(asWanted) - 1]));
    paidMoves_ = {10, 0.25};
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

/// By the room's time, so that a slow machine costs nobody points. Outside the room there are none. The service may say
/// of that time what it likes: no second is paid twice, and none after the end.
void matchScores::addScorePerSecond() {
    if (!rooms().isInRoom()) {
        visualScoreTarget_ = myScore;
        return;
    }
    const double played = rooms().now() - begun_;
    const int all = static_cast<int>(std::max(endsAt_ - begun_, 0.0)) + 1;
    const int second = static_cast<int>(std::clamp(played + 1, 1.0 * paidSeconds_, 1.0 * all));
    const int unpaid = second - std::exchange(paidSeconds_, second);
    const int amount = pointsPerSecond();
    myScore += unpaid * amount;
    visualScoreTarget_ = myScore + amount;
    const auto& players = get<networkManagerRooms>()->playerIDs;
    for (size_t slot = 0; slot < players.size(); ++slot)
        earned_[slot] +=
            unpaid * (get<networkMainData>()->isPlayerCurrentlyWanted(players[slot]) ? asWanted[rank()] : asPolice);
    tellMaster();
    updateScoresLocal();
    constexpr double inside = 1.05;  // s: the next second has begun, also when the room's time shifts a little
    delay(&matchScores::addScorePerSecond, static_cast<float>(inside - std::fmod(played, 1)));
}

/// Of the wanted, by the stars.
int matchScores::rank() const {
    const auto* police = find<copsManager>("copsManager");
    const int stars = police ? police->currentLevel : 0;
    return std::clamp(stars / 2 - 1, 0, static_cast<int>(std::size(asWanted)) - 1);
}

/// A wanted player earns nothing where the police can't follow him.
int matchScores::pointsPerSecond() const {
    auto* run = find<gameManager>("gameManager");
    const bool isWanted = get<networkMainData>()->isCurrentlyWanted();
    const SceneObject* player = run ? run->controlled() : nullptr;
    const auto* world = find<Grid>("gridManager");
    bool isOutside = false;
    if (isWanted && player && world && player->hasTag("helicopter")) {
        const Cell cell = cellAt(player->position());
        isOutside = world->isInOcean(cell) || world->isAboveRocks(cell);
    }
    if (run) run->inRestrictedZoneRoyale = isOutside;
    showRank(isWanted, sparkRanks[rank()]);
    return isOutside ? 0 : isWanted ? asWanted[rank()] : asPolice;
}

void matchScores::showRank(bool isWanted, int rank) const {
    const auto* run = find<gameManager>("gameManager");
    if (auto* particles = run ? run->get<scoreParticles>() : nullptr) particles->enableParticlesMP(isWanted, rank);
}

void matchScores::addScore(int amount) {
    if (!isCounting_) return;
    myScore = visualScoreTarget_ = believed(engine().network.userID, myScore + amount);
    if (amount == assist) visualScoreCurrent += assist;
    tellMaster();
    updateScoresLocal();
}

void matchScores::onPhysicsStep() {
    if (!isCounting_ || (skipCount_ = !skipCount_)) return;
    const float way = static_cast<float>(visualScoreTarget_) - visualScoreCurrent;
    visualScoreCurrent += way * platform::Clock::physicsStep;
}

void matchScores::tellMaster() {
    view_->callMaster(&matchScores::setScore, myScore);
}

// --- the table

/// Each time a role changes hands, its taker and one who is near may be paid.
void matchScores::roleMoved(std::string_view taker, bool isArrest) {
    const int slot = get<networkMainData>()->slotOf(taker);
    if (slot < 0 || !paidMoves_.take(1, rooms().now())) return;
    for (int& points : earned_) points += assist;
    if (isArrest) earned_[slot] += arrest;
}

/// Nobody has more than the rules can have paid him, whatever he or the master says.
int matchScores::believed(std::string_view userID, int score) const {
    const int slot = get<networkMainData>()->slotOf(userID);
    return slot < 0 ? 0 : std::clamp(score, 0, earned_[slot]);
}

void matchScores::setScore(const RoomPlayer& from, int score) {
    if (!rooms().isMaster() || isFinal || get<networkMainData>()->slotOf(from.userID) < 0) return;
    auto row = std::ranges::find(table, from.userID, &Row::userID);
    if (row == table.end()) row = table.insert(row, Row{from.userID});
    row->score = std::max(row->score, believed(from.userID, score));
    updateScoresLocal();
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
    std::vector<std::string> userIDs;
    std::vector<int> scores;
    for (const Row& row : table) {
        userIDs.push_back(row.userID);
        scores.push_back(row.score);
    }
    view_->callAll(&matchScores::updateScores, userIDs, scores, isLast);
}

void matchScores::updateScores(const RoomPlayer&, std::vector<std::string> userIDs, std::vector<int> scores,
                               bool isLast) {
    if (isFinal || scores.size() != userIDs.size()) return;
    table.clear();
    for (size_t i = 0; i < userIDs.size(); ++i) {
        const bool isThere = std::ranges::find(table, userIDs[i], &Row::userID) != table.end();
        if (!isThere && get<networkMainData>()->slotOf(userIDs[i]) >= 0)
            table.push_back({userIDs[i], believed(userIDs[i], scores[i])});
    }
    isFinal = isLast && rooms().now() > endsAt_ - 1;  // the clock shows the second that has begun
    updateScoresLocal();
}

/// The player always sees his own latest points, in their place. Of the result only his last ones can be missing.
void matchScores::updateScoresLocal() {
    constexpr int last = 1000;  // at most
    const auto mine = std::ranges::find(table, engine().network.userID, &Row::userID);
    if (mine != table.end() && (!isFinal || mine->score < myScore - last)) mine->score = myScore;
    std::ranges::stable_sort(table, std::greater(), &Row::score);
}

// --- the reward

matchScores::Result matchScores::result() const {
    const auto mine = std::ranges::find(table, engine().network.userID, &Row::userID);
    Result result{.score = mine == table.end() ? myScore : mine->score};
    result.position =
        static_cast<int>(std::count_if(table.begin(), mine, [&](const Row& row) { return row.score >= result.score; }));
    result.positionScore = places[std::min<size_t>(result.position, places.size() - 1)];
    result.survivalScore = std::max(0, survival - lessForDeath * deathCount);
    result.wantedPickupScore = forRole * wantedPickups;
    return result;
}

}  // namespace game
