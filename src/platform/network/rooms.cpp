/*
 * Keeps this game's picture of a room in step with the service. receive() takes notices from the
 * session one by one and hands each to the hear() for its type, which changes players, rules or
 * objects and tells the listeners where they need to know. Requests go the other way through
 * say(), which sends only while the session is online, and send() adds the poses of this game's
 * own objects. When the service passes the player on to another host, the last wish is kept and
 * repeated there, without the listeners hearing of the move.
 */
#include "platform/network/rooms.h"

#include <algorithm>

#include "platform/engine.h"
#include "platform/network/networkView.h"

namespace platform {

namespace {

/// Far beyond every map physics can't reckon any more.
vec3 inWorld(const vec3& place) {
    // Holds for each axis by itself: x = 70000 becomes 65536, while y and z stay as they are.
    constexpr float farthest = 1 << 16;  // units
    return glm::clamp(place, -farthest, farthest);
}

}  // namespace

// --- the connection

void Rooms::connect(const std::string& region) {
    if (isConnected()) return;
    isMoving_ = false;
    session_.open(network_.places(region));
}

void Rooms::disconnect() {
    // The listeners aren't told: close() also clears the session's ending, so receive() finds none
    // to report.
    outOfRoom();
    isMoving_ = false;
    session_.close();
}

bool Rooms::isConnected() const {
    // During a move the session is not online for a while, yet to the outside the connection still
    // stands.
    return isMoving_ || session_.state() == Session::State::online;
}

void Rooms::introduce(std::string name, wire::Properties properties) {
    // Kept as well as said, for offline say() sends nothing; hear(Welcome) says it again on every
    // new connection.
    introduction_ = {std::move(name), std::move(properties)};
    say(introduction_);
}

/// Nobody there: it may just have died, which the host that named it hasn't noticed.
bool Rooms::goBack() {
    // origin_ is emptied by its use, so there is one way back for each move; if that fails too,
    // receive() reports the disconnection. isMoving_ stays set, so the old host's welcome repeats
    // the wish.
    if (!isMoving_ || !origin_) return false;
    session_.open({*std::exchange(origin_, {})});
    return true;
}

void Rooms::receive() {
    // Asked before every notice, not once a frame: one of them may be the order to load, and those
    // behind it must stay in the session until the scene stands.
    while (!network_.engine().scene.isLoading()) {
        const auto notice = session_.hear();
        if (!notice) break;
        std::visit(
            [this](const auto& news) {
                // Kinds of notice that have no hear() here are passed over.
                if constexpr (requires { hear(news); }) hear(news);
            },
            *notice);
    }
    if (const auto ending = session_.takeEnding(); ending && !goBack()) {
        // Everything is put in order before the listeners hear of it, so that one of them may call
        // connect() right away; with isMoving_ still set it would do nothing.
        outOfRoom();
        isMoving_ = false;
        network_.log().warning("The rooms are gone: " + ending->sentence);
        listeners.tell(&RoomEvents::disconnected, *ending);
    }
}

/// All poses of a moment travel together.
void Rooms::send() {
    // With an interval of 0.05 s and posesSent_ at 1.00, a frame at 1.06 sends and sets it to
    // 1.05, so the next is due at 1.10, not 1.11. After a rest, a frame at 5.00 sets it to 4.975
    // instead of making up for all that was missed.
    if (!isInRoom_ || session_.now() < posesSent_ + wire::poseInterval) return;
    // Keeps the rhythm when a frame comes a little late, and begins a new one after a rest.
    posesSent_ = std::max(posesSent_ + wire::poseInterval, session_.now() - wire::poseInterval / 2);
    wire::SendPoses news;
    for (const auto& [id, view] : views_) {
        // writePose runs while views_ is being walked, so it must not take its own view out of it.
        if (!view->writePose || !view->isMine() || !view->isLive()) continue;
        MessageWriter writer;
        view->writePose(writer);
        if (Bytes pose = writer.take(); !pose.empty()) news.poses.push_back({id, std::move(pose)});
    }
    if (!news.poses.empty()) session_.say(news, wire::Delivery::latest);
}

void Rooms::hear(const wire::Welcome&) {
    say(introduction_);
    // Only a fresh connection is news to the listeners. After a move the wish for a room is still
    // unanswered and goes to the new host.
    if (!std::exchange(isMoving_, false)) return listeners.tell(&RoomEvents::connected);
    say(wish_);
}

// --- finding a room

void Rooms::ask(wire::Request wish) {
    wish_ = std::move(wish);
    say(wish_);
}

void Rooms::joinAny(std::vector<std::string> party, std::string newRoom) {
    ask(wire::JoinAny{std::move(party), std::move(newRoom)});
}
void Rooms::join(const std::string& room) {
    ask(wire::JoinNamed{room});
}
void Rooms::create(const std::string& room, std::vector<std::string> party) {
    ask(wire::CreateRoom{room, std::move(party)});
}

void Rooms::leave() {
    // Takes effect here at once; roomLeft is told only when the service confirms. everyone_ and
    // views_ stay as they are.
    outOfRoom();
    say(wire::LeaveRoom{});
}

void Rooms::outOfRoom() {
    isInRoom_ = false;
    players_.clear();
}

void Rooms::hear(const wire::Joined& joined) {
    constexpr int mostPlayers = 1'000'000;  // who have ever come: the numbers of their objects follow from theirs
    // Such an answer is ignored as a whole. 0 means nobody, and make() multiplies the number to
    // get ids, so it must not grow without limit.
    if (joined.me < 1 || joined.me > mostPlayers) return;
    isInRoom_ = true;
    name_ = joined.room;
    rules_ = joined.rules;
    me_ = joined.me;
    master_ = joined.master;
    everyone_.clear();
    toMake_.clear();
    objectsMade_ = 0;  // the service keeps the first one for him
    players_.clear();
    // A std::map doesn't move its entries, so these pointers hold while others are added.
    // everyone_ is emptied in this method alone, and players_ must be refilled with it.
    for (const RoomPlayer& player : joined.players) players_.push_back(&(everyone_[player.number] = player));
    listeners.tell(&RoomEvents::roomJoined);
}

void Rooms::hear(const wire::NotJoined& answer) {
    listeners.tell(&RoomEvents::roomNotJoined, answer.why);
}

void Rooms::hear(const wire::PassedOn& answer) {
    // Changes the kept wish, so that the one repeated after the next welcome differs from the
    // first; a CreateRoom is repeated unchanged.
    if (auto* any = std::get_if<wire::JoinAny>(&wish_)) any->onlyHere = true;
    if (auto* named = std::get_if<wire::JoinNamed>(&wish_)) named->onlyHere = true;
    constexpr double patience = 3;  // s; hosts of a region are near one another
    isMoving_ = true;
    // Must be noted before open(), which replaces the session's places.
    origin_ = session_.place();
    session_.open({{session_.region(), answer.address}}, patience);
}

void Rooms::hear(const wire::LeftRoom&) {
    listeners.tell(&RoomEvents::roomLeft);
}

// --- the room

const RoomPlayer* Rooms::player(int number) const {
    const auto found = everyone_.find(number);
    return found == everyone_.end() ? nullptr : &found->second;
}

const RoomPlayer* Rooms::player(const std::string& userID) const {
    const auto found = std::find_if(players_.begin(), players_.end(),
                                    [&](const RoomPlayer* player) { return player->userID == userID; });
    return found == players_.end() ? nullptr : *found;
}

const RoomPlayer* Rooms::nextAfter(const RoomPlayer& player) const {
    // Relies on players_ being in rising order of number. Among 2, 5 and 7, 7 follows 5 and 2
    // follows 7. The given player may have left already: 7 still follows 5. One who is alone
    // follows himself.
    const auto next = std::find_if(players_.begin(), players_.end(),
                                   [&](const RoomPlayer* other) { return other->number > player.number; });
    return next != players_.end() ? *next : players_.empty() ? nullptr : players_.front();
}

void Rooms::hear(const wire::PlayerEntered& news) {
    players_.push_back(&(everyone_[news.player.number] = news.player));
    listeners.tell(&RoomEvents::playerEntered, news.player);
}

void Rooms::hear(const wire::PlayerChanged& news) {
    // Overwrites the entry in place, so the pointer in players_ shows the change too.
    everyone_[news.player.number] = news.player;
    listeners.tell(&RoomEvents::playerChanged, news.player);
}

/// The rules hear of it while his objects stand, for what he held may have to stay there.
void Rooms::hear(const wire::PlayerLeft& news) {
    // While the listeners hear of it, players() no longer has him, but player(number) still finds
    // him.
    std::erase(players_, player(news.player));
    if (const RoomPlayer* leaver = player(news.player)) listeners.tell(&RoomEvents::playerLeft, *leaver);
    const auto views = views_;
    for (const auto& [id, view] : views) {
        if (view->owner_ != news.player || !this->view(id)) continue;
        // What belongs to the room outlasts him: it goes back to nobody, which counts as a change
        // of owner like others.
        if (view->isOfRoom_)
            view->owner_ = 0, ++view->turn_;
        else
            view->object().destroy();
    }
}

void Rooms::hear(const wire::NewMaster& news) {
    master_ = news.player;
    listeners.tell(&RoomEvents::masterChanged);
}

void Rooms::hear(const wire::NewRules& news) {
    rules_ = news.rules;
}

// --- the master's

void Rooms::expect(std::vector<std::string> before, std::vector<std::string> after) {
    say(wire::ExpectPlayers{std::move(before), std::move(after)});
}
void Rooms::makeMaster(const RoomPlayer& player) {
    say(wire::MakeMaster{player.number});
}
void Rooms::loadScene(const std::string& name) {
    say(wire::LoadScene{name});
}

bool Rooms::isOfMatch(const std::string& scene) const {
    return std::ranges::count(matchScenes, scene) > 0;
}

void Rooms::hear(const wire::SceneOrdered& order) {
    // The order of the conditions matters: a scene that is not of the match doesn't use up the
    // permission.
    if (isOfMatch(order.scene) && std::exchange(expectsScene, false)) return network_.engine().scene.load(order.scene);
    network_.log().information("The master may not load " + order.scene + " now");
}

// --- objects that all see

NetworkView* Rooms::view(int id) const {
    const auto found = views_.find(id);
    return found == views_.end() ? nullptr : found->second;
}

void Rooms::add(NetworkView& view) {
    // Id 0 marks an object of this game alone, which is not listed.
    if (view.id) views_[view.id] = &view;
}

void Rooms::forget(NetworkView& view) {
    // If a newer view has taken over the id, its entry must stay when the older one goes.
    if (this->view(view.id) == &view) views_.erase(view.id);
}

SceneObject* Rooms::make(const std::string& path, const vec3& position, const quat& rotation, Values data) {
    return make({.path = path, .position = position, .rotation = rotation, .data = std::move(data)}, me_);
}

SceneObject* Rooms::makeForRoom(const std::string& path, const vec3& position, const quat& rotation, Values data) {
    return make({.isOfRoom = true, .path = path, .position = position, .rotation = rotation, .data = std::move(data)},
                0);
}

SceneObject* Rooms::make(wire::MakeObject object, int owner) {
    // Before the first room me_ is 0, and the object stays without an id.
    const bool isNew = me_ && object.view == 0;
    if (isNew) {
        // Each player has a block of ids: those of player 3 begin at 3 * viewsOfPlayer and end
        // before 4 * viewsOfPlayer. The count starts over at the block's end, so ids still in use
        // are skipped, and viewOnFoot is not given out.
        do object.view = me_ * wire::viewsOfPlayer + objectsMade_++ % wire::viewsOfPlayer;
        while (object.view == wire::viewOnFoot || view(object.view));
    }
    Engine& engine = network_.engine();
    return engine.scene.spawn(engine.resources.load(object.path), object.position, object.rotation,
                              [&](SceneObject& made) {
                                  NetworkView* view = made.get<NetworkView>();
                                  if (!view) view = &made.add<NetworkView>();
                                  view->id = object.view;
                                  view->data = object.data;
                                  view->owner_ = owner;
                                  view->isOfRoom_ = object.isOfRoom;
                                  add(*view);
                                  // The template decides this, whatever the message said; it has
                                  // to be set before the object is announced.
                                  object.mayBeTaken = view->mayBeTaken;
                                  // What came from another game is not announced again, nor what
                                  // is made after leaving, when me_ is still set.
                                  if (isNew && isInRoom_) say(object);
                              });
}

void Rooms::remove(SceneObject& object) {
    if (const NetworkView* view = object.get<NetworkView>(); view && view->id) say(wire::RemoveObject{view->id});
    object.destroy();
}

void Rooms::hear(const wire::ObjectMade& news) {
    if (view(news.object.view)) return;
    // Comes after the check for a known id, since mayMake() uses up some of the maker's allowance.
    if (!mayMake(news.object, news.owner))
        return network_.log().information("Player " + std::to_string(news.owner) + " may not make " + news.object.path);
    wire::MakeObject object = news.object;
    object.position = inWorld(object.position);
    const float length = glm::length(object.rotation);  // not all that has four numbers is a rotation
    // Length 0, infinity and NaN are not normal and give noRotation; (0, 0, 0, 2) is scaled to (0,
    // 0, 0, 1).
    object.rotation = std::isnormal(length) ? object.rotation / length : noRotation;
    make(std::move(object), news.owner);
}

bool Rooms::mayMake(const wire::MakeObject& object, int owner) {
    if (!isOfMatch(network_.engine().scene.activeName())) return false;
    const auto& known = object.isOfRoom ? roomsObjects : playersObjects;
    const auto kind = std::ranges::find(known, object.path, &Makeable::path);
    if (kind == known.end()) return false;
    // howMany is copied at the first object of this owner and path; later ones draw on the same
    // allowance until the next room is joined. With the default {10, 1}, ten may come at once.
    return toMake_.try_emplace({owner, object.path}, kind->howMany).first->second.take(1, now());
}

void Rooms::hear(const wire::ObjectRemoved& news) {
    // Finds nothing, and does nothing, where the object is already gone.
    if (NetworkView* view = this->view(news.view)) view->object().destroy();
}

void Rooms::hear(const wire::ObjectTaken& news) {
    if (NetworkView* view = this->view(news.view)) view->taken(news.owner, news.turn);
}

void Rooms::hear(const wire::Called& call) {
    // Also finds a player who has left, so the log can name him.
    const RoomPlayer* from = player(call.from);
    NetworkView* view = this->view(call.view);
    Values arguments = call.arguments;
    for (Value& argument : arguments)
        if (auto* place = std::get_if<vec3>(&argument)) *place = inWorld(*place);
    if (!from || !view || !view->run(*from, call.operation, arguments))
        network_.log().information("Dropped the call " + call.operation + " of player " +
                                   (from ? from->userID : std::to_string(call.from)));
}

void Rooms::hear(const wire::RoomPoses& news) {
    for (const wire::Pose& pose : news.poses) {
        const NetworkView* view = this->view(pose.view);
        // This game decides where its own objects are, so poses for them are ignored.
        if (!view || !view->readPose || view->isMine()) continue;
        // Each pose has its own reader: one that is read too far or not to its end doesn't shift
        // the next.
        MessageReader reader(pose.pose);
        view->readPose(reader);
    }
}

}  // namespace platform
