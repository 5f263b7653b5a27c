/*
 * Runs the lobby as a set of stages: a button or a word from the service acts on the connection,
 * then show() sets the stage, and one table turns the stage into what is visible. openMenu()
 * prepares name and id and connects; connected() leads to the lobby, joinRandom() to a search, and
 * roomJoined() into the room. The ways out go through resetRoom() and, where the player himself
 * leaves, partyEnded(). isPlayingMultiplayer is kept beside the stage and must be cleared before
 * partyEnded(), whose redraw does nothing while it is set.
 */
#include "online/networkManagerRooms.h"

#include <charconv>

#include "online/chatManager.h"
#include "online/lobby.h"
#include "online/lobbyPreviews.h"
#include "online/networkMainData.h"
#include "online/partyMessages.h"
#include "platform/animation/animator.h"
#include "platform/widgets/textInput.h"
#include "progression/battlePassManager.h"
#include "run/gameManager.h"
#include "services/inputRouter.h"
#include "services/localStringsMP.h"
#include "services/sharedSettings.h"
#include "services/sounds.h"
#include "ui/onlineEntry.h"
#include "ui/presentReveal.h"

/// The connection and the way into a room and out of it.
namespace game {

namespace {

constexpr int roomNames = 2'000'000;  // a room is named after the seed of its map
constexpr float nextPlayerCount = 5;  // s
constexpr float nearlyFull = 0.7f;    // of the players that the service bears
const vec4 safeColour(0.4f, 0.85f, 0.4f, 1), limitColour(1, 0.75f, 0.2f, 1), fullColour(1, 0.35f, 0.3f, 1);

/// Where each widget shows: one bit for each stage. What is not named here is switched by other rules.
constexpr unsigned in(auto... stages) {
    // Folds the stages into one mask. Stage::room is 6 and Stage::starting is 7, so inRoom is 64 |
    // 128 = 192.
    return ((1u << static_cast<unsigned>(stages)) | ...);
}
using Stage = networkManagerRooms::Stage;
constexpr unsigned inRoom = in(Stage::room, Stage::starting), inMatch = in(Stage::match);
constexpr unsigned afterMatch = in(Stage::podium);
// A row with ~ also covers any stage added to the enum later, while a plain mask has to name it.
// mpCam and mpCamGameOver are exact opposites, so one of the two cameras is on in each stage.
constexpr std::pair<std::string_view, unsigned> shownIn[] = {
    {"lobbyBack", ~(inMatch | afterMatch)},
    {"lobbyFront", ~(inMatch | afterMatch)},
    {"lobbyFriends", ~(inMatch | afterMatch)},
    {"lobbyStage", ~inMatch},
    {"lobbyMusic", ~(inMatch | afterMatch)},
    {"mpCam", ~afterMatch},
    {"mpCamGameOver", afterMatch},
    {"podiumBack", afterMatch},
    {"podiumScreen", afterMatch},
    {"lobbyHome", ~inRoom},
    {"lobbyRoom", inRoom},
    {"seasonPass", ~(inRoom | in(Stage::searching) | inMatch | afterMatch)},
    {"multiplayerStatusInfo", ~inRoom},
    {"btnLeave", ~inRoom},
    {"btnLeaveRoom", in(Stage::room)},
    {"btnRandom", in(Stage::lobby, Stage::offline)},
    {"partyPlaces", in(Stage::lobby)},
    {"friendsBtn", in(Stage::lobby)},
    {"loadingIcon", in(Stage::connecting, Stage::searching)},
    {"newVersionPanel", in(Stage::oldVersion)},
    {"serverFullPanel", in(Stage::full)},
};

// Eight characters, kept as text. The first digit counts from '1', so the id has no leading zero.
std::string userIDFrom(platform::Random& random) {
    std::string id(1, static_cast<char>('1' + random.range(0, 9)));
    while (id.size() < 8) id += static_cast<char>('0' + random.range(0, 10));
    return id;
}

std::string guestName(platform::Random& random) {
    const std::string number = std::to_string(random.range(0, 10'000));
    // Pads to five digits, so 42 gives "guest 00042". The range keeps the number at five digits or
    // fewer; a longer one would make the unsigned subtraction wrap.
    return "guest " + std::string(5 - number.size(), '0') + number;
}

}  // namespace

networkManagerRooms::networkManagerRooms() : lobby_(std::make_unique<Lobby>(this)) {
    offer("joinRandom", &networkManagerRooms::joinRandom);
    offer("leaveRoom", &networkManagerRooms::leaveRoom);
    offer("disconnectFromMP", &networkManagerRooms::disconnectFromMP);
    offer("changeNickname", &networkManagerRooms::changeNickname);
}
// Defined here because unique_ptr needs the complete Lobby to destroy it, and the header only
// declares that type.
networkManagerRooms::~networkManagerRooms() = default;

// The pointers are filled before the object starts to listen, since the handlers use chat,
// previews and match without testing them.
void networkManagerRooms::onCreate() {
    lobby_->previews = get<lobbyPreviews>();
    lobby_->chat = get<chatManager>();
    lobby_->match = get<networkMainData>();
    rooms().listeners.add(*this);
}

platform::Rooms& networkManagerRooms::rooms() const {
    return engine().network.rooms;
}
// May be null. The callers here test for that and then go on without a version check or a player
// limit.
sharedSettings* networkManagerRooms::settings() const {
    return find<sharedSettings>("gameSettings");
}

// Can also be called with the current stage to refresh it, as partyEnded() does when a change in
// the party alters which buttons belong there.
void networkManagerRooms::show(Stage stage) {
    stage_ = stage;
    lobby_->awaitedSince = 0;
    const unsigned bit = 1u << static_cast<unsigned>(stage);
    // Runs before the exceptions below, which hide some of these widgets again; in the other order
    // the table would bring them back.
    for (const auto& [name, shown] : shownIn) field(name)->show(shown & bit);
    if (engine().store.getInt("noMusic") == 1) lobby_->lobbyMusic.show(false);
    if (inPartyByLeader && stage != Stage::offline)  // he follows his leader, and can't invite anybody else
        for (const LayoutField* key : {&lobby_->btnRandom, &lobby_->friendsBtn}) key->show(false);
    lobby_->btnRandom.write(translatedNow(engine(), stage == Stage::offline ? "try again" : "join game"));
    lobby_->waitForText.show(inPartyByLeader && stage == Stage::lobby);
    // Cleared first, because keepSelection() returns at once while something is selected, and the
    // focus could then stay on a widget of the former stage.
    engine().interface.selection.clear();
    lobby_->keepSelection();
}

/// What was selected may have gone with its panel; and the player may take up his gamepad at any time.
void networkManagerRooms::Lobby::keepSelection() const {
    // The list below is in order of preference: the first field that is shown, selectable and
    // reachable gets the focus. Without a used controller nothing is selected.
    const auto* router = owner->find<inputRouter>("controllerManager");
    if (!router || !router->hasUsedController || !router->hasNoSelection()) return;
    // Who follows a leader has no match to find. The season pass is of more use to him than the way out.
    for (const LayoutField* first :
         {&friendInputField, &btnRandom, &btnLeaveRoom, &proPassBtn, &freePassBtn, &btnLeave}) {
        const auto* widget = first->isShown() ? (*first)->get<platform::Selectable>() : nullptr;
        if (widget && owner->engine().interface.isReachable(*widget)) return first->select();
    }
}

// --- in

void networkManagerRooms::openMenu(bool afterGame) {
    // Prepares the local player completely before any connection is tried. The two early returns
    // leave him at a panel without connecting.
    platform::Store& store = engine().store;
    {
        const platform::Store::Group together(store);  // another window may have given him both
        // The flag tells whether a name was ever given, so one is drawn only once, and a name that
        // changeNickname() later stores under the same key survives.
        if (store.getInt("setGuestName") != 1) {
            store.set("guestName", guestName(engine().random));
            store.set("setGuestName", 1);
        }
        if (store.getInt("setUserID") != 1) {
            store.set("userID", userIDFrom(engine().random));
            store.set("setUserID", 1);
        }
    }
    resetRoom();
    const auto* texts = find<localStringsMP>("gameSettings");
    lobby_->creditsText.write(texts ? texts->creditsString + "# " + texts->unlimitedString : "credits# unlimited");
    takeID();
    if (afterGame) lobby_->chat->leaveGame();
    // Sends the stored name through the same cleaning as a typed one, and copies it into the
    // lobby's own values and the input field.
    changeNickname(store.getText("guestName"));
    Lobby::showRank(lobby_->myRankObj, store.getInt("mpRank"));
    lobby_->playersOnlineText.show(false);
    auto& pass = *lobby_->seasonPass->get<battlePassManager>();
    pass.canShiftFree = pass.canShiftPro = true;

    const sharedSettings* shared = settings();
    if (shared && !shared->versionMPSupported) return show(Stage::oldVersion);
    // The limit itself still passes: with a limit of 100, a count of 100 goes on and 101 is turned
    // away. Whoever returns from a match is not held up by it.
    if (shared && rooms().playersOnline() > shared->playerLimit && !afterGame) return show(Stage::full);
    // With a connection already standing there is nothing to open, so the handler is called
    // directly to bring up the lobby.
    rooms().isConnected() ? connected() : Connect();
}

void networkManagerRooms::Connect(const std::string& region) {
    platform::Network& network = engine().network;
    const sharedSettings* shared = settings();
    network.gameVersion = shared && shared->decoupleAndroid ? "501" : "1";
    takeID();
    rooms().connect(region);
    lobby_->status("connecting___");
    show(Stage::connecting);
}

/// His own, unless friends know him by the number of his chat, which may be a passing one.
void networkManagerRooms::takeID() {
    // While connected the id stays as it is and only the text is refreshed, because the party
    // display finds the player by comparing ids with this one.
    if (!rooms().isConnected())
        engine().network.userID = lobby_->chat->isConnected() ? lobby_->chat->myID : engine().store.getText("userID");
    showID();
}

void networkManagerRooms::showID() const {
    const auto* texts = find<localStringsMP>("gameSettings");
    const std::string myID = (texts ? texts->yourIDString : "your id") + "#  " + engine().network.userID;
    for (const LayoutField* line : {&lobby_->myIDText, &lobby_->myIDForFriends}) line->write(myID);
}

// Reached from the service and also straight from openMenu(), so it has to work for a connection
// that has stood for a while.
void networkManagerRooms::connected() {
    const sharedSettings* shared = settings();
    engine().log.information("connected to master :" + getCurrentRegion());
    showID();  // the service may have found him another
    checkPlayerCount();
    const bool isFull = shared && rooms().playersOnline() > shared->playerLimit;
    // Above the limit only a player without a chat connection is turned away; one whose chat is up
    // goes on into the lobby.
    if (isFull && !lobby_->chat->isConnected()) return show(Stage::full);
    lobby_->chat->connectToChat();
    setPlayerVariables();
    lobby_->status("connected");
    show(Stage::lobby);
    updatePartyMemberLobbyVisuals();
    // This may drop the connection and open one in the leader's region. connected() then runs
    // again there, finds the region equal and goes on. That is why the next line asks once more
    // whether there is a connection.
    if (inPartyByLeader) connectToRegion(lobby_->chat->savedRegion);
    // The name is taken out before the join, so a later connected() doesn't try to follow into the
    // same room again.
    if (!lobby_->roomToFollow.empty() && rooms().isConnected()) joinLeader(std::exchange(lobby_->roomToFollow, {}));
}

// Renews itself by a timer. The pending call is cancelled first, so an extra call from connected()
// doesn't start a second chain. Without a connection the chain ends, and connected() starts it
// anew.
void networkManagerRooms::checkPlayerCount() {
    cancelDelayed(&networkManagerRooms::checkPlayerCount);
    if (!rooms().isConnected()) return;
    const int limit = settings() ? settings()->playerLimit : 0;
    const int online = rooms().playersOnline();
    lobby_->playersOnlineText.show(true);
    lobby_->playersOnlineText.write(" " + getCurrentRegion() + "# " + std::to_string(online));
    // A missing or zero limit leaves the colour alone and keeps the division from having a zero
    // below.
    if (limit > 0) {
        const float share = static_cast<float>(online) / static_cast<float>(limit);
        // With a limit of 200, 130 players give 0.65 and the safe colour, 150 give 0.75 and the
        // middle one, and 200 give 1 and the full one, although a newcomer is still let in at
        // exactly 200.
        lobby_->playersOnlineText.colour(share <= nearlyFull ? safeColour : share < 1 ? limitColour : fullColour);
    }
    delay(&networkManagerRooms::checkPlayerCount, nextPlayerCount);
}

std::string networkManagerRooms::getCurrentRegion() const {
    return rooms().region();
}

void networkManagerRooms::connectToRegion(const std::string& regionID) {
    // A move would cost a player his room, so it is refused there. An empty region, the present
    // one, or one for which the network knows no places changes nothing either.
    if (isPlayingMultiplayer || regionID.empty() || regionID == getCurrentRegion() ||
        engine().network.places(regionID).empty())
        return;
    engine().log.information("switching from region '" + getCurrentRegion() + "' to '" + regionID + "'");
    rooms().disconnect();
    Connect(regionID);
}

// Stores, shows and announces the name. Cleaning may leave nothing of it, and then "noname" stands
// in, so no empty name is stored.
void networkManagerRooms::changeNickname(std::string name) {
    name = cleanName(name);
    if (name.empty()) name = "noname";
    engine().store.set("guestName", name);
    lobby_->mine.name = name;
    if (auto* input = lobby_->myName ? lobby_->myName->get<platform::TextInput>() : nullptr) input->setText(name);
    lobby_->myName.colour(getRankColor(engine().store.getInt("mpRank")));
    if (rooms().isConnected()) lobby_->introduce();
}

void networkManagerRooms::rankChanged() {
    if (!object().isActive()) return;
    // Set before changeNickname(), which introduces the player to the others; afterwards they
    // would be told before the new rank was in place.
    lobby_->mine.mpRank = engine().store.getInt("mpRank");
    changeNickname(engine().store.getText("guestName"));  // which tells the others
    updatePartyMemberLobbyVisuals();
}

// --- into a room

void networkManagerRooms::joinRandom() {
    // Offline the same button reads "try again", so here it only connects. The search doesn't
    // follow by itself: connected() ends in the lobby, and the player presses again.
    if (!rooms().isConnected()) return Connect();
    lobby_->status("looking for room___");
    show(Stage::searching);
    // expectedUsers includes the leader himself, so only two or more make a party worth keeping
    // places for. The name is a plain decimal number, because roomJoined() reads the map seed back
    // out of it.
    rooms().joinAny(expectedUsers.size() > 1 ? expectedUsers : std::vector<std::string>(),
                    std::to_string(engine().random.range(0, roomNames)));
}

void networkManagerRooms::roomNotJoined(platform::wire::JoinFailure why) {
    using platform::wire::JoinFailure;
    if (why == JoinFailure::nameTaken) {
        // joinRandom() writes its own status, so the text about creating a room has to come after
        // it.
        joinRandom();  // with another name
        return lobby_->status("no room available, creating room___");
    }
    lobby_->status(inPartyByLeader ? "connected" : "failed to create room");
    show(Stage::lobby);
    if (inPartyByLeader) lobby_->chat->tell("the room can't be joined");
}

void networkManagerRooms::roomJoined() {
    const std::string& name = rooms().name();
    // The whole name must be a number: "1234567" gives that seed, while an empty name or "123abc"
    // fails the test below, and the room is left again.
    const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), levelID);
    if (error != std::errc() || end != name.data() + name.size()) {
        rooms().leave();
        lobby_->status("this room has no world");
        return show(Stage::lobby);
    }
    isPlayingMultiplayer = true;
    lobby_->previews->clearAll();
    lobby_->chat->setInGame();
    lobby_->status(lobby_->waitingForPlayers());
    // Empties all slots and stops old routines before setupAll() and setupPlayers() fill the room;
    // called after them it would wipe the roster.
    resetRoom();
    show(Stage::room);
    setupAll();
    setupPlayers();
    // Only now, with the room joined, is its name passed on to the party, so that the members have
    // a room to follow into.
    if (expectedUsers.size() > 1) lobby_->chat->teamMembersJoin(expectedUsers, name);
    lobby_->match->checkMasterClientTimeOut();
}

void networkManagerRooms::playerEntered(const platform::RoomPlayer&) {
    setupPlayers();
    playSound(scene(), "playerJoin");
}

void networkManagerRooms::playerChanged(const platform::RoomPlayer&) {
    setupPlayers();
}

void networkManagerRooms::playerLeft(const platform::RoomPlayer& player) {
    if (scene().isMatch) return;
    setupPlayers();
    // What follows changes the room for everybody, so it is left to the master alone.
    if (!rooms().isMaster()) return;
    // Once the start has begun, the leaver may have been one of the wanted, so the roles are
    // looked at instead of the reserved places.
    if (stage_ == Stage::starting || stage_ == Stage::match) return replaceWanted(player.userID);
    const std::vector<std::string>& expected = rooms().rules().expected;
    std::vector<std::string> left = expected;
    // expect() takes the old list as well as the new one, hence the copy. std::erase returns how
    // many it removed, so nothing is sent when the leaver had no reserved place.
    if (std::erase(left, player.userID)) rooms().expect(expected, left);
}

// --- out

void networkManagerRooms::leaveRoom() {
    // Comes before partyEnded(), which clears the party here and in the chat; after it there would
    // be no party left to take leave of.
    lobby_->chat->leaveParty();
    engine().log.information("Leaving room");
    rooms().leave();
    lobby_->status("leaving___");
    isPlayingMultiplayer = false;
    lobby_->previews->clearAll();
    lobby_->chat->leaveGame();
    partyEnded();
    resetRoom();
    show(Stage::connecting);  // until the service has answered
}

void networkManagerRooms::roomLeft() {
    lobby_->status("connected");
    show(Stage::lobby);
    if (!lobby_->chat->isConnected()) lobby_->chat->connectToChat();  // lost while he sat in the room
}

void networkManagerRooms::disconnected(const platform::Ending& ending) {
    isPlayingMultiplayer = false;
    // During a match only the game's own panel reports the loss. Returning here leaves the lobby
    // and its stage untouched.
    if (scene().isMatch) {
        auto* manager = find<gameManager>("gameManager");
        if (manager) manager->showDisconnectPanel(ending.sentence);
        return;
    }
    // After exitMP() the object is inactive and already reset, so a late report of the
    // disconnection is ignored.
    if (!object().isActive()) return;
    lobby_->chat->leaveGame();  // a party lasts as long as its chat
    resetRoom();
    show(ending.why == platform::Ending::Why::oldVersion ? Stage::oldVersion : Stage::offline);
    lobby_->status(translatedNow(engine(), ending.sentence));
    lobby_->playersOnlineText.show(false);
    updatePartyMemberLobbyVisuals();
}

// Ends chat and connection, then goes one of three ways: with the main screen behind the lobby,
// closing is enough; from a match the game scene loads at once; otherwise the screen is covered
// first and the scene loads two seconds later.
void networkManagerRooms::disconnectFromMP() {
    lobby_->chat->disconnect();
    rooms().disconnect();
    exitMP();
    if (auto* shared = settings()) shared->fetchAgain();
    if (!scene().isMatch && find<onlineEntry>("mainGui")) return;  // the main screen lies behind the lobby
    engine().clock.clearScales();
    if (scene().isMatch) return loadGame();
    coverScreen();
    delay(&networkManagerRooms::loadGame, 2);
}

void networkManagerRooms::coverScreen() const {
    const SceneObject* curtain = scene().findTagged("mainCanvas");
    if (auto* fade = curtain ? curtain->getInChildren<platform::Animator>() : nullptr) fade->setTrigger("fadeIn");
}

void networkManagerRooms::loadGame() {
    scene().load("gameScene");
}

// Ends the connection to the rooms only. Unlike disconnectFromMP() it touches neither the chat nor
// the party, nor does it load a scene.
void networkManagerRooms::disconnectOnGameOver() {
    rooms().disconnect();
    isPlayingMultiplayer = false;
}

void networkManagerRooms::exitMP() {
    isPlayingMultiplayer = false;
    lobby_->chat->leaveGame();
    partyEnded();
    resetRoom();
    show(Stage::offline);
    // Must follow partyEnded(), which redraws the lobby and so puts the player's own preview back.
    lobby_->previews->clearAll();
    // Comes after partyEnded() too, because the redraw there does nothing on an inactive object.
    object().setActive(false);
    if (auto* entry = find<onlineEntry>("mainGui")) entry->closeBR();
}

/// The lobby as it is before anybody has come.
void networkManagerRooms::resetRoom() {
    // Routines end first, so that none goes on working with slots that are being cleared.
    endRoutines();
    for (int slot = 0; slot < slots; ++slot) clearSlot(slot);
    for (const auto& [name, shown] :
         {std::pair{"selectedImage", false}, {"selectedCard", false}, {"bgRoomLobby", true}, {"waitingInfo", true}})
        field(name)->show(shown);
    rooms().expectsScene = false;
    lobby_->match->resetValues();
}

void networkManagerRooms::onFrame() {
    countDown();
    lobby_->keepSelection();
    if (engine().input.wentDown(platform::Key::escape)) back();
}

/// The key that leads out of wherever the player is, a step at a time.
void networkManagerRooms::back() {
    constexpr double toSeeIt = 0.35;  // s
    const double now = engine().clock.realNow();
    // Real time keeps the pause between two steps independent of any scaling of the game clock.
    // After a step at 10.0 s the key is ignored until 10.35 s. wentBackAt_ starts at -1, so even a
    // press at 0 s counts.
    if (scene().isMatch || stage_ == Stage::starting || now < wentBackAt_ + toSeeIt) return;
    wentBackAt_ = now;
    // What lies on top goes first: the present, then the friends panel. Each takes the key for
    // itself, and only with neither open does the player leave the room or the online mode.
    if (auto* present = find<presentReveal>("presentReveal"); present && present->isThere()) return present->dismiss();
    if (lobby_->chat->closeFriendsPanel()) return;
    stage_ == Stage::room ? leaveRoom() : disconnectFromMP();
}

/// Whoever puts the game aside in the lobby makes room for others; a master hands over first.
void networkManagerRooms::onApplicationPause(bool paused) {
    if (!paused || !isPlayingMultiplayer) return;
    const auto* me = rooms().me();
    const auto* next = me ? rooms().nextAfter(*me) : nullptr;
    // nextAfter() may give nobody or the player himself, and then there is no one to hand over to.
    // The handover needs the room, so it precedes leaveRoom(). While a match starts or runs he
    // hands over but keeps his place.
    if (rooms().isMaster() && next != me && next) rooms().makeMaster(*next);
    if (stage_ == Stage::room) leaveRoom();
}

}  // namespace game
