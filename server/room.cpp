#include "server/room.h"

#include <algorithm>

namespace server {

namespace {

constexpr double silentMaster = 2.5;  // s; the next player's game waits for 3
constexpr double tired = 8;           // s that a wish for another master counts; a game repeats it every 3
constexpr int mostObjects = 30;       // of one player; nobody leaves so many cars behind in a match

// Poses travel in messages that fit into a datagram each: of longer ones, bad lines would lose most.
constexpr size_t mostPoses = 1200;  // bytes
constexpr size_t costOfPose = 6;    // bytes besides its own
static_assert(mostPoses / costOfPose < platform::MessageReader::longestList);

}  // namespace

// --- places

bool Room::has(const std::string& userID) const {
    return std::any_of(players_.begin(), players_.end(),
                       [&](const Guest* guest) { return guest->player.userID == userID; });
}

int Room::keptPlaces() const {
    return static_cast<int>(
        std::count_if(rules.expected.begin(), rules.expected.end(), [&](const std::string& id) { return !has(id); }));
}

bool Room::hasPlaceFor(const std::string& userID) const {
    return rules.isOpen &&
           static_cast<int>(players_.size()) + keptPlaces() + !keptUntil_.contains(userID) <= rules.size;
}

void Room::expect(const std::vector<std::string>& party) {
    for (const std::string& userID : party)
        if (keptUntil_.emplace(userID, lines_.now() + timeToCome).second) rules.expected.push_back(userID);
}

template <class Condition>
bool Room::release(Condition isOver) {
    std::erase_if(keptUntil_, isOver);
    return std::erase_if(rules.expected, [&](const std::string& id) { return !keptUntil_.contains(id); }) > 0;
}

void Room::expectOnly(const std::vector<std::string>& left) {
    release([&](const auto& kept) { return std::find(left.begin(), left.end(), kept.first) == left.end(); });
}

bool Room::stopExpecting(const std::string& userID) {
    return release([&](const auto& kept) { return kept.first == userID; });
}

bool Room::keepTime() {
    const bool hasForgotten = release([&](const auto& kept) { return kept.second < lines_.now(); });
    return openOrClose() || hasForgotten;
}

/// None while too few are there: 0.
double Room::closingTime() const {
    const auto players = static_cast<int>(players_.size());
    if (players < std::min(wire::enoughPlayers, rules.size)) return 0;
    if (players == rules.size) return lines_.now();
    return rules.closesAt > 0 ? rules.closesAt : lines_.now() + wire::lastCall;
}

/// In a match everybody has made at least himself. In the lobby a stranger could make something, too.
bool Room::isMatch() const {
    const auto makers = std::count_if(players_.begin(), players_.end(), [&](const Guest* guest) {
        const auto first = objects_.lower_bound(guest->player.number * wire::viewsOfPlayer);
        return first != objects_.end() && first->first / wire::viewsOfPlayer == guest->player.number;
    });
    return 2 * makers > static_cast<int>(players_.size());
}

/// Whoever could close a room would lock others up in it, and their friends out. So only time does.
bool Room::openOrClose() {
    if (!rules.isOpen) {
        if (lines_.now() < rules.closesAt + longestStart || isMatch()) return false;
        rules.isOpen = true;
        rules.closesAt = 0;
        return true;
    }
    const double before = std::exchange(rules.closesAt, closingTime());
    rules.isOpen = rules.closesAt == 0 || lines_.now() < rules.closesAt;
    return rules.closesAt != before || !rules.isOpen;
}

news::Room Room::news(const std::string& address) const {
    const int players = static_cast<int>(players_.size());
    return {.id = id,
            .stands = !isEmpty(),
            .isOpen = rules.isOpen,
            .players = players,
            .places = rules.size - players - keptPlaces(),
            .address = address};
}

// --- players

Guest* Room::player(int number) const {
    const auto found = std::find_if(players_.begin(), players_.end(),
                                    [&](const Guest* guest) { return guest->player.number == number; });
    return found == players_.end() ? nullptr : *found;
}

Guest* Room::nextAfter(int number) const {
    const auto next = std::find_if(players_.begin(), players_.end(),
                                   [&](const Guest* guest) { return guest->player.number > number; });
    return next == players_.end() ? players_.front() : *next;
}

void Room::enter(Guest& guest) {
    guest.room = this;
    guest.played = lines_.now();
    guest.player.number = ++lastNumber_;
    tellAll(wire::PlayerEntered{guest.player});
    players_.push_back(&guest);
    if (players_.size() == 1) master_ = guest.player.number;
    wire::Joined joined{.room = name, .rules = rules, .me = guest.player.number, .master = master_, .players = {}};
    for (const Guest* each : players_) joined.players.push_back(each->player);
    guest.tell(joined);
}

/// The new master is named first: he may have to look after what the leaver held.
void Room::leave(Guest& guest) {
    const int number = guest.player.number;
    std::erase(players_, &guest);
    impatient_.erase(number);
    guest.room = nullptr;
    if (players_.empty()) return;
    if (number == master_) setMaster(players_.front()->player.number);
    tellAll(wire::PlayerLeft{number});
    std::erase_if(objects_,
                  [&](const auto& object) { return object.second.owner == number && !object.second.isOfRoom; });
    for (auto& [view, object] : objects_)
        if (object.owner == number) object.owner = 0, ++object.turn;
}

void Room::setMaster(int number) {
    master_ = number;
    impatient_.clear();
    tellAll(wire::NewMaster{number});
}

void Room::tellAll(const wire::Notice& notice, const Guest* except) {
    const platform::Bytes message = platform::encode(notice);
    const bool isPoses = std::holds_alternative<wire::RoomPoses>(notice);
    for (Guest* guest : players_)
        if (guest != except) guest->say(message, isPoses ? wire::Delivery::latest : wire::Delivery::ordered);
}

void Room::sendPoses() {
    if (lines_.now() < posesSent_ + wire::poseInterval) return;
    wire::RoomPoses news;
    size_t length = 0;
    for (auto& [view, object] : objects_) {
        if (!std::exchange(object.hasMoved, false)) continue;
        const size_t more = object.pose.size() + costOfPose;
        if (length + more > mostPoses && length > 0) tellAll(std::exchange(news, {})), length = 0;
        length += more;
        news.poses.push_back({view, std::move(object.pose)});
    }
    if (news.poses.empty()) return;
    // Keeps the rhythm when it is called a little late, and begins a new one after a rest.
    posesSent_ = std::max(posesSent_ + wire::poseInterval, lines_.now() - wire::poseInterval / 2);
    tellAll(news);
}

// --- what a player asks of his room

void Room::ignore(const Guest& from, const char* wish) {
    log_.information("room " + name + ": player " + from.player.userID + " may not " + wish);
}

/// Always the next player takes the master's place, or two could hand it to each other for ever: when the master wants
/// it or has fallen silent, or when most of the others are tired of waiting. A single one could take it from whom he
/// likes.
void Room::handle(Guest& from, const wire::MakeMaster& request) {
    const Guest* next = nextAfter(master_);
    if (request.player != next->player.number) return ignore(from, "name a master");
    if (!isMaster(from)) {
        std::erase_if(impatient_, [&](const auto& wish) { return wish.second < lines_.now() - tired; });
        impatient_[from.player.number] = lines_.now();
        const bool isSilent = lines_.now() - player(master_)->played > silentMaster;
        const size_t others = players_.size() - 1;
        if (!(isSilent && &from == next) && impatient_.size() <= std::max<size_t>(others / 2, 1)) return;
    }
    if (request.player != master_) setMaster(request.player);
}

void Room::handle(Guest& from, const wire::LoadScene& request) {
    if (!isMaster(from)) return ignore(from, "load a scene");
    tellAll(wire::SceneOrdered{request.scene});
}

void Room::handle(Guest& from, const wire::Call& request) {
    const wire::Called called{from.player.number, request.view, request.operation, request.arguments};
    if (request.to == wire::Receivers::others) return tellAll(called, &from);
    Guest* receiver = player(request.to == wire::Receivers::master ? master_ : request.player);
    if (receiver) receiver->tell(called);
}

void Room::handle(Guest& from, const wire::MakeObject& request) {
    const bool isHisNumber = request.view / wire::viewsOfPlayer == from.player.number;
    if (!isHisNumber || request.view == wire::viewOnFoot || objects_.count(request.view))
        return ignore(from, "make this object");
    if (request.isOfRoom && !isMaster(from)) {  // no longer, but his line was slow: his own game shows it already
        from.tell(wire::ObjectRemoved{request.view});
        return ignore(from, "make objects of the room");
    }
    const auto his = std::count_if(objects_.begin(), objects_.end(), [&](const auto& object) {
        return object.first / wire::viewsOfPlayer == from.player.number;
    });
    if (his >= mostObjects) return ignore(from, "make so many objects");
    const int owner = request.isOfRoom ? 0 : from.player.number;
    // What a player made first is himself. He has no say about his cars, or nobody could arrest him.
    const bool mayBeTaken = request.isOfRoom ? request.mayBeTaken : request.view % wire::viewsOfPlayer > 0;
    objects_[request.view] = {.owner = owner, .isOfRoom = request.isOfRoom, .mayBeTaken = mayBeTaken, .pose = {}};
    tellAll(wire::ObjectMade{owner, request}, &from);
}

void Room::handle(Guest& from, const wire::RemoveObject& request) {
    const auto found = objects_.find(request.view);
    if (found == objects_.end()) return;
    const Object& object = found->second;
    if (object.owner != from.player.number && !(object.isOfRoom && isMaster(from)))
        return ignore(from, "remove this object");
    objects_.erase(found);
    tellAll(wire::ObjectRemoved{request.view}, &from);
}

/// Two may get in at the same moment: the first to be heard has it, since he raises the turn that both name.
void Room::handle(Guest& from, const wire::TakeObject& request) {
    const auto found = objects_.find(request.view);
    if (found == objects_.end()) return;
    Object& object = found->second;
    const wire::ObjectTaken answer{request.view, object.owner, object.turn};
    if (request.turn != object.turn || !object.mayBeTaken || !from.taken.take(1, lines_.now()))
        return from.tell(answer);
    object.owner = from.player.number;
    ++object.turn;
    object.hasMoved = false;  // the last owner's pose
    tellAll(wire::ObjectTaken{request.view, object.owner, object.turn});
}

void Room::handle(Guest& from, const wire::SendPoses& request) {
    for (const wire::Pose& pose : request.poses) {
        const auto found = objects_.find(pose.view);
        if (found == objects_.end() || found->second.owner != from.player.number) continue;
        found->second.pose = pose.pose;
        found->second.hasMoved = true;
    }
}

}  // namespace server
