#include "server/service.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "platform/version.h"
#include "server/most.h"

namespace server {

namespace {

constexpr double priceOfFault = 8'000;  // bytes, so that nobody sends nonsense for long
constexpr double reach = 4;             // what one makes the service say costs so much less than his own words

constexpr double patience = 5;     // s, until somebody has said who he is
constexpr double silentGuest = 3;  // s; a game asks for the time each second
constexpr double silentHost = 6;   // s; by then the region knows that a host has died, and its players with it
constexpr double slowAnswer = 3;   // s, until nobody in the region can tell whose a number is
constexpr double askAgain = 1;     // s

template <class Request>
constexpr bool isForStrangers = std::is_same_v<Request, wire::AskSettings> || std::is_same_v<Request, wire::Hello>;
template <class Request>
constexpr bool isForBothDoors = isForStrangers<Request> || std::is_same_v<Request, wire::AskTime>;
template <class Request>
constexpr bool isForChat = std::is_same_v<Request, wire::WatchFriends> || std::is_same_v<Request, wire::SetStatus> ||
                           std::is_same_v<Request, wire::SendPrivate>;

/// Nobody can have another's number for this time only: it begins with 0, and no player's own does.
bool hasUserID(const wire::Hello& hello) {
    return wire::isNumber(hello.userID) && hello.userID.size() == 8 && hello.isPassing == (hello.userID[0] == '0');
}

/// Where the settings don't say how many players a room takes, it takes as many as there can be.
int roomSizeIn(const std::string& settings) {
    const auto all = nlohmann::json::parse(settings, nullptr, false);
    const auto found = all.is_object() ? all.find("mproomsize") : all.end();
    const int size = found != all.end() && found->is_number_integer() ? found->get<int>() : 0;
    return size > 0 ? std::clamp(size, 2, wire::largestRoom) : wire::largestRoom;
}

}  // namespace

std::string defaultSettings() {
    return R"({"mpenabled": true, "supportedVersions": ")" + std::string(platform::gameVersion) +
           R"(", "mproomsize": 16, "playerlimit": 2000})";
}

Service::Service(Lines& lines, Directory& directory, platform::Log& log, ServiceOptions options)
    : roomSize(roomSizeIn(options.settings)),
      lines_(lines),
      directory_(directory),
      log_(log),
      options_(std::move(options)) {
    directory_.heard = [this](const News& news) { hear(news); };
}

Guest* Service::guest(LineId line) const {
    const auto found = guests_.find(line);
    return found == guests_.end() ? nullptr : found->second.get();
}

Guest* Service::guest(Door door, const std::string& userID) const {
    const auto& online = online_[static_cast<int>(door)];
    const auto found = online.find(userID);
    return found == online.end() ? nullptr : guest(found->second);
}

// --- the carrier tells

void Service::opened(LineId line) {
    const auto known = addresses_.find(lines_.addressOf(line));
    if (known != addresses_.end() && known->second.cutOffs.left(lines_.now()) < 1) return lines_.hangUp(line);
    const auto [place, isNew] = guests_.emplace(line, std::make_unique<Guest>(lines_, line));
    Guest& guest = *place->second;
    guest.heard = lines_.now();
    enter(guest, Guest::Stage::unknown);
    lines_.send(line, guest.seal.half(), wire::Delivery::ordered);
}

void Service::received(LineId line, std::span<const uint8_t> message) {
    Guest* from = guest(line);
    if (!from || !spend(*from, static_cast<double>(message.size()) + costOfCarrying)) return;
    from->heard = lines_.now();
    if (!from->seal.isClosed()) {
        if (!from->seal.close(message)) fault(*from, "no half of a seal");
        return;
    }
    const auto opened = from->seal.unwrap(message);
    if (!opened) return;  // late, or nothing of his
    const auto request = platform::decode<wire::Request>(*opened);
    if (!request) return fault(*from, "something that is no message");
    const Most most = std::visit(MostOf(), *request);
    if (opened->size() > most.bytes) return fault(*from, "too long a message");
    Allowance& left = from->messages.try_emplace(request->index(), most.atOnce, most.perSecond).first->second;
    if (!left.take(1, lines_.now())) return;

    // A short wish can make the service say a lot.
    const double before = lines_.carried;
    carryOut(*from, *request);
    if (Guest* still = guest(line)) spend(*still, (lines_.carried - before) / reach);
}

void Service::carryOut(Guest& from, const wire::Request& request) {
    std::visit(
        [&](const auto& wish) {
            using Wish = std::decay_t<decltype(wish)>;
            if (!isForStrangers<Wish> && from.stage != Guest::Stage::welcome) return fault(from, "too early a wish");
            if (!isForBothDoors<Wish> && isForChat<Wish> != (from.door == Door::chat))
                return fault(from, "a wish at the wrong door");
            if constexpr (requires { handle(from, wish); }) {
                handle(from, wish);
            } else if (from.room) {
                from.played = lines_.now();
                from.room->handle(from, wish);
            }
        },
        request);
}

void Service::ended(LineId line) {
    Guest* guest = this->guest(line);
    if (!guest) return;
    if (guest->stage == Guest::Stage::welcome) {
        if (guest->room) leaveRoom(*guest);
        stopWatching(*guest);
        online_[static_cast<int>(guest->door)].erase(guest->player.userID);
        directory_.post(news::User{.door = guest->door, .isHere = false, .presence = {.userID = guest->player.userID}});
    }
    arriving_.erase(line);
    guests_.erase(line);
}

void Service::update() {
    directory_.update(lines_.now());
    tidy();
    for (const auto& [id, room] : rooms_) {
        room->sendPoses();
        if (!room->keepTime()) continue;
        room->tellAll(wire::NewRules{room->rules});
        post(*room);
    }
    const std::vector<LineId> arriving(arriving_.begin(), arriving_.end());  // it changes meanwhile
    for (const LineId line : arriving) {
        Guest* guest = this->guest(line);
        if (!guest) continue;
        const double time = lines_.now() - guest->since;
        const bool isProving = guest->stage == Guest::Stage::proving;
        if (guest->stage == Guest::Stage::waiting)
            letIn(*guest);
        else if (time > (isProving ? slowAnswer : patience))
            refuse(*guest, wire::Refusal::trouble, "The service could not find out who you are. Try again later.");
        else if (isProving && lines_.now() - guest->asked > askAgain)
            prove(*guest);
    }
}

/// What many strangers do in a minute becomes one line of the log, or an attack would fill the disk.
void Service::tidy() {
    constexpr double minute = 60;  // s
    if (lines_.now() < tidied_ + minute) return;
    tidied_ = lines_.now();
    const int cutOff = std::exchange(cutOff_, 0);
    if (cutOff > 0) log_.warning(std::to_string(cutOff) + " players sent too much and lost their lines");
    std::erase_if(addresses_, [&](const auto& address) {
        const auto& [newNumbers, cutOffs, keptPlaces] = address.second;
        return newNumbers.isWhole(lines_.now()) && cutOffs.isWhole(lines_.now()) && keptPlaces.isWhole(lines_.now());
    });
}

/// False once he has sent more than anybody needs: his line ends.
bool Service::spend(Guest& guest, double bytes) {
    guest.bytes.spend(bytes, lines_.now());
    if (guest.bytes.left(lines_.now()) >= 0) return true;
    ++cutOff_;
    const LineId line = guest.line;
    Allowance& cutOffs = addresses_[lines_.addressOf(line)].cutOffs;
    if (cutOffs.left(lines_.now()) >= 1) cutOffs.spend(1, lines_.now());
    ended(line);
    lines_.hangUp(line);
    return false;
}

void Service::fault(Guest& from, const std::string& what) {
    log_.information("player " + from.player.userID + " sent " + what);
    spend(from, priceOfFault);
}

// --- who comes in

void Service::enter(Guest& guest, Guest::Stage stage) {
    guest.stage = stage;
    guest.since = lines_.now();
    stage == Guest::Stage::welcome ? (void)arriving_.erase(guest.line) : (void)arriving_.insert(guest.line);
}

void Service::refuse(Guest& guest, wire::Refusal why, const std::string& sentence) {
    const LineId line = guest.line;
    guest.tell(wire::Refused{why, sentence});
    ended(line);
    lines_.hangUp(line);
}

void Service::handle(Guest& from, const wire::AskSettings&) {
    from.tell(wire::Settings{options_.settings});
}

void Service::handle(Guest& from, const wire::AskTime& request) {
    from.tell(wire::Time{request.sent, lines_.now(), directory_.playersOnline()}, wire::Delivery::latest);
}

void Service::handle(Guest& from, const wire::Hello& hello) {
    if (from.stage != Guest::Stage::unknown) return fault(from, "a second greeting");
    if (hello.protocol != wire::protocolVersion || hello.world != wire::worldVersion) {
        const bool isOld = hello.protocol < wire::protocolVersion || hello.world < wire::worldVersion;
        return refuse(from, wire::Refusal::version,
                      isOld ? "This game is too old for the online service. Update it to play online."
                            : "The online service is older than this game. Try again when it has been updated.");
    }
    if (!hasUserID(hello) || !wire::isNumber(hello.gameVersion) ||
        !platform::isSignedBy(hello.key, wire::toSign(from.seal.line(), hello), hello.signature))
        return refuse(from, wire::Refusal::notYours, "The online service could not check who you are.");

    from.door = hello.door;
    from.gameVersion = hello.gameVersion;
    from.key = hello.key;
    from.isPassing = hello.isPassing;
    from.player.userID = hello.userID;
    enter(from, Guest::Stage::proving);
    prove(from);
}

/// Finds out whether his number is his. The answer of a region may take a while, or never come.
void Service::prove(Guest& guest) {
    guest.asked = lines_.now();
    if (guest.isPassing || directory_.user(guest.player.userID)) {  // nobody's own, or online: it can't be given
        enter(guest, Guest::Stage::waiting);
        return letIn(guest);
    }
    // Who comes from an address that has taken too many numbers plays all the same, but his isn't kept for him.
    const uint32_t address = lines_.addressOf(guest.line);
    const auto known = addresses_.find(address);
    const bool mayTake = known == addresses_.end() || known->second.newNumbers.left(lines_.now()) >= 1;
    directory_.claim(guest.player.userID, guest.key, mayTake, [this, address, line = guest.line](Claim claim) {
        if (claim == Claim::given) addresses_[address].newNumbers.spend(1, lines_.now());
        Guest* guest = this->guest(line);
        if (!guest || guest->stage != Guest::Stage::proving) return;
        if (claim == Claim::taken)
            return refuse(*guest, wire::Refusal::notYours, "This player number belongs to somebody else.");
        enter(*guest, Guest::Stage::waiting);
        letIn(*guest);
    });
}

/// A number is online once, and belongs to the key that came first. Who comes back after a crash may find his old line
/// still standing: it is given up when it stays silent. When it speaks, this is a second game of the same player.
void Service::letIn(Guest& guest) {
    const std::string& userID = guest.player.userID;
    if (const news::User* first = directory_.user(userID); first && first->key != guest.key)
        return refuse(guest, wire::Refusal::notYours, "This player number belongs to somebody else.");
    if (Guest* old = this->guest(guest.door, userID)) {
        if (old->heard > guest.since) return refuse(guest, wire::Refusal::inUse, "You are already online.");
        if (lines_.now() - old->heard < silentGuest) return;
        const LineId line = old->line;
        ended(line);
        lines_.hangUp(line);
    } else if (directory_.user(guest.door, userID)) {  // on another host, which may not have noticed that he left
        if (lines_.now() - guest.since > silentHost) refuse(guest, wire::Refusal::inUse, "You are already online.");
        return;
    }
    enter(guest, Guest::Stage::welcome);
    online_[static_cast<int>(guest.door)][userID] = guest.line;
    directory_.post(
        news::User{.door = guest.door, .presence = {.userID = userID, .isConnected = true}, .key = guest.key});
    guest.tell(wire::Welcome{options_.region, directory_.playersOnline()});
}

}  // namespace server
