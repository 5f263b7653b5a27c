/*
 * Builds the online lobby as four canvases under the room manager's object: the backdrop, the
 * player's own things, the places for missing companions, and the friends. The builder functions
 * only describe element trees; addLobbyScreens turns them into screens, handing the first two to
 * the room manager and the last two to the chat manager. One component on each canvas keeps all of
 * them in units that fit the board. Names and click strings are plain text that the compiler can't
 * check, so renaming one here means changing it wherever else it is used.
 */
#include "content/screens/lobbyScreen.h"

#include "content/interface/style.h"
#include "content/screens/animations.h"
#include "content/screens/elements.h"
#include "content/screens/keyHints.h"
#include "online/chatManager.h"
#include "online/networkManagerRooms.h"
#include "online/playerValue.h"
#include "online/setupFriendItem.h"
#include "platform/engine.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/gridLayout.h"
#include "platform/widgets/scrollView.h"
#include "platform/widgets/textInput.h"

namespace content {

using platform::SceneObject;

namespace {

const vec4 ground = vectorOf(0x1D2656), dimmed(0.06f, 0.08f, 0.19f, 0.93f);

// Starts hidden. It is touchable without a click of its own, so the panel itself takes the touches
// that miss its buttons.
Element panel(std::string name, Place place, std::vector<Element> children) {
    return hidden({.kind = ElementKind::image,
                   .name = std::move(name),
                   .place = place,
                   .sprite = "panel",
                   .touchable = true,
                   .children = std::move(children)});
}

// The limit belongs to the widget, which doesn't exist yet while the element is only described, so
// it is captured by value and set in setUp.
Element input(std::string name, Place place, std::string placeholder, int limit) {
    return {.kind = ElementKind::textInput,
            .name = std::move(name),
            .place = place,
            .text = std::move(placeholder),
            .textSize = 27,
            .setUp = [limit](SceneObject& object) { object.get<platform::TextInput>()->limit = limit; }};
}

/// The board of a full room is 710 wide and 510 high. A lying screen leaves the way out its place beside it, and an
/// upright one above.
class fitToBoard : public game::Component {
public:
    // Fewer units across the same screen make everything on it larger. It has to be at least 710,
    // or the board no longer fits, on a canvas that shows the board.
    float uprightWidth = 770;  ///< units

    // Runs each frame, so turning the device or resizing the window takes effect without any
    // event. A screen of 1920 by 1080 is measured as 900 by 600, one of 1080 by 1920 as
    // uprightWidth by 600; a square one counts as upright. It needs a Canvas on the same object.
    void onFrame() override {
        const vec2 screen = engine().interface.screenSize();
        get<platform::Canvas>()->reference = {screen.x > screen.y ? 900 : uprightWidth, 600};
    }
};

// --- behind the models

/// A player's place on the board.
Element tile(int slot) {
    // All tiles are built at the same middle spot, so only this number, counted from 0, tells the
    // names of one slot from those of another.
    const std::string number = std::to_string(slot);
    // The name's place stretches with the card: 168 less 50 leaves 118 units, shifted 15 to the
    // right, so it runs from 40 to 158. The rank picture before it ends at 36.
    return {.kind = ElementKind::image,
            .name = "mainImage" + number,
            .place = at(middle, {0, 0}, {168, 121}),
            .sprite = "card",
            .children = {picture("itemRank" + number, at({0, 0}, {21, 19}, {30, 30}), "rank.0"),
                         leftText(label("itemName" + number, {{0, 0}, {1, 0}, {0.5f, 0}, {15, 4}, {-50, 30}}, 21, "")),
                         hidden(picture("wantedBadge" + number, at(topRight, {-18, -18}, {34, 34}), "icon.star"))}};
}

std::vector<Element> backdrop() {
    Element board = {
        .kind = ElementKind::image, .name = "bgRoomLobby", .place = at(middle, {0, 0}, {710, 510}), .sprite = "panel"};
    Element room = group("lobbyRoom", fill(), {std::move(board)}, false);
    // The board was put in first and the tiles follow, so that they are drawn on top of it.
    for (int slot = 0; slot < game::networkManagerRooms::slots; ++slot) room.children.push_back(tile(slot));
    // Upright they keep to the board, which leaves most of the screen free.
    const Place above = at(middle, {0, 296}, {560, 40});
    room.children.push_back(upright(label("waitingInfo", at(top, {0, -22}, {560, 40}), 30, "", gold), above, 1.3f));
    // Has the same place and size as selectedCard on the front canvas, which holds the words for
    // it. Change both together, or the words no longer sit on this panel.
    Element result = hidden({.kind = ElementKind::image,
                             .name = "selectedImage",
                             .place = at(middle, {0, 0}, {710, 510}),
                             .sprite = "panel"});
    // The ground reaches 400 units past every edge, so no gap shows at the border. It has to come
    // first, since it would cover whatever stands before it.
    return {{.kind = ElementKind::image, .place = fill(-400, -400, -400, -400), .colour = ground, .touchable = true},
            std::move(room),
            std::move(result)};
}

// --- in front of them

/// What the player has become. In front of his car, which fills the card: the words stand above its roof.
Element selectedCard() {
    // Both headings share one place, so they would run into each other if they were shown
    // together.
    return hidden(group("selectedCard", at(middle, {0, 0}, {710, 510}),
                        {label("selectedWanted", at(top, {0, 22}, {460, 60}), 44, "you are wanted"),
                         label("selectedLE", at(top, {0, 22}, {460, 60}), 44, "you are the police"),
                         picture("selectedRank", at(bottom, {-130, 34}, {56, 56}), "rank.0"),
                         leftText(label("selectedName", at(bottom, {50, 34}, {280, 50}), 32, ""))}));
}

/// He stands in the middle, above the season pass, with his party beside him.
Element aroundPlayer(std::string name, std::vector<Element> children) {
    // The group is hardly more than a point: children placed from its middle are offsets from the
    // player. Upright, the point moves from 74 to 100 units above the screen's middle and takes
    // all of them along.
    return upright(group(std::move(name), at(middle, {0, 74}, {2, 2}), std::move(children)),
                   at(middle, {0, 100}, {2, 2}));
}

// A companion's card is 210 wide, so it spans 168 to 378 units from the middle. An upright screen
// has 385 units to each side, which leaves 7 to spare.
constexpr float besidePlayer = 273;  // units: where his companions stand, whole on an upright screen too

// The three names go to the label, the rank picture and the highlighted card, which lies behind
// the other two and starts hidden. The rank picture ends 41 units from the left, hence the label's
// margin of 46.
Element side(const char* name, const char* rank, const char* mine, float x) {
    Element card{.kind = ElementKind::image, .name = mine, .place = fill(), .sprite = "card.mine"};
    Element icon = picture(rank, at(left, {24, 0}, {34, 34}), "rank.0");
    icon.colour.a = 0;  // until somebody stands there
    return group("", at(middle, {x, -80}, {210, 46}),
                 {hidden(std::move(card)), std::move(icon), leftText(label(name, fill(46, 8, 0, 0), 23, ""))});
}

std::vector<Element> lobby() {
    Element name = input("myName", at(top, {0, -46}, {330, 54}), "your name", game::longestName);
    name.click = "changeNickname";
    Element me = group("", at(top, {0, -60}, {460, 120}),
                       {std::move(name), picture("myRankObj", at(top, {-198, -46}, {58, 58}), "rank.0"),
                        label("myIDText", at(top, {0, -92}, {420, 32}), 22, "")});
    // The icon hangs outside the label, from 4 to 36 units past its right edge. That edge stands
    // 62 units inside the screen, so the icon still ends 26 units before the border.
    Element online = rightText(label("playersOnlineText", edge(topRight, {-62, -24}, {220, 34}), 24, ""));
    online.children = {picture("", at(right, {20, 0}, {32, 32}), "icon.online")};
    Element credits = rightText(label("creditsText", edge(topRight, {-24, -3}, {258, 22}), 18, ""));
    // This icon, waitForText and, on a lying screen, btnRandom are all centred 60 units above the
    // bottom, so they cover each other if shown together.
    Element hubcap = picture("loadingIcon", at(bottom, {0, 60}, {84, 84}), "hubcap");
    hubcap.setUp = spin();
    // What is in this group is shown and hidden with it. The loading icon, the status line and the
    // buttons are its siblings in the list below, so they can stay visible without it.
    Element home = group(
        "lobbyHome", fill(),
        {upright(std::move(me), at(top, {44, -156}, {460, 120}), 1.4f), std::move(online), std::move(credits),
         label("waitForText", at(bottom, {0, 60}, {430, 40}), 28, "your leader starts the game", gold),
         aroundPlayer("playerPlace",
                      {side("friend1Name", "friend1RankObj", "friend1Mine", -besidePlayer),
                       side("friend2Name", "friend2RankObj", "friend2Mine", besidePlayer),
                       panel("newVersionPanel", at(middle, {0, 0}, {520, 150}),
                             {label("", fill(24, 24, 16, 16), 28, "there is a newer version of the game")}),
                       panel("serverFullPanel", at(middle, {0, 0}, {520, 150}),
                             {label("", fill(24, 24, 16, 16), 28, "too many players are online, try again later")})})});
    // Lies exactly where btnLeave does but has a different click. It starts hidden, and only one
    // of the two should show at a time.
    Element leaveRoom = iconButton("btnLeaveRoom", edge(topLeft, {20, -20}, {68, 68}), "icon.back", "leaveRoom");
    // Below it, since a narrow screen has the first player's place right beside it.
    leaveRoom.children = {forDevice(keyCap(at(bottom, {0, 0}, {64, 30}), "esc"), {})};
    return {std::move(home),
            std::move(hubcap),
            selectedCard(),
            upright(label("multiplayerStatusInfo", at(bottom, {0, 288}, {640, 28}), 22, ""),
                    at(bottom, {0, 180}, {640, 34}), 1.2f),
            upright(hidden(styled(button("btnRandom", at(bottom, {0, 60}, {330, 84}), "join game", "joinRandom"),
                                  "buttonGreen", "icon.play")),
                    at(bottom, {0, 84}, {330, 84}), 1.35f),
            grown(iconButton("btnLeave", edge(topLeft, {20, -20}, {68, 68}), "icon.back", "disconnectFromMP")),
            grown(hidden(std::move(leaveRoom)))};
}

// --- friends

Element friendRow() {
    // The stretched name is 560 less 250, so 310 units wide, and runs from 75 to 385, between the
    // icon that ends at 62 and the button that begins at 388. The button and the state text share
    // one place, so a row has room for just one of them.
    return {.kind = ElementKind::image,
            .name = "friendRow",
            .place = at(middle, {0, 0}, {560, 66}),
            .sprite = "card",
            .children = {picture("icon", at(left, {40, 2}, {44, 44}), "rank.0"),
                         leftText(label("playerName", {{0, 0}, {1, 1}, {0.5f, 0.5f}, {-50, 2}, {-250, 0}}, 26, "")),
                         hidden(styled(button("inviteBtn", at(right, {-92, 3}, {160, 58}), "invite", "inviteById"),
                                       "buttonGreen")),
                         label("state", at(right, {-92, 2}, {160, 40}), 23, "")}};
}

/// Beside the player: who is missing in his party.
std::vector<Element> partyPlaces() {
    // At 310 units from the player and 120 wide, a button ends at 370, still within the 385 units
    // that an upright screen has to each side. The hubcaps below use the same two spots, to stand
    // in for the buttons while something loads.
    auto plus = [](const char* name, float x) {
        Element add = iconButton(name, at(middle, {x, 0}, {120, 110}), "plus", "openFriendsPanel");
        add.sprite = "dropdown";
        return hidden(std::move(add));
    };
    auto loading = [](const char* name, float x) {
        Element hubcap = picture(name, at(middle, {x, 0}, {56, 56}), "hubcap");
        hubcap.setUp = spin();
        return hidden(std::move(hubcap));
    };
    // These stand on another canvas than the companions in lobby(), and line up with them only
    // because both use aroundPlayer and both canvases keep the same uprightWidth.
    return {aroundPlayer(
        "", {plus("addBtn1", -310), plus("addBtn2", 310), loading("loadingAdd1", -310), loading("loadingAdd2", 310)})};
}

std::vector<Element> social() {
    // An upright screen has its whole height for the list below them.
    auto atTop = [](Element element) {
        // Keeps the element's horizontal position and size, and only swaps its height for 170
        // units below the top edge. The place is read before the element is moved away.
        const Place place = at(top, {element.place.position.x, -170}, element.place.size);
        return upright(std::move(element), place);
    };
    Element number = input("friendInputField", at(middle, {-120, 178}, {330, 58}), "a friend's id", 8);
    number.changed = "checkPlayerIDInput";
    number.click = "endPlayerIDInput";
    // The scroll view makes its content object itself, so its name and layout can only be given
    // once the view exists. The panel is 596 wide and the margins take 32, which leaves 564 for
    // rows of 560.
    Element list{.kind = ElementKind::scrollView, .place = fill(18, 14, 16, 16), .setUp = [](SceneObject& view) {
                     SceneObject& rows = view.get<platform::ScrollView>()->content->object();
                     rows.name = "friendContentHolder";
                     auto& grid = rows.add<platform::GridLayout>();
                     grid.columns = 1;
                     // Must stay the size of friendRow, whose inner places are worked out for it.
                     grid.cellSize = {560, 66};
                     grid.spacing = {0, 8};
                 }};
    // The ground reaches 400 units past each edge and the group inside takes the 400 back, so its
    // children are placed against the screen again. Two "add friend" buttons lie on one spot: the
    // first has no click, and the green one, hidden at first, adds the player. Upright, the list
    // runs from 220 units below the top to 70 above the bottom, since 290 are taken off its height
    // and its middle sinks by 75; the id field above it ends at 199.
    Element friends{
        .kind = ElementKind::image,
        .name = "friendsPanel",
        .place = fill(-400, -400, -400, -400),
        .active = false,
        .colour = dimmed,
        .touchable = true,
        .children = {group(
            "", fill(400, 400, 400, 400),
            {label("", at(top, {0, -50}, {400, 60}), 44, "friends"),
             iconButton("", edge(topLeft, {20, -20}, {68, 68}), "icon.back", "closeFriendsPanel"),
             button("statusButton", edge(topRight, {-20, -20}, {190, 60}), "online", "changeMyStatus"),
             atTop(std::move(number)),
             atTop(styled(button("", at(middle, {180, 178}, {230, 58}), "add friend", ""), "dropdown")),
             atTop(hidden(styled(button("addBtnSuccess", at(middle, {180, 178}, {230, 58}), "add friend", "addPlayer"),
                                 "buttonGreen"))),
             upright({.kind = ElementKind::image,
                      .place = at(middle, {0, -66}, {596, 390}),
                      .sprite = "panel",
                      .children = {std::move(list)}},
                     {{0.5f, 0}, {0.5f, 1}, middle, {0, -75}, {596, -290}}),
             label("noFriends", at(middle, {0, -60}, {500, 60}), 28, "no friends yet"),
             label("myIDForFriends", at(bottom, {0, 20}, {420, 32}), 22, "")})}};
    // The order is that of drawing: the friends panel covers the button that opens it, and an
    // invitation or a message still appears above the open panel.
    return {
        hidden(upright(button("friendsBtn", edge(bottomRight, {-24, 24}, {200, 72}), "friends", "openFriendsPanel"),
                       edge(bottomRight, {-20, 326}, {200, 72}))),
        std::move(friends),
        upright(panel("invitePanel", at(top, {0, -132}, {600, 150}),
                      {label("invitePanelText", fill(24, 24, 12, 78), 26, ""),
                       styled(button("acceptBtn", at(bottom, {-130, 42}, {220, 58}), "accept", "acceptInvite"),
                              "buttonGreen"),
                       button("", at(bottom, {130, 42}, {220, 58}), "decline", "declineInvite")}),
                at(top, {0, -330}, {600, 150})),  // below who the player is
        panel("messagePopup", at(middle, {0, 0}, {480, 200}),
              {label("messageText", fill(24, 24, 20, 90), 28, ""),
               styled(button("messageOk", at(bottom, {0, 50}, {180, 62}), "ok", "closeMessage"), "buttonGreen")}),
        hidden(label("reconnectChatPanel", at(bottom, {0, 16}, {500, 30}), 21, "friends are being looked for again"))};
}

}  // namespace

void addLobbyTemplates(platform::Resources& resources) {
    // The row is described once and kept in the lambda, which builds from that same description
    // whenever it runs. bindFields comes last, when the root already holds the elements it is to
    // look through.
    resources.add("screens/friendRow", [row = friendRow()](SceneObject& root) {
        auto& item = root.add<game::setupFriendItem>();
        platform::dressElement(root, row, &item);
        item.bindFields(root);
    });
}

void measureByBoard(SceneObject& canvas) {
    canvas.add<fitToBoard>();
}

SceneObject& addLobbyScreens(game::networkManagerRooms& lobbyManager, game::chatManager& chat) {
    SceneObject& parent = lobbyManager.object();
    SceneObject& back = addScreen(parent, "lobbyBack", 50, backdrop(), lobbyManager);
    // This canvas belongs to the cameras, so that models can stand in front of it; the other three
    // keep their canvas's default place.
    back.get<platform::Canvas>()->place = platform::Canvas::Place::cameras;
    SceneObject& front = addScreen(parent, "lobbyFront", 20, lobby(), lobbyManager);
    SceneObject& places = addScreen(parent, "partyPlaces", 20, partyPlaces(), chat);
    // One higher than the two screens before it, so that the open friends panel covers them.
    SceneObject& friends = addScreen(parent, "lobbyFriends", 21, social(), chat);
    for (SceneObject* screen : {&back, &front, &places, &friends}) measureByBoard(*screen);
    // Has to follow the loop, which adds the component that is fetched here.
    friends.get<fitToBoard>()->uprightWidth = 640;  // they are all buttons, and larger for fingers there
    return back;
}

}  // namespace content
