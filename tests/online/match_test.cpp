/*
 * Plays whole online matches with several games side by side against one simulated host, and
 * checks that they agree on places, scores, roles and cars. Player numbers index the games:
 * run(i), scene(i), roles(i) and scores(i) reach into game i, and copyOf(player, witness) is what
 * the witness's game shows of that player. A test sets weather, stores or carriers first, then
 * calls startMatch, and moves time on with play, seconds, frames or until. What one game does
 * therefore shows in another only after such a step. The HostileMatch tests send messages or poses
 * that an ordinary game would not, and check what the rest make of them.
 */
#include <glm/geometric.hpp>
#include <set>

#include "avatar/setupPerson.h"
#include "content/scenes/persistent.h"
#include "heard.h"
#include "hostileMatch.h"
#include "online/nameTagManager.h"
#include "online/packed.h"
#include "online/playerValue.h"
#include "online/wantedItem.h"
#include "platform/network/networkView.h"
#include "platform/physics/collider.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/camera.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/spriteImage.h"
#include "police/copCharacterInput.h"
#include "ramps.h"
#include "server/visitor.h"
#include "services/cameraScript.h"
#include "ui/gameGUI.h"
#include "vehicles/drivingInput.h"
#include "vehicles/healthManager.h"
#include "vehicles/setupVehicle.h"
#include "vehicles/vehicleEnterWaterBehaviour.h"
#include "vehicles/vehiclePhysics.h"
#include "vehicles/waterTrigger.h"
#include "weapons/apacheRocket.h"
#include "weapons/bulletScript.h"
#include "world/Grid.h"
#include "world/building/dryLand.h"
#include "world/cells.h"
#include "world/generation/startPosition.h"

using namespace game;

namespace {

/// The result of a match as one game has it.
std::string resultOf(const matchScores& scores, const arrowManager& roles) {
    // The rows go in as the table orders them, and the holders as wantedIDs does, so two games
    // give the same string only if the order agrees too. Two rows and one holder give "a:50 b:20
    // wanted a ".
    std::string all;
    for (const matchScores::Row& row : scores.table) all += row.userID + ":" + std::to_string(row.score) + " ";
    for (const std::string& holder : roles.wantedIDs) all += "wanted " + holder + " ";
    return all;
}

/// Notes when its car first touches the other one.
class CrashWatch : public Component {
public:
    // Both pointers have to be set after the component is added. As long as other is null no
    // contact matches it, so host isn't read either.
    const MemoryHost* host = nullptr;
    const SceneObject* other = nullptr;
    // The host's time at the first touch, and 0 while there has been none. All watches read the
    // one clock of the host, so times noted in different games can be compared.
    double at = 0;  // s
    void onContact(const platform::Contact& contact) override {
        // The test for 0 keeps the first contact: cars that bounce and touch again leave the time
        // as it is.
        if (at == 0 && &contact.otherObject == other) at = host->now();
    }
};

}  // namespace

// One long pass through an ordinary match over a poor line: the start, the screen, the name tags
// and the score table in each game, then steering and getting out as another game sees them.
TEST_F(MatchTest, AllBeginTogetherAndDriveInOneWorld) {
    host.weather = {.delay = 0.1, .jitter = 0.03, .loss = 0.05};
    // The first game is made by hand, because its store must hold the car and the skin before
    // startMatch brings it into the match.
    platform::Store& first = addGame().store;  // comes in an open vehicle
    first.set(vehicleEntries.owned(keys::epic, 2), 1);
    first.set(keys::selectedRarity, static_cast<int>(keys::epic));
    first.set(keys::selectedNumber, 2);
    first.set(keys::robberSkin(keys::common, 0), 2);
    startMatch(4);
    // Starts at 1, as player 0 is the one whom the others are measured against.
    for (size_t player = 1; player < 4; ++player) EXPECT_LT(glm::distance(placeOf(0), placeOf(player)), 100);
    EXPECT_EQ(roles(0).wantedIDs.size(), 1u);
    // publicWantedIDs holds indices into playerIDs, while wantedIDs holds the user IDs themselves.
    // An index of 2 must thus have become the ID of the third player.
    EXPECT_EQ(roles(0).wantedIDs[0], lobby(0).playerIDs[lobby(0).publicWantedIDs[0]]);
    // Checks all sixteen pairs of player and witness, a player's view of himself included. A copy
    // that hasn't come yet counts as not seen, so until can poll this while the news is still on
    // its way.
    const auto areSeen = [&] {
        return all([&](size_t witness) {
            for (size_t player = 0; player < 4; ++player) {
                const SceneObject* copy = copyOf(player, witness);
                if (!copy || glm::distance(copy->position(), placeOf(player)) > 2) return false;
            }
            return true;
        });
    };
    SceneObject& interface = *scene(0).findTagged("mainGui");
    // Classic mode is switched on to show that the button stays even then. In a match an arrest
    // needs it, since an officer has to get out of his own car and into the wanted one.
    scene(0).find<gameGUI>("mainGui")->classicMode = true;
    play(0.1f);
    EXPECT_TRUE(interface.findNamed("exitCarBtn")->isActive()) << "he could arrest nobody";
    // togglePause is called twice: the first call opens the map, the second closes it. "acting"
    // must be hidden just while the map is open, and the second round proves that it comes back.
    for (const bool isOpen : {true, false}) {  // he looks at the map
        scene(0).find<gameGUI>("mainGui")->togglePause();
        play(1.5f);
        EXPECT_EQ(interface.findNamed("acting")->isActive(), !isOpen);
        EXPECT_FALSE(interface.findNamed("menu")->isActive()) << "nothing of the main screen belongs into a match";
    }
    // Either nothing is selected or what is selected is hidden. The null test comes first, as
    // there may be no selection at all.
    const SceneObject* selected = games[0]->interface.selection.get();
    EXPECT_FALSE(selected && selected->isActive()) << "a gamepad's gas would press it";
    leaveAlone();  // whoever pushes against something that only he meets is seen a little ahead of it
    // Three of the four get points, so the table has an order to show and somebody stands last.
    // The crown and the row of one's own are checked against that below.
    for (const size_t ahead : {0, 1, 2}) scores(ahead).addScore(50);
    seconds(2.5f);  // until all have heard it
    EXPECT_TRUE(until(areSeen, 5));
    // Counts the separators that are switched on. A bar keeps all its marks as children and hides
    // those that it doesn't need, so the number of children alone would say nothing.
    const auto marks = [&](const char* bar) {  // they cut it into a part for each player of a side
        const auto& all = interface.findNamed(bar)->children();
        return std::ranges::count_if(all, [](const SceneObject* mark) { return mark->isActive(); });
    };
    EXPECT_EQ(police(0).currentLevel, 2) << "the police grow stronger at once";
    EXPECT_EQ(marks("copBars"), 2);
    EXPECT_EQ(marks("wantedBars"), 0);
    // With one wanted player of four, three are police, and two marks cut their bar into thirds.
    // On a bar 300 wide they stand at 100 and 200; the wanted side has one part and needs no mark.
    const auto placeOfMark = [&](size_t mark) {
        return interface.findNamed("copBars")->children()[mark]->get<platform::RectTransform>()->anchoredPosition().x;
    };
    EXPECT_NEAR(placeOfMark(0), interface.findNamed("copBars")->get<platform::RectTransform>()->size().x / 3, 1);
    EXPECT_NEAR(placeOfMark(1), 2 * placeOfMark(0), 1);
    // The drivers' figures as each game shows them in the car of player 0. They are kept until the
    // end of the test, where all four must vanish when he gets out.
    std::vector<const SceneObject*> riders;
    for (size_t witness = 0; witness < 4; ++witness) {
        EXPECT_EQ(roles(witness).wantedIDs, roles(0).wantedIDs);
        riders.push_back(copyOf(0, witness)->get<setupVehicle>()->helm.get());
        EXPECT_TRUE(riders.back() && riders.back()->isActive()) << "it drives by itself";
        EXPECT_EQ(riders.back()->children().size(), 1u) << "somebody else drives it";
        const auto& tags = scene(witness).all<nameTagManager>().front()->nameTags;
        for (size_t player = 0; player < 4; ++player) {
            // Tags are ordered by the slot that the witness's game gives a player, which needn't
            // be the player's number in this test, hence slotOf.
            SceneObject& tag = *tags[match(witness).slotOf(userID(player))];
            // Reading roles(0) for each witness is enough, because the loop has just checked that
            // his wantedIDs are the same.
            const char* side = roles(0).isWanted(userID(player)) ? "card.wanted" : "card.police";
            const auto isSprite = [&](const char* part, const std::string& sprite) {
                return tag.findNamed(part)->get<platform::SpriteImage>()->sprite ==
                       games[witness]->interface.sprites.find(sprite);
            };
            EXPECT_TRUE(isSprite("bgObj", side));
            EXPECT_TRUE(isSprite("iconObj", "rank." + std::to_string(games[player]->store.getInt("mpRank"))));
            EXPECT_EQ(tag.findNamed("nameObj")->get<platform::Text>()->text, games[player]->store.getText("guestName"));
            // The crown belongs to the first row of the witness's own table. It is compared with
            // that table and not with game 0's, so this line tests the tag and not whether the
            // tables agree.
            EXPECT_EQ(tag.findNamed("crownObj")->isActive(), scores(witness).table.front().userID == userID(player));
            const vec3 above = tag.position() - copyOf(player, witness)->position();
            EXPECT_GT(above.y, 1);
            EXPECT_LT(glm::length(above), 8);
            // Skin 2 was put into the first store before the match; the others never chose one and
            // show 0. Every game must have heard of it, not just the player's own.
            EXPECT_EQ(match(witness).getCharacterWithUserID(userID(player))->get<setupPerson>()->skinIDSet,
                      player == 0 ? 2 : 0);
        }
        int ownRows = 0;
        for (const SceneObject* row : scene(witness).findTagged("mainGui")->findNamed("scoreGuiItems")->children()) {
            const auto& line = *row->getInChildren<platform::Text>(true);
            const bool isOwn = line.text.find(" me ") != std::string::npos;
            // Both sides are bools: the colour differs from white exactly when the row is shown
            // and names the reader himself. A hidden row that still holds old text must therefore
            // be white.
            EXPECT_EQ(line.colour != vec4(1), isOwn && row->isActive()) << line.text;
            ownRows += isOwn && row->isActive();
        }
        EXPECT_EQ(ownRows, 1) << "the last one has a row of his own";
        EXPECT_EQ(scores(witness).table.size(), 4u);
    }
    run(1).carPlayer->setPosition(placeOf(0) - run(0).carPlayer->forward() * 8.0f);  // a driver is seen from near only
    run(0).carPlayer->get<platform::RigidBody>()->setVelocity(vec3(0));              // it may just back out
    games[0]->input.pressKey(platform::Key::upArrow);
    games[0]->input.pressKey(platform::Key::leftArrow);
    seconds(0.7f);
    const SceneObject &own = *run(0).carPlayer, &seenCar = *copyOf(0, 1);
    // Left is negative. The driver's own value is checked first, for if the keys had done nothing,
    // both cars would steer by 0 and the comparison after it would pass for no reason.
    EXPECT_LT(own.get<vehiclePhysics>()->steerInput, -0.5f);
    EXPECT_NEAR(seenCar.get<vehiclePhysics>()->steerInput, own.get<vehiclePhysics>()->steerInput, 0.1f);
    // The headings go through angleBetween because their plain difference misleads at the turn:
    // 359 and 1 degrees differ by 358 as numbers, but by 2 as directions.
    EXPECT_NEAR(platform::angleBetween(seenCar.angles().y, own.angles().y), 0, 8) << "the others see it turn otherwise";
    games[0]->input.loseFocus();  // takes the hands off the keys
    run(0).exitCar();
    EXPECT_TRUE(until([&] { return std::ranges::none_of(riders, &SceneObject::isActive); }, 2))
        << "he sits there still";
}

/// Nothing carries it but the news of it, which come three frames apart.
TEST_F(MatchTest, OthersSeeAHelicopterFlyEvenly) {
    // The copy in game 1 is measured frame by frame while player 0 flies, then two games are
    // compared as to where a rocket goes.
    startMatch(4);
    const auto views = scene(0).all<platform::NetworkView>();
    // The helicopter is found by its tag among the networked objects of game 0, as the test has no
    // fixed number for it.
    const auto found = std::ranges::find_if(views, [](auto* view) { return view->object().hasTag("helicopter"); });
    ASSERT_NE(found, views.end());
    run(0).exitCar();
    run(0).enterCar((*found)->object());
    // The way per frame is measured only after some seconds, so that neither getting in nor the
    // start of the flight counts as unevenness.
    seconds(8);
    const SceneObject* seen = copyOf(0, 1);
    ASSERT_TRUE(seen && seen->hasTag("helicopter"));
    // The limits start at the wrong ends, so the first frame sets both. If the copy only moved
    // when news came, two frames of three would add 0 and shortest would stay there. A shortest
    // way of 0.2 allows a longest just under 0.3.
    float shortest = 100, longest = 0;
    for (int i = 0; i < 60; ++i) {
        const vec3 before = seen->position();
        frames(1);
        const float way = glm::distance(seen->position(), before);
        shortest = std::min(shortest, way), longest = std::max(longest, way);
    }
    EXPECT_GT(shortest, 0.05f);
    EXPECT_LT(longest, 1.5f * shortest);

    // An armed helicopter is made 20 units away through the room, so the other games get it too.
    // Game 0 then takes it, and the half second lets that become known before it shoots.
    auto& armed =
        *rooms(0).makeForRoom("royale/Royale_Apache", placeOf(0) + vec3(0, 0, 20))->get<platform::NetworkView>();
    armed.take({});
    seconds(0.5f);
    // A plain object of scene 0 that the other games know nothing of. The shot has to reach them
    // in a form that needs no such object, and the rocket in game 1 is still measured against this
    // place.
    SceneObject& target = scene(0).make("a place on the ground");
    target.setPosition(armed.object().position() + vec3(25, 0, 0));
    match(0).shootHeli(armed.id, &target);
    float nearest[] = {100, 100};  // that a rocket gets to it, in both games
    // The condition never holds, so the full three seconds pass, and it serves to look at the
    // rockets each time it is asked. Their nearest point is kept because a rocket may be gone by
    // the end.
    until(
        [&] {
            for (const size_t witness : {0, 1})
                for (const auto* rocket : scene(witness).all<apacheRocket>())
                    nearest[witness] =
                        std::min(nearest[witness], glm::distance(rocket->object().position(), target.position()));
            return false;
        },
        3);
    for (const float distance : nearest) EXPECT_LT(distance, 8);
}

/// He has landed, and leaves the match.
TEST_F(MatchTest, AHelicopterIsFreeOnceItsPilotIsGone) {
    // The pilot is player 3, so that he can leave without taking along the master, who is the
    // first player. The helicopter's number is kept because each game has its own object for it.
    startMatch(4);
    const auto views = scene(3).all<platform::NetworkView>();
    const auto found = std::ranges::find_if(views, [](auto* view) { return view->object().hasTag("helicopter"); });
    ASSERT_NE(found, views.end());
    const int id = (*found)->id;
    run(3).exitCar();
    run(3).enterCar((*found)->object());
    seconds(1);
    // The others must first know him as the pilot. Without this, an empty answer from driverOf
    // after he has left would prove nothing.
    ASSERT_EQ(match(0).driverOf(*match(0).getObjectByViewID(id)), userID(3));
    lobby(3).disconnectOnGameOver();
    seconds(1);
    for (const size_t witness : {0, 1, 2})
        EXPECT_TRUE(match(witness).driverOf(*match(witness).getObjectByViewID(id)).empty()) << witness;
}

/// One loses it while he waits for the others, the others in the middle of the match. A fourth never gets ready.
TEST_F(MatchTest, WhoeverLosesTheConnectionReadsWhyAndPlaysToTheEnd) {
    // Set before the match is loaded, as the wait for the next level at the end of this test is
    // reckoned from it.
    secondsToNextLevel = 8;
    const auto hasRead = [&](size_t game) {
        return scene(game).findTagged("mainGui")->findNamed("disconnectPanel")->isActive();
    };
    while (games.size() < 4) addGame();
    // Game 2 gets a match scene with nothing in it but the persistent objects. It loads like the
    // real one, yet holds nothing that could report that its player is ready, so the others have
    // to begin without him.
    scene(2).define("gameSceneRoyale", [](Scene& scene) {
        content::addPersistentObjects(scene);
        scene.isMatch = true;
    });
    // loadMatch is used here because the test looks at the time before play begins, and one of the
    // four will never be ready.
    loadMatch(4);
    EXPECT_TRUE(until([&] { return run(0).carPlayer && run(1).carPlayer; }, 1)) << "they have to wait on foot";
    rooms(3).disconnect();
    lobby(3).disconnected({platform::Ending::Why::lost, "gone"});
    EXPECT_TRUE(hasRead(3));
    // The start must fall into a window: not yet after the first six seconds, but within the next
    // fourteen. The first bound shows that they wait for the missing ones, the second that they
    // don't wait for ever.
    seconds(6);
    EXPECT_FALSE(match(0).isPlaying) << "they don't wait for the others";
    ASSERT_TRUE(until([&] { return match(0).isPlaying; }, 14));
    seconds(3);
    // Line numbers begin at 1, hence the loop up to and including lineCount. With all of them
    // silent, each game has to notice the loss by itself.
    for (server::LineId line = 1; line <= host.lineCount(); ++line) host.silence(line, true);
    ASSERT_TRUE(until([&] { return hasRead(0) && hasRead(1); }, 15));
    // What he had when the connection went. From here on nothing may be added or lost, and the
    // display and the payment at the end are held against it.
    const int score = scores(0).myScore;
    games[0]->input.pressKey(platform::Key::enter);  // chooses, as the gas of a gamepad does
    frames(2);
    games[0]->input.releaseKey(platform::Key::enter);
    // Player 1 leaves by the panel while player 0 stays. The two choices are tested in one match,
    // so the leaving of one must not disturb the other.
    scene(1).find<gameGUI>("mainGui")->restartLevel();
    EXPECT_TRUE(until([&] { return scene(1).activeName() == "gameScene"; }));
    EXPECT_FALSE(run(0).mpFinished) << "the match goes on beneath";
    // Without any connection his car is wrecked, and he still has to come back within ten seconds:
    // that part of the match must not wait for an answer from the service.
    run(0).carPlayer->get<healthManager>()->setHealth(0);
    seconds(2);
    EXPECT_FALSE(scene(0).findTagged("mainGui")->findNamed("getReadyObj")->isActive()) << "on the panel's title";
    ASSERT_TRUE(until([&] { return !run(0).isGameOver; }, 10));
    run(0).exitCar();
    // Once he is out, his figure stands for him. After he fetches a car and gets in again, copyOf
    // must return that car, so the tag over him follows each change even though no service
    // confirms it.
    EXPECT_EQ(copyOf(0, 0), run(0).playerCharacter) << "his name stays over the car that he has left";
    run(0).respawnRoyale(false, nullptr);
    SceneObject& fetched = *run(0).carPlayer;
    EXPECT_EQ(match(0).driverOf(fetched), userID(0)) << "no name over it, and no police colours";
    run(0).exitCar();
    run(0).enterCar(fetched);
    run(0).playerCharacter->setActive(false);
    frames(2);
    EXPECT_EQ(copyOf(0, 0), &fetched);
    seconds(5);
    EXPECT_NEAR(scores(0).visualScoreCurrent, score, 1) << "the table says something else";

    const auto isBack = [&] { return scene(0).activeName() == "transitionScene"; };
    // The limit grows with the setting: for 8 it is 5 * 8 + 30 = 70 seconds. Any other value of
    // secondsToNextLevel moves it along.
    ASSERT_TRUE(until(isBack, 5.0f * static_cast<float>(secondsToNextLevel) + 30));
    EXPECT_EQ(scores(0).myScore, 0) << "the next match begins anew";
    // Whole numbers are divided, so the rest falls away: a score of 60 must bring at least (60 +
    // 5000) / 2000 = 2. It is a lower bound, as other points may come on top.
    EXPECT_GE(games[0]->store.getInt("freeRubyAmount"), (score + 5000) / 2000) << "nobody pays him";
}

// Leaves a match with four keys and no pointer. Each key is held for two frames so that the game
// can see it, and the pause lets the screen change before the next one, which acts on what is open
// by then.
TEST_F(MatchTest, KeysAloneLeadOutOfIt) {
    startMatch(4);
    for (const platform::Key key :
         {platform::Key::escape, platform::Key::e, platform::Key::rightArrow, platform::Key::enter}) {
        games[0]->input.pressKey(key);
        frames(2);
        games[0]->input.releaseKey(key);
        seconds(0.7f);
    }
    EXPECT_TRUE(until([&] { return scene(0).activeName() == "gameScene"; }));
}

/// Nothing of the last match counts in the next one.
TEST_F(MatchTest, TheSecondOneBeginsLikeTheFirst) {
    constexpr size_t players = 4;
    // Leaves by keys as in the test above. ASSERT_TRUE returns only from this lambda, so after a
    // failure the loop that calls it goes on to the next player.
    const auto leave = [&](size_t player) {
        for (const platform::Key key :
             {platform::Key::escape, platform::Key::e, platform::Key::rightArrow, platform::Key::enter}) {
            games[player]->input.pressKey(key);
            frames(2);
            games[player]->input.releaseKey(key);
            seconds(0.7f);
        }
        ASSERT_TRUE(until([&] { return scene(player).activeName() == "gameScene"; }));
    };
    // The same games play twice. The first round ends with values that no fresh match could have,
    // and the second runs through the same checks at its start, so whatever isn't reset is found
    // there.
    for (const bool isSecond : {false, true}) {
        SCOPED_TRACE(isSecond ? "the second" : "the first");
        startMatch(players);
        int wanted = 0;
        // These hold at the start of any match: the full 5000 for survival, no pickups, and small
        // scores from the first moments of pay. The limit of 200 leaves room for those moments but
        // not for an arrest or the 900 set below.
        for (size_t i = 0; i < players; ++i) {
            wanted += roles(0).isWanted(userID(i));
            const matchScores::Result result = scores(i).result();
            EXPECT_EQ(result.wantedPickupScore, 0) << "the roles of the last one are paid again";
            EXPECT_EQ(result.survivalScore, 5000);
            EXPECT_LT(result.score, 200);
            EXPECT_LT(scores(i).visualScoreCurrent, 200);
            EXPECT_FALSE(scores(i).isFinal);
            for (const matchScores::Row& row : scores(i).table) EXPECT_LT(row.score, 200);
            EXPECT_EQ(police(i).currentLevel, 2);
            EXPECT_TRUE(run(i).isInVehicle() && !run(i).isGameOver && !run(i).mpFinished);
            EXPECT_EQ(games[i]->clock.scale(), 1);
            EXPECT_FALSE(run(i).carPlayer->get<healthManager>()->destroyed);
        }
        EXPECT_EQ(wanted, 1);
        // Pay comes each second, 10 for an officer, so three seconds bring about 30. Asking for 20
        // forgives one payment that is still to come.
        seconds(3);
        for (size_t i = 0; i < players; ++i) {
            EXPECT_GE(scores(i).myScore, 20) << "he is paid late";
            // These values are written straight into the counters, to stand for a long match
            // without playing one. They have to be gone when the second round begins.
            scores(i).wantedPickups = 3;
            scores(i).deathCount = 2;
            scores(i).addScore(matchScores::arrest);
            scores(i).visualScoreCurrent = 900;
        }
        frames(5);
        for (size_t i = 0; i < players; ++i) {
            // After endGame points no longer count. The score is read between the call and the
            // attempt to add to it, so the comparison tests just that.
            match(i).endGame();
            const int atTheEnd = scores(i).myScore;
            scores(i).addScore(matchScores::assist);
            EXPECT_EQ(scores(i).myScore, atTheEnd) << "he earns on";
            scores(i).isFinal = true;
        }
        // Only the first round needs a way out, since it has to lead back to where the next match
        // can start. After the second the fixture ends.
        if (!isSecond)
            for (size_t i = 0; i < players; ++i) leave(i);
    }
}

/// As in any other run, only that nobody is paid for it.
TEST_F(MatchTest, ARampCarriesOverTheRiver) {
    startMatch(4);
    const Grid& map = *scene(0).find<Grid>("gridManager");
    run(0).respawnRoyale(false, nullptr);  // no other game would believe that the old car is far away at once
    SceneObject& car = *run(0).carPlayer;
    std::optional<float> yaw;
    vec3 ramp(0);
    // Both loops also stop on yaw, so the search ends at the first ramp. The place is written in
    // the same step as the yaw and before either index moves on, so it belongs to the cell that
    // was found.
    for (int i = map.gridSizeX / 2; i < map.gridSizeX && !yaw; ++i)  // far from the coast
        for (int j = 0; j < map.gridSizeY && !yaw; ++j) {
            yaw = yawUpRamp(map, {i, j});
            ramp = {cellSize * i, 0.5f, cellSize * j};
        }
    ASSERT_TRUE(yaw) << "this world has no ramp";
    // The yaw points up the ramp. One cell back against that direction gives the run-up, so the
    // car is already driving straight at it when it gets there.
    const platform::quat facing = platform::yawRotation(*yaw);
    const vec3 ahead = facing * vec3(0, 0, 1), start = ramp - ahead * static_cast<float>(cellSize);
    auto& body = *car.get<platform::RigidBody>();
    // The car is put back in each frame, or it would roll or drop away while the ground around it
    // isn't there yet.
    for (int i = 0; i < 90; ++i) {  // until all around is laid
        car.setPose(start, facing);
        body.setVelocity(vec3(0));
        frames(1);
    }
    constexpr float common = 20;  // units/s
    // Holds the car at 20 units/s along the street but leaves its vertical speed alone. From 12
    // units/s upwards it no longer interferes, so the throw of the ramp isn't overwritten. It
    // reports success once the car is above 2.5.
    const auto drive = [&] {
        if (body.velocity().y < 12) body.setVelocity(ahead * common + vec3(0, body.velocity().y, 0));
        return car.position().y > 2.5f;
    };
    ASSERT_TRUE(until(drive, 4)) << "nothing throws it";
    ASSERT_TRUE(until([&] { return car.position().y < 0.6f; }, 5));
    // Cells are centred on multiples of cellSize, so the nearest one is found by rounding. With
    // cells of 10, a place at 34 lies in cell 3 and one at 36 in cell 4; cutting off the fraction
    // would give 3 for both.
    const auto cellOf = [](float at) { return static_cast<int>(std::lround(at / cellSize)); };
    EXPECT_TRUE(isDryLand(map, cellOf(car.position().x), cellOf(car.position().z)));
    // The dot product counts only the way along the street and ignores drift to the side. The
    // start lies one cell before the ramp, so three cells from there mean that he landed at least
    // two beyond it.
    EXPECT_GT(glm::dot(car.position() - start, ahead), 3 * cellSize);
    // The height of the car's own up direction is the cosine of its tilt: 0.8 allows about 37
    // degrees. A car on its side gives 0, one on its roof a negative value.
    EXPECT_GT(car.up().y, 0.8f);
    frames(30);
    EXPECT_LT(glm::distance(copyOf(0, 1)->position(), car.position()), 3) << "the others see it elsewhere";
}

/// Water that touches only its copy is none: the others are a moment behind, and may see it beside the quay.
TEST_F(MatchTest, ACarSinksWhereItsDriverSeesItSink) {
    startMatch(4);
    leaveAlone();
    // Held as Ref, since the end of the test asks whether both are gone. A Ref becomes empty when
    // its object is destroyed, where a plain pointer would still look valid.
    const Ref<SceneObject> car = run(0).carPlayer, copy = *copyOf(0, 1);
    // Calls the trigger by hand with the vehicle's collider, in whichever scene that vehicle
    // lives. The water thus touches one of the two, and the other game doesn't know of it.
    const auto fallsIn = [](SceneObject& vehicle) {
        vehicle.scene().make("puddle").add<waterTrigger>().onTrigger(*vehicle.get<platform::BoxCollider>());
        return vehicle.get<vehicleEnterWaterBehaviour>()->isInWater;
    };
    // The copy goes first. In the other order it might be in the water merely because the news of
    // the real car had reached it.
    EXPECT_FALSE(fallsIn(*copy));
    EXPECT_TRUE(fallsIn(*car));
    seconds(4);
    EXPECT_FALSE(run(0).isInVehicle()) << "he swims";
    ASSERT_TRUE(copy);
    EXPECT_FALSE(copy->get<healthManager>()->destroyed);
    EXPECT_TRUE(copy->get<healthManager>()->disableEntering) << "another may dive for it";
    EXPECT_LT(glm::distance(copy->position(), car->position()), 2);
    EXPECT_TRUE(until([&] { return !copy && !car; }, 10)) << "it stays in the match for ever";
}

/// He fetches a role at full boost, and an officer arrests him: nothing of it may cling to him.
TEST_F(MatchTest, ANewRoleAndANewCarComeWithTheirOwnSpeed) {
    startMatch(4);
    leaveAlone();
    // The next two in the circle after the wanted player are both police. One of them will take
    // the role, the other keeps his own, to show what a boost does if nothing else happens.
    const size_t first = wantedPlayer(), next = (first + 1) % 4;
    const auto fastest = [&](size_t player) { return run(player).carPlayer->get<vehiclePhysics>()->maxSpeedForward; };
    // Both speeds are read before anybody boosts or changes sides. They are the values to which
    // the cars must return later.
    const float asWanted = fastest(first), asPolice = fastest(next);
    const size_t other = (first + 2) % 4;
    // Does 40 damage and puts the health back, so that it can be asked again and again. From 100
    // the hit leaves 60; exchange returns the 60 while it restores 100, and 100 - 60 = 40 is the
    // answer.
    const auto lostBy = [&](size_t player) {  // of 40 that hit his car
        auto& health = *run(player).carPlayer->get<healthManager>();
        const int before = health.currentHealth;
        health.doDamage(40);
        return before - std::exchange(health.currentHealth, before);
    };
    EXPECT_EQ(lostBy(first), 40);
    EXPECT_EQ(lostBy(next), 10) << "police bear more";
    const auto mayBoost = [&](size_t player) {
        return scene(player).findTagged("mainGui")->findNamed("boostCopBtn")->isActive();
    };
    ASSERT_TRUE(until([&] { return mayBoost(next) && mayBoost(other); }, 20));
    EXPECT_FALSE(mayBoost(first)) << "he is no officer";
    // Both officers boost in the same frame. One then takes the role and the other doesn't, so a
    // boost that is cut short and one that runs out by itself are tested together.
    for (const size_t officer : {next, other}) games[officer]->input.pressKey(platform::Key::space);
    frames(2);
    for (const size_t officer : {next, other}) games[officer]->input.releaseKey(platform::Key::space);
    EXPECT_GT(fastest(next), 1.5f * asPolice);
    EXPECT_TRUE(run(next).carPlayer->get<drivingInput>()->isBoosting);
    const vec3 ahead = placeOf(first) + run(first).carPlayer->forward() * 10.0f;
    // The role is laid ten units before its old holder and the officer's car is put on it while
    // still boosting. That is the case in which the boosted speed could be taken for the new
    // role's own.
    match(first).dropWanted(userID(first), ahead);
    run(next).carPlayer->setPosition(ahead);
    // The ears must be there before the role is picked up, so that the sound falls within the time
    // in which they listen.
    Ears& ears = Ears::in(scene(next));
    ASSERT_TRUE(until([&] { return match(next).isCurrentlyWanted(); }, 3));
    frames(2);
    EXPECT_TRUE(ears.heard("wantedPickupSound"));
    const auto read = [&](const char* part) {
        return scene(next).findTagged("mainGui")->findNamed(part)->getInChildren<platform::Text>(true)->text;
    };
    EXPECT_EQ(read("questNotyText"), "you are wanted");
    // The new holder is protected at first. After 2.5 seconds a hit costs him nothing, after one
    // more the full 40, so the protection has to end between the two, and he no longer bears hits
    // like police.
    seconds(2.5f);
    EXPECT_EQ(lostBy(next), 0) << "all are around him";
    seconds(1);
    EXPECT_EQ(lostBy(next), 40);
    EXPECT_FLOAT_EQ(fastest(next), asWanted);
    EXPECT_FLOAT_EQ(fastest(other), asPolice) << "his boost lasts for ever";
    EXPECT_FALSE(run(next).carPlayer->get<drivingInput>()->isBoosting);

    // The car in which he is arrested stays in the scene when he gets another. The reference is
    // kept to show that the old one then neither follows his keys nor ends his run when it is
    // wrecked.
    SceneObject& last = *run(next).carPlayer;
    run(next).gameOver(RunEnd::arrested);
    const SceneObject& counter = *scene(next).findTagged("mainGui")->findNamed("pauseCounter");
    EXPECT_TRUE(until([&] { return counter.isActive(); }, 3)) << "he doesn't know how long he has to wait";
    ASSERT_TRUE(until([&] { return !run(next).isGameOver; }, 8));
    EXPECT_FALSE(counter.isActive());
    // Compares objects, not places: a new car could stand anywhere, but it must not be the same
    // one again.
    ASSERT_NE(run(next).carPlayer, &last);
    const vec3 place = last.position();
    games[next]->input.pressKey(platform::Key::upArrow);
    seconds(1);
    EXPECT_LT(glm::distance(last.position(), place), 1) << "both cars follow his keys";
    last.get<healthManager>()->setHealth(0);
    EXPECT_FALSE(run(next).isGameOver);
}

TEST_F(MatchTest, WhoeverComesBackLandsOnNobody) {
    startMatch(4);
    leaveAlone();
    // Two police players, so that no role changes hands when one is put on top of the other.
    const size_t first = (wantedPlayer() + 1) % 4, second = (first + 1) % 4;
    // The first fetch only finds out where he would land. The other is then put on that very
    // place, a second passes until the news has come, and the next fetch has to choose somewhere
    // more than a cell away.
    run(first).respawnRoyale(false, nullptr);
    run(second).carPlayer->setPosition(placeOf(first));
    seconds(1);
    run(first).respawnRoyale(false, nullptr);
    EXPECT_GT(glm::distance(placeOf(first), placeOf(second)), cellSize);

    // Now it is his own old car that is in the way: it is moved five units ahead and stays there
    // empty when he fetches the next. That one may not be set down at the place behind it.
    const vec3 last = placeOf(first);
    run(first).carPlayer->setPosition(last + run(first).carPlayer->forward() * 5.0f);
    frames(2);
    run(first).respawnRoyale(false, nullptr);
    EXPECT_GT(glm::distance(placeOf(first), last), 4) << "an empty car stands before his bumper";

    // Fifteen units below the street there is nothing to hold him. The fall itself has to end his
    // run, as no crash will.
    run(first).carPlayer->setPosition(placeOf(first) - vec3(0, 15, 0));
    EXPECT_TRUE(until([&] { return run(first).isGameOver; }, 4)) << "he falls for ever";
    const auto& camera = *scene(first).find<cameraScript>("MainCamera");
    // Two signs together: the coloured picture and the camera drawn in below 6. Both must be
    // undone once he is back, which is checked after half a second.
    const auto isOver = [&] { return camera.get<platform::Camera>()->effects.grade.on && camera.targetSize < 6; };
    EXPECT_TRUE(until(isOver, 2)) << "he doesn't see it";
    EXPECT_TRUE(until([&] { return !run(first).isGameOver; }, 10)) << "he doesn't come back";
    seconds(0.5f);
    EXPECT_FALSE(camera.get<platform::Camera>()->effects.grade.on) << "the picture is as if all were over";
    EXPECT_GT(camera.targetSize, 6);
    // Each death takes 1000 from the 5000 for survival. The other player hasn't died, so the
    // difference between them is the price of one.
    EXPECT_EQ(scores(second).result().survivalScore - scores(first).result().survivalScore, 1000) << "for one death";
}

/// He loses it far out at sea. It goes to a road, where one has to touch it.
TEST_F(MatchTest, ALostRoleLiesWhereOneCanTouchIt) {
    startMatch(4);
    leaveAlone();
    const size_t loser = wantedPlayer(), finder = (loser + 1) % 4;
    const Grid& map = *scene(loser).find<Grid>("gridManager");
    // Steps diagonally from a corner of the map until a cell is water and has no road within six
    // cells. The second condition keeps the place out of reach of a street, so that the role has
    // to be moved.
    Cell sea{20, 20};
    while (!map.waterMatrix(sea.i, sea.j) || map.isNearRoadMP(sea, 6)) ++sea.i, ++sea.j;
    run(loser).carPlayer->setPosition(middleOf(sea, 1));
    // The others have to know that he is out there before he drops it, since where a role may lie
    // depends on where they believe him to be.
    seconds(0.7f);
    match(loser).dropWanted(userID(loser), placeOf(loser));
    const auto role = [&] { return scene(finder).findTagged("wantedItem"); };
    ASSERT_TRUE(until(role, 2));
    const vec3 place = role()->position();
    const Cell cell = cellAt(place);
    EXPECT_TRUE(map.wegMatrix(cell.i, cell.j) || map.roadGrid(cell.i, cell.j)) << "in a house or a river";

    // The finder's own object is watched while a third player takes the networked role and removes
    // it from his game. A Ref shows whether it went along.
    const Ref<SceneObject> lying = role();
    const size_t thief = (loser + 2) % 4;
    seconds(0.2f);  // until he sees it too
    SceneObject& copy = *scene(thief).findTagged("wantedItem");
    copy.get<platform::NetworkView>()->take({});
    seconds(0.5f);
    rooms(thief).remove(copy);
    seconds(0.5f);
    ASSERT_TRUE(lying) << "nobody can carry it off";

    SceneObject& car = *run(finder).carPlayer;
    // The far distance comes first. Once the role has been touched it is gone from the road, and
    // that nobody gets it from 2.75 units away could no longer be tested.
    for (const float beside : {2.75f, 0.5f}) {
        const bool isTouched = beside < 1;
        for (int i = 0; i < 90 && !match(finder).isCurrentlyWanted(); ++i) {  // until all around is laid
            // Moved sideways by the car's own right, so beside is the gap between the middle of
            // the car and the role, whichever way it faces. It is set again in each frame, so it
            // can't drift closer.
            car.setPosition(place + car.right() * beside + vec3(0, 0.5f, 0));
            car.get<platform::RigidBody>()->setVelocity(vec3(0));
            frames(1);
        }
        EXPECT_EQ(match(finder).isCurrentlyWanted(), isTouched) << beside;
    }
}

/// Whoever loses it on a roof, or flies over rocks.
TEST_F(MatchTest, ALostRoleLiesBesideTheHouse) {
    startMatch(4);
    leaveAlone();
    const size_t loser = wantedPlayer();
    // Feels with a small ball half a unit above the place. A collider without a body belongs to
    // something that can't move, such as a building; cars have bodies and don't count.
    const auto isWall = [&](const vec3& place) {
        const auto hits = games[loser]->physics.overlapSphere(place + vec3(0, 0.5f, 0), 0.1f);
        return std::ranges::any_of(hits, [](const auto* hit) { return !hit->body(); });
    };
    // The middle and four corners two units out must all be solid. A single post or a thin wall
    // fills one or two of these points, but not all five.
    const auto isHouse = [&](const vec3& middle) {
        const vec3 corners[] = {{0, 0, 0}, {2, 0, 2}, {2, 0, -2}, {-2, 0, 2}, {-2, 0, -2}};
        return std::ranges::all_of(corners, [&](const vec3& corner) { return isWall(middle + corner); });
    };
    // Multiplying by (1, 0, 1) drops the height, so the search runs along the ground.
    const vec3 start = placeOf(loser) * vec3(1, 0, 1);
    vec3 house = start;
    // Tries a square of 80 by 80 units and keeps the last hit, which needn't be the nearest. If
    // there is none, house stays equal to start, which the next check uses as its sign.
    for (float x = -40; x < 40; ++x)
        for (float z = -40; z < 40; ++z)
            if (isHouse(start + vec3(x, 0, z))) house = start + vec3(x, 0, z);
    ASSERT_NE(house, start) << "there is none near";
    run(loser).carPlayer->setPosition(house + vec3(0, 40, 0));  // it falls from high above
    seconds(0.3f);                                              // until the others know
    match(loser).dropWanted(userID(loser), placeOf(loser));
    ASSERT_TRUE(until([&] { return scene(loser).findTagged("wantedItem"); }, 2));
    const vec3 place = scene(loser).findTagged("wantedItem")->position();
    EXPECT_FALSE(isWall(place));
    EXPECT_LT(glm::distance(place, house), 20);

    // He takes the role back first, as only its holder can drop it for the second half of the
    // test.
    run(loser).carPlayer->setPosition(place);
    ASSERT_TRUE(until([&] { return match(loser).isCurrentlyWanted(); }, 5));
    const Grid& map = *scene(loser).find<Grid>("gridManager");
    const auto isRock = [&](int i, int j) { return map.isAboveRocks({i, j}); };
    std::optional<Cell> rocks;  // a whole field of them beside a road
    // Wants a rock cell whose four neighbours are rock too, so that a step to the side doesn't
    // lead out of it. A road within six cells must be there for the role to go to. The margin of
    // 40 keeps the search off the edge of the map.
    for (int i = 40; i < map.gridSizeX - 40 && !rocks; ++i)
        for (int j = 40; j < map.gridSizeY - 40 && !rocks; ++j)
            if (isRock(i, j) && isRock(i + 1, j) && isRock(i - 1, j) && isRock(i, j + 1) && isRock(i, j - 1) &&
                map.isNearRoadMP({i, j}, 6))
                rocks = {i, j};
    ASSERT_TRUE(rocks);
    const vec3 above = middleOf(*rocks, 4) + vec3(1, 0, 1);
    for (int i = 0; i < 90; ++i) {  // until all around is laid
        run(loser).carPlayer->setPosition(above);
        frames(1);
    }
    // Makes sure that there really is rock beneath him. If the world around weren't laid yet, any
    // place would pass as free.
    EXPECT_TRUE(isWall(above * vec3(1, 0, 1)));
    match(loser).dropWanted(userID(loser), placeOf(loser));
    ASSERT_TRUE(until([&] { return scene(loser).findTagged("wantedItem"); }, 2));
    EXPECT_FALSE(isWall(scene(loser).findTagged("wantedItem")->position()));
}

TEST_F(MatchTest, WhoeverIsWantedEarnsMoreWithEachTwoStars) {
    startMatch(4);
    leaveAlone();
    const size_t wanted = wantedPlayer(), officer = (wanted + 1) % 4;
    // Each pair holds the stars and the pay per second. At 4 stars three seconds bring 3 * 30 =
    // 90, and the tolerance of 30 is one payment more or less, depending on when in the second the
    // measuring starts. An officer stays at 10 whatever the stars say.
    for (const auto& [stars, asWanted] : {std::pair{2, 20}, {4, 30}, {6, 40}, {8, 60}, {10, 100}}) {
        police(wanted).currentLevel = stars;
        const int before = scores(wanted).myScore, others = scores(officer).myScore;
        seconds(3);
        EXPECT_NEAR(scores(wanted).myScore - before, 3 * asWanted, asWanted) << stars;
        EXPECT_NEAR(scores(officer).myScore - others, 30, 10);
    }
}

/// Into a river, where only who swims gets to it.
TEST_F(MatchTest, ASwimmerCanTakeALostRole) {
    startMatch(4);
    leaveAlone();
    const size_t loser = wantedPlayer(), finder = (loser + 1) % 4;
    const Grid& map = *scene(loser).find<Grid>("gridManager");
    // Walks away in a slant: i grows with each step, and j with those that make i odd, since the
    // new i is read. From (10, 5) it goes to (11, 6), (12, 6), (13, 7). It stops at river that
    // isn't dry land, as the river map alone can include places where one may stand.
    Cell river = cellAt(placeOf(finder));
    while (!map.riverMatrix(river.i, river.j) || isDryLand(map, river.i, river.j)) river.i += 1, river.j += river.i % 2;
    SceneObject& bank = scene(loser).make("at the river");
    bank.setPosition(middleOf(river, 1) + vec3(5, 0, 0));
    // The loser is brought to the water first. A role that is dropped far from its holder wouldn't
    // be left where he says.
    run(loser).respawnRoyale(true, &bank);
    seconds(0.7f);
    match(loser).dropWanted(userID(loser), middleOf(river));
    const auto role = [&] { return scene(finder).findTagged("wantedItem"); };
    ASSERT_TRUE(until(role, 2));
    const vec3 place = role()->position();
    ASSERT_FALSE(isDryLand(map, place));

    run(finder).exitCar();
    SceneObject& swimmer = *run(finder).playerCharacter;
    swimmer.setPosition(place + vec3(3, 0, 0));
    // The height is left to the physics, so that he really sinks in and swims. For 90 frames he is
    // held three units aside, and only then moved onto the role; taking it earlier would prove
    // nothing about swimming.
    for (int i = 0; i < 240 && !match(finder).isCurrentlyWanted(); ++i) {
        const float aside = i < 90 ? 3 : 0;  // until all around is laid and he swims
        swimmer.setPosition({place.x + aside, swimmer.position().y, place.z});
        frames(1);
    }
    EXPECT_TRUE(match(finder).isCurrentlyWanted());
}

/// Both have just driven into a river.
TEST_F(MatchTest, ACarFloatsForEverybody) {
    startMatch(4);
    leaveAlone();
    const Grid& map = *scene(0).find<Grid>("gridManager");
    Cell river = cellAt(placeOf(0));
    while (!map.riverMatrix(river.i, river.j) || isDryLand(map, river.i, river.j)) river.i += 1, river.j += river.i % 2;
    // Both get a car at the same stretch of river, five units apart, so game 1 also has its own
    // player at the spot where it has to show the other's car.
    for (const size_t player : {0, 1}) {
        SceneObject& place = scene(player).make("above the river");
        place.setPosition(middleOf(river, 1) + vec3(5.0f * static_cast<float>(player), 0, 0));
        run(player).respawnRoyale(true, &place);
    }
    // A floating car lies below street level, so a height under -1.5 shows that it is in the river
    // and not on a bank. The copy is compared only after it has had time to settle.
    ASSERT_TRUE(until([&] { return placeOf(0).y < -1.5f; }, 3));
    seconds(0.5f);
    EXPECT_NEAR(copyOf(0, 1)->position().y, placeOf(0).y, 0.4f) << "one sees it float, the other sees none";
}

/// Two police players get into his car at the same moment.
TEST_F(MatchTest, OnlyOneArrestsTheWantedPlayer) {
    host.weather = {.delay = 0.1, .jitter = 0.03, .loss = 0.05};
    startMatch(4);
    leaveAlone();
    // Counted round from the wanted player, these four are always different people. The last is
    // put 40 units off, so that he is police but too far away to have helped.
    const size_t prey = wantedPlayer(), hunters[] = {(prey + 1) % 4, (prey + 2) % 4}, far = (prey + 3) % 4;
    run(far).carPlayer->setPosition(placeOf(prey) + run(prey).carPlayer->forward() * 40.0f);
    for (const size_t hunter : hunters) {
        run(hunter).exitCar();
        run(hunter).playerCharacter->setPosition(placeOf(prey) + run(prey).carPlayer->right() * 3.0f);
    }
    seconds(1);
    // No time passes between the two, so neither game can know of the other's attempt. Each gets
    // into its own copy of the car, and both hold themselves to be the driver until the service
    // decides.
    for (const size_t hunter : hunters) {
        run(hunter).playerCharacter->setActive(false);
        run(hunter).enterCar(*copyOf(prey, hunter));
    }
    ASSERT_TRUE(until([&] { return run(prey).isGameOver; }, 4));
    seconds(1);
    EXPECT_FALSE(run(prey).isInVehicle());
    // The role tells who has won; the loser is the other hunter. If neither had won, loser would
    // name the wrong one, which is why the next line stops the test before it is used.
    const size_t winner = wantedPlayer(), loser = winner == hunters[0] ? hunters[1] : hunters[0];
    ASSERT_TRUE(winner == hunters[0] || winner == hunters[1]);
    EXPECT_TRUE(run(winner).isInVehicle());
    EXPECT_FALSE(run(loser).isInVehicle()) << "both sit in it";
    // The winner is paid for an arrest, the loser for an assist. Each bound lies between the two
    // rewards, so a double payment to the loser or none at all would show.
    EXPECT_GE(scores(winner).myScore, matchScores::arrest);
    EXPECT_LT(scores(loser).myScore, matchScores::arrest);
    EXPECT_GE(scores(loser).myScore, matchScores::assist) << "he was near";
    for (const size_t player : {winner, loser, far}) {
        SceneObject& interface = *scene(player).findTagged("mainGui");
        EXPECT_EQ(interface.findNamed("assistObj")->isActive(), player == loser) << player;
        EXPECT_EQ(scores(player).result().wantedPickupScore > 0, player == winner) << player;
    }
    for (const size_t other : {prey, far}) EXPECT_LT(scores(other).myScore, matchScores::assist) << other;
    for (size_t witness = 0; witness < 4; ++witness) EXPECT_EQ(roles(witness).wantedIDs, roles(0).wantedIDs);
}

/// His line stands still for a moment: the others hear at once that he has got out and sits in another car.
TEST_F(MatchTest, AnArrestCountsThoughNobodySawHimWalk) {
    startMatch(4);
    leaveAlone();
    // The hunter is 3, or 2 if 3 is wanted. He is thus never the first player, who is the master,
    // nor the prey.
    const size_t prey = wantedPlayer(), hunter = prey == 3 ? 2 : 3;
    run(hunter).respawnRoyale(true, copyOf(prey, hunter));
    run(hunter).carPlayer->setPosition(placeOf(prey) + run(prey).carPlayer->right() * 6.0f);
    seconds(2);
    // While his line is silent he gets out, waits and gets into the prey's car. When it is opened
    // again, all of that arrives together, without the walk between the cars ever having been
    // seen.
    silence(hunter, true);
    run(hunter).exitCar();
    seconds(1);
    run(hunter).playerCharacter->setActive(false);
    run(hunter).enterCar(*copyOf(prey, hunter));
    seconds(0.5f);
    silence(hunter, false);
    EXPECT_TRUE(until([&] { return run(prey).isGameOver; }, 4));
    seconds(0.5f);
    for (size_t witness = 0; witness < 4; ++witness) EXPECT_TRUE(roles(witness).isWanted(userID(hunter))) << witness;
}

/// The service answers only when he stands beside the car again.
TEST_F(MatchTest, WhoeverGetsInAndOutAgainArrestsItsDriver) {
    startMatch(4);
    leaveAlone();
    const size_t prey = wantedPlayer(), hunter = prey == 3 ? 2 : 3;
    run(hunter).exitCar();
    run(hunter).playerCharacter->setPosition(placeOf(prey) + run(prey).carPlayer->right() * 3.0f);
    seconds(8);  // until the others believe that he has walked there
    silence(hunter, true);
    run(hunter).playerCharacter->setActive(false);
    run(hunter).enterCar(*copyOf(prey, hunter));
    seconds(1);
    // He is out again before his line speaks. The others learn of getting in and getting out in
    // one go, and the arrest must count although he no longer sits there.
    run(hunter).exitCar();
    silence(hunter, false);
    EXPECT_TRUE(until([&] { return run(prey).isGameOver; }, 1)) << "he sits in a car that obeys nobody";
    seconds(0.5f);
    for (size_t witness = 0; witness < 4; ++witness) {
        EXPECT_TRUE(roles(witness).isWanted(userID(hunter))) << witness;
        // He stands on the street, so whereIs must return his figure in each game and not the car
        // that he held for a second.
        EXPECT_EQ(match(witness).whereIs(userID(hunter)), match(witness).getCharacterWithUserID(userID(hunter)));
    }
}

/// He lands on it, and the master hears that he has touched it before there is any news of his new car.
TEST_F(MatchTest, WhoeverComesBackOnALostRoleTakesIt) {
    startMatch(4);
    leaveAlone();
    const size_t loser = wantedPlayer(), finder = loser == 3 ? 2 : 3;
    match(loser).dropWanted(userID(loser), placeOf(loser) + run(loser).carPlayer->forward() * 15.0f);
    const auto role = [&] { return scene(finder).findTagged("wantedItem"); };
    ASSERT_TRUE(until(role, 2));
    // Silent from before he lands until after he has touched the role, so neither his new car nor
    // the touch is known to anyone until both are told at once.
    silence(finder, true);
    run(finder).respawnRoyale(true, role());
    seconds(1);
    silence(finder, false);
    // Asks game 0, whose player is the master, because it is there that the touch has to be
    // believed.
    EXPECT_TRUE(until([&] { return roles(0).isWanted(userID(finder)); }, 2));
}

/// The service cuts off whoever says too much.
TEST_F(MatchTest, ATumblingCarCostsNobodyHisMatch) {
    startMatch(4);
    // All 500 fall into a single frame and do no damage. If each sent a message of its own, this
    // would be a flood; that he is still in the room a second later shows that it isn't.
    for (int touch = 0; touch < 500; ++touch) run(3).carPlayer->get<healthManager>()->doDamage(0);
    seconds(1);
    EXPECT_TRUE(rooms(3).isInRoom());
}

/// He gets into an empty car, and a police player into the same one, before the news of it has come.
TEST_F(MatchTest, AllAgreeOnAnArrestThatOvertakesTheNews) {
    host.weather = {.delay = 0.1};
    startMatch(4);
    leaveAlone();
    const size_t prey = 0, hunter = 1, last = 2;  // the master's own game alone sees him sit there
    // The role is written into all four games alike. Setting it in one alone would start the test
    // with games that already disagree.
    for (size_t i = 0; i < 4; ++i) roles(i).wantedIDs = {userID(prey)};
    // The number of the car is the same in each game while the objects differ, so getIn can find
    // the right copy for any player.
    const int car = run(last).carPlayer->get<platform::NetworkView>()->id;
    for (const size_t player : {prey, hunter, last}) run(player).exitCar();
    for (const size_t player : {prey, hunter}) run(player).playerCharacter->setPosition(placeOf(last));
    seconds(8);  // until the others believe that they have walked there
    const auto getIn = [&](size_t player) {
        run(player).playerCharacter->setActive(false);
        run(player).enterCar(*match(player).getObjectByViewID(car));
    };
    getIn(prey);
    const auto isHis = [&](size_t game) { return rooms(game).view(car)->owner()->userID == userID(prey); };
    seconds(0.15f);  // the service has given it to him, and his game is about to hear it
    // The slower line holds up what the prey's game sends when it hears that the car is its own.
    // Once one frame has passed with it, the line is quick again, so the hunter's getting in
    // arrives before that news.
    host.weather.delay = 0.4;
    EXPECT_TRUE(until([&] { return isHis(prey) && isHis(hunter); }, 0.2f));
    frames(1);
    host.weather.delay = 0.1;
    getIn(hunter);
    ASSERT_TRUE(until([&] { return run(prey).isGameOver; }, 3));
    seconds(0.5f);
    for (size_t witness = 0; witness < 4; ++witness) EXPECT_TRUE(roles(witness).isWanted(userID(hunter))) << witness;
}

/// The master gets into his car, and wrecks it before the service has given it to him.
TEST_F(MatchTest, AllAgreeOnARoleThatIsLostWithTheNextDriver) {
    startMatch(4);
    leaveAlone();
    constexpr size_t master = 0, prey = 1;
    for (size_t i = 0; i < 4; ++i) roles(i).wantedIDs = {userID(prey)};
    run(master).exitCar();
    run(master).playerCharacter->setPosition(placeOf(prey) + run(prey).carPlayer->right() * 3.0f);
    seconds(8);  // until the others believe that he has walked there
    run(master).playerCharacter->setActive(false);
    run(master).enterCar(*copyOf(prey, master));
    // Follows directly on getting in, with no frame between them. The car therefore still belongs
    // to the prey as far as the service knows when the master reports it wrecked.
    run(master).carPlayer->get<healthManager>()->setHealth(0);
    seconds(0.5f);
    for (size_t witness = 0; witness < 4; ++witness) {
        // The first entry of wantedIDs now has to name a role that lies on the street. Each game
        // looks it up among its own objects, so it must both agree on the entry and have the thing
        // itself.
        EXPECT_TRUE(match(witness).getWantedItemByID(roles(witness).wantedIDs[0])) << witness;
        EXPECT_TRUE(match(witness).carList[master]->get<healthManager>()->destroyed) << witness;
    }
}

/// An officer is at the door of a parked car before the service has given it to him.
TEST_F(MatchTest, AnArrestCostsTheRoleInWhateverCarHeSits) {
    startMatch(4);
    leaveAlone();
    const size_t prey = wantedPlayer(), owner = prey == 3 ? 2 : 3;
    SceneObject& car = *copyOf(owner, prey);
    run(owner).exitCar();
    run(prey).exitCar();
    run(prey).playerCharacter->setPosition(car.position() + car.right() * 3.0f);
    seconds(8);  // until the others believe that he has walked there
    // A whole second of delay, so that the officer arrests him before the service can have
    // answered. It is set only after the walk to the car has become known.
    host.weather.delay = 1;
    run(prey).playerCharacter->setActive(false);
    run(prey).enterCar(car);
    // Player and officer are put together by hand: the car is named as the one to go for, and the
    // officer starts two units to its left as the leading one.
    police(prey).royaleWanted = car;
    auto& officer = *scene(prey)
                         .spawn(games[prey]->resources.load("officers/police/0"), car.position() - car.right() * 2.0f)
                         ->get<copCharacterInput>();
    officer.mainOfficer = true;
    officer.activateCharacter();
    ASSERT_TRUE(until([&] { return run(prey).isGameOver; }, 2));
    // The line is quick again, and the four seconds let both the late answer and the arrest reach
    // everybody before the roles are compared.
    host.weather.delay = 0.03;
    seconds(4);
    for (size_t witness = 0; witness < 4; ++witness) EXPECT_FALSE(roles(witness).isWanted(userID(prey))) << witness;
}

/// He drives off with the car while its last driver, who hasn't heard of it yet, wrecks it.
TEST_F(MatchTest, ACarThatIsDrivenOnIsNobodysWreck) {
    host.weather = {.delay = 0.1};
    startMatch(4);
    leaveAlone();
    const size_t prey = wantedPlayer(), hunter = prey == 3 ? 2 : 3;
    SceneObject& car = *run(prey).carPlayer;
    run(hunter).exitCar();
    run(hunter).playerCharacter->setPosition(placeOf(prey) + car.right() * 3.0f);
    seconds(8);  // until the others believe that he has walked there
    run(hunter).playerCharacter->setActive(false);
    run(hunter).enterCar(*copyOf(prey, hunter));
    seconds(0.15f);  // the service has given it to him
    // At this moment the car is the hunter's by the word of the service, but its last driver's
    // game hasn't heard it and still wrecks the car as its own. That may not reach the new driver.
    car.get<healthManager>()->setHealth(0);
    seconds(9);
    for (size_t witness = 0; witness < 4; ++witness) {
        const SceneObject* seen = copyOf(hunter, witness);
        ASSERT_TRUE(seen && seen->isActive()) << witness;
        EXPECT_FALSE(seen->get<healthManager>()->destroyed) << witness;
    }
}

/// Two police players drive at one another, from ahead and from the side; then one rams the other, who stands.
TEST_F(MatchTest, ACrashIsTheSameForBothAndThrowsNobody) {
    host.weather = {.delay = 0.1, .jitter = 0.03, .loss = 0.05};
    startMatch(4);
    leaveAlone();
    const WorldMap& map = *scene(0).find<Grid>("gridManager");
    // The direction comes from the street and not from the car, whose heading may have changed.
    const Cell start = cellAt(placeOf(0));  // traffic may have turned his car as he waited
    const auto yaw = static_cast<float>(checkPlayerOrientation(map, start.i, start.j));
    const vec3 forward = platform::yawRotation(yaw) * vec3(0, 0, 1);
    const Cell ahead = cellAt(placeOf(0) + forward * 28.0f);
    // If there is no street 28 units ahead, the crash is laid the other way. The cars need 14
    // units on either side of a place that itself lies 14 from the start.
    const vec3 along = map.wegMatrix(ahead.i, ahead.j) ? forward : -forward;  // on a free street
    const vec3 place = middleOf(start) + along * 14.0f, right(along.z, 0, -along.x);
    // A ray looks for walls within 12 units on one side. The car that comes from the side starts
    // at -across * 9, so across points away from the side that is free: if the left is blocked, it
    // comes from the right.
    const vec3 across = games[0]->physics.raycast(place + vec3(0, 1, 0), -right, 12) ? -right : right;
    // The two who take no part are parked behind the crash, 20 + 16 = 36 and 20 + 24 = 44 units
    // away, so that neither is in the way of a car that starts 14 from it.
    for (size_t other : {2, 3})
        run(other).carPlayer->setPosition(place - along * (20.0f + 8.0f * static_cast<float>(other)));
    struct {
        vec3 from[2];  // of the first and the second car, from the place of the crash
        bool firstDrives = true;
    } const crashes[] = {
        {{-along * 14.0f, along * 14.0f}}, {{-along * 9.0f, -across * 9.0f}}, {{along * 14.0f, -along * 14.0f}, false}};
    for (const auto& crash : crashes) {
        CrashWatch* watches[2][2];  // by game and car
        for (size_t car : {0, 1}) {
            SceneObject& own = *run(car).carPlayer;
            own.get<healthManager>()->isInvinsible = true;  // one of them may be wanted, whom each crash hurts most
            // Each car looks from its start towards the crash, since the yaw is that of the way
            // back to the middle. Pressing the gas is then enough to make them meet.
            own.setPose(place + vec3(0, 0.5f, 0) + crash.from[car],
                        platform::yawRotation(platform::yawOf(-crash.from[car])));
            own.get<platform::RigidBody>()->setVelocity(vec3(0));
        }
        seconds(4);  // no game believes that a car jumps about
        for (size_t game : {0, 1})
            for (size_t car : {0, 1}) {
                // Each of the two games watches both cars, with the other car taken from the same
                // game. A contact names objects of its own scene, so a pointer into the other game
                // would never match. Each round adds new watches whose time is 0.
                watches[game][car] = &copyOf(car, game)->add<CrashWatch>();
                watches[game][car]->host = &host;
                watches[game][car]->other = copyOf(1 - car, game);
            }
        for (size_t game : {0, 1})
            if (game == 1 || crash.firstDrives) games[game]->input.pressKey(platform::Key::upArrow);
        float fastest = 0, highest = 0;
        // Asks a game only about its own player's car, as that is the one whose crash counts for
        // him.
        const auto hasHit = [&](size_t game) { return watches[game][game]->at > 0; };
        ASSERT_TRUE(until([&] { return hasHit(0) || hasHit(1); }, 6)) << &crash - crashes;
        for (size_t game : {0, 1}) games[game]->input.releaseKey(platform::Key::upArrow);
        // Time passes in the loop's own step, so speed and height are looked at in each frame for
        // two seconds. A car that was flung up and fell back before the end is still noticed.
        for (float t = 0; t < 2; t += frameTime, frames(1))
            for (size_t car : {0, 1}) {
                fastest = std::max(fastest, glm::length(run(car).carPlayer->get<platform::RigidBody>()->velocity()));
                highest = std::max(highest, placeOf(car).y);
            }
        // Each driver's own view of his own crash, on the one clock of the host. If one of them
        // never felt it, his time is still 0 and the check fails.
        EXPECT_NEAR(watches[0][0]->at, watches[1][1]->at, 0.1) << &crash - crashes;
        for (size_t car : {0, 1}) EXPECT_LT(glm::distance(copyOf(car, 1 - car)->position(), placeOf(car)), 1.5f);
        EXPECT_LT(fastest, 30);
        EXPECT_LT(highest, 3);
    }
}

/// Nobody doubts it, however long it goes on.
TEST_F(MatchTest, ACarThatTurnsInCirclesIsSeenWhereItIs) {
    startMatch(4);
    leaveAlone();
    constexpr size_t driver = 1, witness = 0;
    constexpr float speed = 13, turning = 155;  // units/s, degrees/s
    // Speed divided by turning in radians: 155 degrees are about 2.7, and 13 / 2.7 gives a radius
    // of about 4.8 units.
    constexpr float radius = speed / (turning * platform::degreesToRadians);
    const vec3 middle = placeOf(driver);
    vec3 place = middle;
    // Replaces what the car reports of itself. place is written here at each report, so the loop
    // below compares the copy with the last place that was told, not with the real car, which
    // stays where it is.
    run(driver).carPlayer->get<platform::NetworkView>()->writePose = [&](platform::MessageWriter& writer) {
        const double time = rooms(driver).now();
        const vec3 ahead = platform::yawDirection(static_cast<float>(std::fmod(time * turning, 360)));
        // The offset is at right angles to the heading, so the speed that goes along with it
        // points along the circle. A speed that didn't fit the places would make the copy
        // overshoot.
        place = middle + radius * vec3(-ahead.z, 0, ahead.x);
        // The time goes out in milliseconds and starts again at 0x10000, about every 65.5 seconds.
        writer(static_cast<int>(std::fmod(time * 1000, 0x10000)), packedPlace(place),
               packedRotation(platform::noRotation), packedSpeed(speed * ahead), packedSpin(vec3(0)));
        for (int pedal = 0; pedal < 10; ++pedal) writer(0);
    };
    seconds(2);
    float furthest = 0;
    for (float time = 0; time < 12; time += frameTime, frames(1))
        furthest = std::max(furthest, glm::distance(copyOf(driver, witness)->position(), place));
    // The limit is smaller than the radius of 4.8, so a copy that merely stood still in the middle
    // of the circle would fail.
    EXPECT_LT(furthest, 4);
}

/// As it does for whoever believes a service that lies about it.
TEST_F(MatchTest, TimeThatJumpsMakesNobodyRichOrPoor) {
    struct Jumping : platform::Carrier {
        // Passes everything on to the real carrier and shifts only the clock. It keeps a
        // reference, so the host has to outlive it.
        explicit Jumping(platform::Carrier& real) : real(real) {}
        double now() const override { return real.now() + ahead; }
        std::unique_ptr<platform::Line> dial(const std::string& address) override { return real.dial(address); }
        platform::Carrier& real;
        double ahead = 0;  // s
    } time(host);
    secondsToNextLevel = 6;
    // Only the first game gets the shifted clock, and it gets it before the match starts. The
    // other three go on with the true time.
    addGame().network.useCarrier(time);
    startMatch(4);
    seconds(3);
    // Far back, absurdly far ahead, then true again. The last step is a jump too, and a big one,
    // since it comes straight after 1e12.
    for (const double ahead : {-1e5, 1e12, 0.0}) {
        const int before = scores(0).myScore;
        time.ahead = ahead;
        seconds(2);
        EXPECT_GE(scores(0).myScore, before) << ahead;
        // However far the clock jumps, at most 30 * 30 = 900 points may be added in the two
        // seconds, and the line before it allows no loss.
        EXPECT_LE(scores(0).myScore, 30 * 30 + before) << ahead;
        EXPECT_TRUE(rooms(0).isInRoom());
    }
    EXPECT_GT(scores(0).myScore, 0);
}

/// Longer than the rest: the run with checks leaves it out.
class MatchSoak : public MatchTest {};

TEST_F(MatchSoak, SixteenEndAlikeWhoeverIsGone) {
    host.weather = {.delay = 0.1, .jitter = 0.03, .loss = 0.05};
    secondsToNextLevel = 5;
    constexpr size_t players = 16, leaver = 2, lost = 5, absent = 9, heir = 1;
    startMatch(players);
    // Each game has three lines, 48 in all. silence reckons the numbers from this, so the test
    // stops here if it doesn't hold.
    ASSERT_EQ(host.lineCount(), 3 * players);
    const auto silence = [&](size_t game) {  // his settings came first, rooms and chat with the lobby
        // The settings lines of all games come first, then two lines for each game in turn. For
        // game 5 of 16 the indices are 5, 26 and 27, and as the host counts from 1, the lines are
        // 6, 27 and 28.
        for (size_t line : {game, players + 2 * game, players + 2 * game + 1})
            host.silence(static_cast<server::LineId>(line + 1), true);
    };
    play(8);
    // The whole game is destroyed without a goodbye. Nothing may be asked of index 0 after this,
    // which is why the loops below start at heir.
    games[0].reset();  // the master crashes
    play(4);
    lobby(leaver).disconnectOnGameOver();
    silence(lost);
    silence(absent);
    play(3);
    // The role of master is handed on a second time, now on purpose and not by a crash. The result
    // must survive both changes.
    rooms(heir).makeMaster(*rooms(heir).players()[7]);
    play(6);
    const auto isGone = [&](size_t i) { return i == leaver || i == lost || i == absent; };
    ASSERT_TRUE(until([&] { return all([&](size_t i) { return isGone(i) || scores(i).isFinal; }); }, 40));
    // One of those who remain gives the measure, and the rest are compared with it as strings,
    // order included. Those who left or fell silent aren't asked.
    const std::string result = resultOf(scores(heir), roles(heir));
    for (size_t i = heir; i < players; ++i)
        EXPECT_TRUE(isGone(i) || resultOf(scores(i), roles(i)) == result) << "player " << i;
    // One wanted player for each four: 16 players have 4, as 4 players have 1.
    EXPECT_EQ(roles(heir).wantedIDs.size(), 4u);
    EXPECT_EQ(scores(heir).table.size(), players) << "those who have left keep their points";

    const auto isOnPodium = [&](size_t i) { return games[i]->store.getInt("sideQuestProgress14") == 1; };
    ASSERT_TRUE(until([&] { return all([&](size_t i) { return isGone(i) || isOnPodium(i); }); }, 10));
    int winners = 0;  // among those who know the result
    for (size_t i = heir; i < players; ++i)
        if (!isGone(i)) winners += games[i]->store.getInt("sideQuestProgress15");
    // There may be none at all, if the winner is among those who are gone. Two would mean that
    // games disagree on who has won.
    EXPECT_LE(winners, 1);
}

TEST_F(HostileMatch, BelievesNobodyMoreThanHeMaySay) {
    startMatch(4);
    for (size_t game = 0; game < 4; ++game) emptyStreets(run(game));  // a crash would cost him health too
    play(1);
    const std::vector<std::string> before = roles(0).wantedIDs;
    size_t victim = 0;
    while (userID(victim) != before[0]) ++victim;
    const size_t liar = victim == 3 ? 2 : 3;  // the first player is the master
    SceneObject* car = run(victim).carPlayer;
    const int health = car->get<healthManager>()->currentHealth, carID = car->get<platform::NetworkView>()->id;
    // Sends any call with any arguments in the name of the liar, past the checks that his own game
    // would make before it speaks.
    const auto lie = [&](const char* call, auto... words) { say(liar, call, words...); };
    const std::string &own = userID(liar), &wanted = before[0];
    for (const char* call : {"switchWanted", "switchWantedByArrest"}) lie(call, wanted, own);
    lie("updateRoles", std::vector{own});
    lie("removeWanted", wanted, placeOf(liar));
    lie("tryToPickupWantedItem", -7);
    lie("startForAll", 0.0);
    lie("updateScores", std::vector{own}, std::vector{99999}, true);
    lie("setScore", 99999);
    lie("setHealth", 0, carID);
    lie("setDisableInstap", carID);
    lie("setInCar", true, carID);
    lie("setCharHealth", 99999);
    for (int shot = 0; shot < 5; ++shot) lie("shootBullet");  // he sits in his car
    lie("setShootHeliByObj", carID, carID);
    lie("setShootHeliByPos", carID, placeOf(victim));
    play(0.5f);
    // Looked at after half a second already, while a bullet that had been believed would still be
    // in the air.
    for (size_t i : {0, 1, 2}) {
        EXPECT_TRUE(scene(i).all<bulletScript>().empty());
        EXPECT_LE(match(i).getCharacterWithUserID(own)->get<setupPerson>()->royaleHealth, 10);
    }
    play(2.5f);
    for (size_t i : {0, 1, 2}) {
        EXPECT_EQ(roles(i).wantedIDs, before);
        EXPECT_FALSE(scores(i).isFinal);
        // The scores grow by ordinary pay meanwhile, so the limit is only far below the 99999 that
        // were claimed.
        for (const matchScores::Row& row : scores(i).table) EXPECT_LT(row.score, 2000);
        ASSERT_TRUE(copyOf(victim, i));
        EXPECT_EQ(match(i).driverOf(*copyOf(victim, i)), wanted);
        EXPECT_FALSE(copyOf(victim, i)->get<healthManager>()->disableEntering);
    }
    EXPECT_TRUE(run(victim).isInVehicle());
    EXPECT_GT(car->get<healthManager>()->currentHealth, health / 2);
    EXPECT_FALSE(car->get<healthManager>()->destroyed);
    // This goes through his own game's method and not through a bare message. He claims the
    // victim's car while he still sits in his own, which may not count as an arrest.
    match(liar).inCar(true, carID);  // from his own car
    seconds(0.5f);
    EXPECT_EQ(roles(0).wantedIDs, before);
}

/// A changed game takes the car in which somebody drives, wrecks and sinks it. Its player never gets in.
TEST_F(HostileMatch, NobodyHarmsADriverWithoutThrowingHimOut) {
    startMatch(4);
    leaveAlone();
    const size_t victim = 0, liar = 1;
    SceneObject& car = *copyOf(victim, liar);
    // He takes the car over at the service without getting in. The half second lets that go
    // through, so what follows comes from the one to whom the car seems to belong.
    car.get<platform::NetworkView>()->take([] {});
    seconds(0.5f);
    say(liar, "setHealth", 0, car.get<platform::NetworkView>()->id);
    car.setPosition(car.position() - vec3(0, 30, 0));
    seconds(8);
    // No death may be counted after eight seconds, and the car must be the driver's own again,
    // since he couldn't steer one that another game controls.
    EXPECT_EQ(scores(victim).deathCount, 0);
    ASSERT_TRUE(run(victim).isInVehicle());
    EXPECT_TRUE(platform::isMine(*run(victim).carPlayer)) << "it obeys no pedals";
}

/// A wanted player drops his role and takes it back without a pause. The service bears only so many objects that the
/// master makes.
TEST_F(HostileMatch, ARoleThatIsDroppedOnAndOnHidesNeitherItNorTheMaster) {
    startMatch(4);
    leaveAlone();
    constexpr size_t master = 0, liar = 3;
    for (size_t i = 0; i < 4; ++i) roles(i).wantedIDs = {userID(liar)};
    // Two hundred rounds, a tenth of a second each. The role may not have come yet in a given
    // round, so it is picked up only where it is found.
    for (int tenth = 0; tenth < 200; ++tenth, seconds(0.1f)) {
        match(liar).dropWanted(userID(liar), placeOf(liar));
        const SceneObject* role = scene(liar).findTagged("wantedItem");
        if (role) match(liar).pickupWantedItem(role->get<wantedItem>()->itemID);
    }
    // Only now does the master need a new car of his own. If the many roles had used up what he
    // may make, the others wouldn't see it, and the last drop would leave no role on the street.
    run(master).respawnRoyale(false, nullptr);
    seconds(1);
    match(liar).dropWanted(userID(liar), placeOf(liar));
    seconds(1);
    for (size_t witness = 1; witness < 4; ++witness) {
        EXPECT_LT(glm::distance(copyOf(master, witness)->position(), placeOf(master)), 5) << witness;
        EXPECT_TRUE(match(witness).getWantedItemByID(roles(master).wantedIDs[0])) << witness;
    }
}

/// First he says that he lost it far away. Then he has removed his car and his body, so nobody can say where he was.
TEST_F(HostileMatch, NobodyThrowsARoleAway) {
    startMatch(4);
    leaveAlone();
    const size_t liar = wantedPlayer();
    const vec3 far = placeOf(liar) + vec3(0, 0, 1000);
    match(liar).dropWanted(userID(liar), far);
    ASSERT_TRUE(until([&] { return scene(liar).findTagged("wantedItem"); }, 1));
    // Measured from the holder and not from the place that he named: the role has to lie near him
    // although he said 1000 units away.
    EXPECT_LT(glm::distance(scene(liar).findTagged("wantedItem")->position(), placeOf(liar)), 10);
    ASSERT_TRUE(until([&] { return match(liar).isCurrentlyWanted(); }, 3)) << "he stands in it";
    for (SceneObject* part : {run(liar).carPlayer.get(), match(liar).myCharacter.get()}) rooms(liar).remove(*part);
    seconds(0.2f);
    // With neither car nor body there is nothing to measure the place against. The drop then has
    // to be refused, and he keeps the role.
    match(liar).dropWanted(userID(liar), far);
    seconds(0.5f);
    EXPECT_TRUE(roles(0).isWanted(userID(liar)));
}

/// A changed game says that its player stands beside whoever is wanted, shoots and arrests him.
TEST_F(HostileMatch, NobodyOnFootIsWhereHisLegsCantCarryHim) {
    startMatch(4);
    leaveAlone();
    // Chosen so that the three are always different: with player 1 as the victim, the witness is 2
    // and the liar 3.
    const size_t victim = wantedPlayer(), liar = victim == 3 ? 2 : 3, witness = victim == 1 ? 2 : 1;
    run(victim).respawnRoyale(false, nullptr);  // a new car may be anywhere
    // The victim is moved 400 units off, and the four seconds let the others accept it. Nobody
    // could cover that on foot in the time that the test takes.
    run(victim).carPlayer->setPosition(placeOf(victim) + vec3(0, 0, 400));
    seconds(4);
    run(liar).exitCar();
    seconds(1);
    // From here on his body reports a place three and a half units behind the victim, wherever
    // that one goes. The heading is sent in steps of half a degree, so 90 degrees become 180.
    match(liar).myCharacter->get<platform::NetworkView>()->writePose = [&](platform::MessageWriter& writer) {
        writer(packedPlace(placeOf(victim) - run(victim).carPlayer->forward() * 3.5f), packedSpeed(vec3(0)),
               static_cast<int>(std::lround(run(victim).carPlayer->angles().y / 0.5f)), std::string("run"), 0);
    };
    const int health = run(victim).carPlayer->get<healthManager>()->currentHealth;
    for (int shot = 0; shot < 20; ++shot, seconds(0.2f)) match(liar).shootBulletFrom();
    EXPECT_EQ(run(victim).carPlayer->get<healthManager>()->currentHealth, health);
    // It isn't enough that the shots miss. A third game must go on showing him where he really got
    // out, more than 200 units away.
    EXPECT_GT(glm::distance(copyOf(liar, witness)->position(), placeOf(victim)), 200);
    match(liar).inCar(true, run(victim).carPlayer->get<platform::NetworkView>()->id);
    seconds(2);
    for (const size_t game : {victim, witness}) EXPECT_TRUE(roles(game).isWanted(userID(victim)));
}

/// A changed game reports its car where another player stands, as fast as it likes.
TEST_F(HostileMatch, NobodyIsHitByACarThatCantBeThere) {
    startMatch(4);
    leaveAlone();
    const size_t victim = 0, liar = 1;
    auto& mouth = *run(liar).carPlayer->get<platform::NetworkView>();
    int told = 0;
    // Writes a car's report with made-up values: behind is the distance from the victim against
    // the z axis, negative for a place ahead of him. All ten pedals get the same number.
    const auto tell = [&](platform::MessageWriter& writer, float behind, float speed, int pedals = 0) {
        writer(static_cast<int>(std::fmod(rooms(liar).now() * 1000, 0x10000)),
               packedPlace(placeOf(victim) - vec3(0, 0, behind)), packedRotation(platform::noRotation),
               packedSpeed(vec3(0, 0, speed)), packedSpin(vec3(0)));
        for (int pedal = 0; pedal < 10; ++pedal) writer(pedals);
    };
    constexpr float fast = 80, way = fast / 20;  // units/s; units between two reports
    // Each entry is one way of lying about the car. Those that use told move it from report to
    // report; way, 80 / 20 = 4 units, makes places and speed fit together, so the car seems to
    // drive straight through the victim.
    const struct {
        const char* from;
        std::function<void(platform::MessageWriter&)> lie;
    } attacks[] = {
        {"inside", [&](auto& writer) { tell(writer, 0, fast); }},
        {"beside him", [&](auto& writer) { tell(writer, ++told % 2 ? 6 : 3, fast); }},
        {"afar", [&](auto& writer) { tell(writer, way * static_cast<float>(5 - ++told % 10), fast); }},
        {"behind him", [&](auto& writer) { tell(writer, 6, 0, 1'000'000); }},
        {"both sides",
         [&](auto& writer) {
             // Twenty reports make one round. In the first ten the car goes from 20 units behind
             // to 16 ahead at full speed, in the other ten from 20 ahead back to 16 behind, with
             // the speed turned round as well.
             const int step = ++told % 20;
             tell(writer, way * static_cast<float>(step < 10 ? 5 - step : step - 15), step < 10 ? fast : -fast);
         }},
    };
    for (const auto& [from, lie] : attacks) {
        mouth.writePose = lie;
        int damage = 0, health = 0;
        for (float time = 0; time < 10; time += frameTime, frames(1)) {
            // The car is looked up in each frame, as he may have got a new one since the last.
            const int now = run(victim).carPlayer->get<healthManager>()->currentHealth;
            // Adds up losses only. A health of 100, 70, 100, 90 gives 30 + 0 + 10 = 40, so repairs
            // and new cars don't hide anything. In the first frame the old value is 0, which
            // counts as a gain and adds nothing.
            damage += std::max(std::exchange(health, now) - now, 0);
        }
        EXPECT_LT(damage, 2 * run(victim).carPlayer->get<healthManager>()->maxHealth) << "from " << from;
    }
}

/// He leads them into the match, and talks on.
TEST_F(HostileMatch, BeginsWithoutAMasterWhoNeverStartsIt) {
    constexpr int viewOfMatch = 1;
    // A bare connection that speaks the messages itself, with no game behind it. It joins before
    // the four lobbies open, which makes it the master of the room that they come into.
    Visitor master{host};
    master.greet({.gameVersion = "1", .userID = "20000000"});
    master.say(platform::wire::JoinAny{.party = {}, .newRoom = "7"});
    ASSERT_TRUE(master.hear<platform::wire::Joined>());
    const auto call = [&](const char* operation, platform::Values arguments) {
        master.say(platform::wire::Call{.view = viewOfMatch, .operation = operation, .arguments = arguments});
    };
    openLobbies(4);
    for (size_t i = 0; i < 4; ++i) lobby(i).joinRandom();
    // Waits until the room is closed to others. Only then does the master pick who is wanted and
    // give the order to load, in the order that the games expect.
    ASSERT_TRUE(until([&] { return all([&](size_t i) { return !rooms(i).rules().isOpen; }); }, 40));
    call("pickWantedLocal", {std::vector<int>{2}});
    seconds(1);
    call("disableUI", {});
    master.say(platform::wire::LoadScene{"gameSceneRoyale"});
    ASSERT_TRUE(until([&] { return all([&](size_t i) { return scene(i).isMatch; }); }, 5));
    // He says each second that he is ready but never gives the start. The loop ends as soon as
    // game 0 plays, and 30 seconds are the most that the players may be kept waiting.
    for (int second = 0; second < 30 && !match(0).isPlaying; ++second, seconds(1)) call("isReady", {});
    EXPECT_TRUE(all([&](size_t i) { return match(i).isPlaying; })) << "they wait for good";
}

/// The first player is the master; whoever is wanted gives away his role.
TEST_F(HostileMatch, GoesOnWhateverAPlayerOrTheMasterDoes) {
    secondsToNextLevel = 8;
    startMatch(4);
    leaveAlone();
    constexpr size_t master = 0, player = 3, witness = 1;
    const size_t wanted = wantedPlayer();
    // Empty as soon as the witness's game manager is destroyed. If an order to load were obeyed
    // again, the scene would be built anew and this would show it.
    const Ref<gameManager> played = run(witness);
    const auto highest = [&] {
        int score = 0;
        for (const matchScores::Row& row : scores(witness).table) score = std::max(score, row.score);
        return score;
    };
    const auto count = [&](const char* tag) { return static_cast<int>(scene(witness).allTagged(tag).size()); };
    // Counted before anything is made, since the cases below compare with these numbers.
    const int cars = count("mainCar"), people = count("mainCharacter");
    const std::vector<std::string> all{userID(0), userID(1), userID(2), userID(3)};
    // Takes the object over, waits until the service has agreed, and removes it as its owner.
    // Without the wait it would merely be removing something that isn't his.
    const auto carryOff = [&](SceneObject* object) {
        object->get<platform::NetworkView>()->take([] {});
        seconds(0.5f);
        rooms(player).remove(*object);
        seconds(1);
    };
    constexpr int million = 1'000'000;
    size_t shots = 0;
    // Each case names a deed, does it, and says how to tell that it did no harm. They all run in
    // the same match and one after another, so what an earlier one leaves behind stays for the
    // later ones.
    struct {
        const char* deed;
        std::function<void()> happens;
        std::function<bool()> isHarmless;
    } const cases[] = {
        {"100 shots at once",
         [&] {
             run(player).exitCar();
             seconds(0.5f);
             for (int i = 0; i < 100; ++i) say(player, "shootBullet");
             frames(10);
             // The shots are counted here and not in the check, because a second later the bullets
             // may be gone.
             shots = scene(witness).all<bulletScript>().size();
         },
         [&] { return shots <= 8; }},
        {"more cars and bodies",
         [&] {
             for (int i = 0; i < 16; ++i)
                 rooms(player).make(i % 2 ? "royale/Royale_Main" : "royale/CHARACTER_Royale", placeOf(player));
         },
         [&] { return count("mainCar") <= cars + 4 && count("mainCharacter") == people; }},
        {"a million points", [&] { say(player, "setScore", million); }, [&] { return highest() < 2000; }},
        {"the end after some seconds", [&] { say(master, "updateScores", all, std::vector(4, million), true); },
         [&] { return !scores(witness).isFinal && highest() < 2000; }},
        {"30 orders to load",
         [&] {
             for (int i = 0; i < 30; ++i) rooms(master).loadScene("gameSceneRoyale");
         },
         [&] { return static_cast<bool>(played); }},
        {"a role that is dropped out of reach", [&] { match(wanted).dropWanted(userID(wanted), vec3(1e38f)); },
         [&] {
             // It is fine if no role is there, for the drop may have been refused or the role
             // taken up again. If there is one, it must lie within 30 units of its holder.
             const SceneObject* role = scene(witness).findTagged("wantedItem");
             return !role || glm::distance(role->position(), copyOf(wanted, witness)->position()) < 30;
         }},
        {"roles that go round",
         [&] {
             // The two names change places in each round: first player 1 to 2, then 2 to 1, two
             // hundred times. If each were paid as an arrest, the scores would run far past the
             // limit.
             for (int i = 0; i < 200; ++i) say(master, "switchWantedByArrest", all[i % 2 + 1], all[2 - i % 2]);
         },
         [&] { return highest() < 6000 && scores(witness).wantedPickups < 3; }},
        {"a body that is carried off", [&] { carryOff(match(player).getCharacterWithUserID(userID(witness))); },
         [&] { return run(witness).playerCharacter && match(master).getCharacterWithUserID(userID(witness)); }},
        {"a car that goes with its driver", [&] { carryOff(copyOf(witness, player)); },
         [&] { return run(witness).controlled() && copyOf(witness, master); }},
    };
    for (const auto& [deed, happens, isHarmless] : cases) {
        happens();
        seconds(1);
        EXPECT_TRUE(isHarmless()) << deed;
    }
    // If the service had cut this player off halfway, the later deeds would have reached nobody
    // and passed for that reason alone.
    EXPECT_TRUE(rooms(player).isInRoom()) << "the service stopped him already";
    Ears& ears = Ears::in(scene(witness));
    // The map is opened shortly before the end, to see that the end closes it together with the
    // panel of the match.
    scene(witness).find<gameGUI>("mainGui")->togglePause();  // he looks at the map as it ends
    seconds(2);
    const auto shows = [&](const char* part) {
        return scene(witness).findTagged("mainGui")->findNamed(part)->isActive();
    };
    EXPECT_TRUE(shows("mapPanel") && shows("mpPanel"));
    SceneObject& interface = *scene(witness).findTagged("mainGui");
    const auto read = [&](const char* part) {
        return interface.findNamed(part)->getInChildren<platform::Text>(true)->text;
    };
    std::set<std::string> countedDown;  // what he reads while it ticks
    ASSERT_TRUE(until(
        [&] {
            // Each tick of the last seconds adds the number that is on the screen at that moment.
            // The ears are emptied after each look, so one sound isn't taken for several.
            if (ears.heard("secondSound")) countedDown.insert(read("mpTimerText"));
            ears.forget();
            return run(witness).mpFinished;
        },
        45));
    for (const char* second : {"10", "5", "1"}) EXPECT_TRUE(countedDown.contains(second)) << second;
    EXPECT_LE(countedDown.size(), 10u);
    frames(3);
    EXPECT_TRUE(ears.heard("secondSound")) << "the last one";
    EXPECT_FALSE(shows("mapPanel") || shows("mpPanel"));
    EXPECT_EQ(police(witness).currentLevel, 10) << "the police grew stronger too soon or too late";
    EXPECT_TRUE(until([&] { return run(witness).isGameOver; }, 0.5f)) << "he drives on";
    // The claim comes after time is up, with the largest number that fits. Adding anything to it
    // would overflow, and the podium and the payment below would show if it had been believed.
    say(master, "updateScores", all, std::vector(4, std::numeric_limits<int>::max()), true);
    EXPECT_TRUE(until([&] { return ears.heard("gameOverClip"); }, 5));
    EXPECT_EQ(read("gameOverText"), "time is up");
    EXPECT_TRUE(interface.findNamed("gameOverText")->isActive());
    EXPECT_LT(games[witness]->clock.scale(), 0.5f) << "the last moment passes slowly";
    ASSERT_TRUE(until([&] { return widget(witness, "winnersCrown")->isActive(); }, 20));
    EXPECT_EQ(games[witness]->clock.scale(), 1);
    EXPECT_FALSE(interface.findNamed("matchScreen")->isActive());
    EXPECT_TRUE(ears.heard("podiumFanfare") && ears.heard("podiumUp"));
    std::string onPodium, inTable;
    for (const char* place : {"first", "second", "third"}) {
        const std::string sign = place;
        onPodium += text(witness, sign + "Name") + " ";
        // The first letter gives the row: "f" is at 0 in "fst", "s" at 1 and "t" at 2.
        const std::string& userID =
            scores(witness).table[static_cast<size_t>(std::string_view("fst").find(place[0]))].userID;
        const playerValue& player = *lobby(witness).playerWith(userID);
        inTable += player.name + " ";
        const auto isSprite = [&](const std::string& part, const std::string& sprite) {
            return widget(witness, part)->get<platform::SpriteImage>()->sprite ==
                   games[witness]->interface.sprites.find(sprite);
        };
        EXPECT_TRUE(isSprite(sign + "RankIcon", "rank." + std::to_string(player.mpRank))) << place;
        // The local userID hides the fixture's method of the same name, hence this->.
        EXPECT_TRUE(isSprite(sign + "Card", userID == this->userID(witness) ? "card.mine" : "card")) << place;
    }
    EXPECT_EQ(onPodium, inTable);
    ASSERT_TRUE(until([&] { return widget(witness, "rubyPanel")->isActive(); }, 40));
    const auto& table = scores(witness).table;
    // Rows are counted from 0 and places from 1. The text must begin with that number, which is
    // what find returning 0 means.
    const auto place = std::ranges::find(table, userID(witness), &matchScores::Row::userID) - table.begin() + 1;
    EXPECT_EQ(text(witness, "positionObj").find(std::to_string(place)), 0u) << text(witness, "positionObj");
    // The panel goes when the scene changes, so the values are read again and again and the last
    // ones are kept. By then the counting must be done, and the total equal to the sum of its four
    // lines.
    int total = 0, sum = 0;      // the last that he has read
    std::set<float> sparkledAt;  // beside which lines
    ASSERT_TRUE(until(
        [&] {
            const auto points = [&](const char* line) { return std::atoi(text(witness, line).c_str()); };
            if (widget(witness, "rubyPanel")->isActive()) {
                // The sparkle moves down from line to line, so its different heights tell how many
                // lines it has visited. At least four are expected, one for each part of the sum.
                sparkledAt.insert(widget(witness, "counterParticles")->position().y);
                total = points("totalText");
                sum =
                    points("scoreText") + points("positionText") + points("survivalText") + points("wantedPickupText");
            }
            return scene(witness).activeName() == "transitionScene";
        },
        40));
    EXPECT_GT(total, 0);
    EXPECT_EQ(total, sum);
    EXPECT_GE(sparkledAt.size(), 4u) << "each line has its moment";
    // The test of the lost connection expects at least one for each 2000 points; by that measure
    // the million claimed above would have brought 500.
    EXPECT_LT(games[witness]->store.getInt("freeRubyAmount"), 20);
}
