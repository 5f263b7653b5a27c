/*
 * Drives the pause map from key presses, taps and direct calls, and checks what the player would
 * see and hear. A typical test starts a run, presses escape, waits in arrive() until the view has
 * stopped moving, looks at the map, then presses escape again and waits for the flight back. The
 * wait matters because a press during the flight is ignored or means something else. The world is
 * drawn as two copies side by side, so positions along x often have a twin one map width further
 * on. Far out, the flat map gives way to a globe.
 */
#include <cmath>
#include <glm/geometric.hpp>
#include <tuple>

#include "gameFixture.h"
#include "platform/audio/audioSource.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/camera.h"
#include "platform/render/meshRenderer.h"
#include "platform/widgets/canvasGroup.h"
#include "run/gameManager.h"
#include "ui/gameGUI.h"
#include "ui/map/mapCameraFollow.h"
#include "ui/map/mapObjectManager.h"
#include "ui/map/mapView.h"
#include "ui/pijlScript.h"
#include "world/Grid.h"

using platform::Key;
using platform::vec2;
using platform::vec3;

/// The pause, which shows the map of the world.
class WorldMapTest : public GameTest {
protected:
    // The tap on the middle of the main screen is what starts the run. A failing ASSERT_TRUE
    // leaves only this helper, and the calling test goes on from there.
    void startRun() {
        loadMainScreen();
        tap(0.5f, 0.5f);
        seconds(2);
        ASSERT_TRUE(run().isGameStarted);
    }
    // These accessors keep nothing between calls, so a test can go on using them after a restart
    // without holding a reference of its own.
    game::gameManager& run() { return find<game::gameManager>("gameManager"); }
    game::gameGUI& gui() { return find<game::gameGUI>("mainGui"); }
    const game::Grid& map() { return find<game::Grid>("gridManager"); }
    game::mapObjectManager& marks() { return find<game::mapObjectManager>("worldMap"); }
    game::mapView& view() { return *marks().get<game::mapView>(); }
    /// Through the way up or down, or the count-down.
    void arrive() {
        ASSERT_TRUE(until([&] { return !gui().animating; }, 15));
    }
};

TEST_F(WorldMapTest, MarksTheMissionsOfTheWorldOnBothCopies) {
    // Stored before startRun() loads the main screen, so the value is in place when the marks are
    // made. With it, mission 2 inside the city is expected to show its own picture instead of the
    // unknown one.
    store().set("mainQuestClaimed8", 1);
    startRun();
    const game::Grid& world = map();
    // Entry 0 is the pointer that the player sets, and the missions follow from entry 1. With 3
    // question marks the list holds 4 entries, and question mark 0 belongs to entry 1.
    ASSERT_EQ(marks().stickObjMaxi.size(), world.questionMarks.size() + 1);
    const auto picture = [](platform::SceneObject& mark) {
        return mark.child(0)->get<platform::MeshRenderer>()->look().texture;
    };
    const auto unknown = engine.interface.sprites.find("icon.mission.unknown")->texture;
    for (size_t k = 0; k < world.questionMarks.size(); ++k) {
        const auto& mission = world.questionMarks[k];
        platform::SceneObject &mark = *marks().stickObjMaxi[k + 1], &twin = *marks().stickObjMaxi2[k + 1];
        // A cell is 8 units wide, so cell 100 has its mark at x = 800. The twin stands exactly one
        // map width further along x.
        EXPECT_EQ(mark.position().x, mission.cell.i * 8);
        EXPECT_EQ(twin.position().x - mark.position().x, world.mapSizeX());
        const bool isKnown = !mission.notInCity && mission.missionID == 2;
        EXPECT_EQ(picture(mark), isKnown ? marks().armyBaseSprite : unknown);
        EXPECT_EQ(picture(twin), picture(mark));
    }
}

TEST_F(WorldMapTest, ARunShowsTheStreetsAroundThePlayer) {
    engine.device.setScreenSize(1920, 1080);
    loadMainScreen();
    EXPECT_FALSE(isShown("map"));
    tap(0.5f, 0.5f);
    ASSERT_TRUE(until([&] { return isShown("map"); }));
    auto* eye = scene().all<game::mapCameraFollow>().front()->get<platform::Camera>();
    // Marks the last picture as taken, then gives the camera six frames to ask for a new one.
    // Without the first step, a request left over from earlier would pass for a camera at work.
    const auto films = [&] {
        eye->pictureTaken();
        frames(6);
        return eye->takesPicture();
    };
    // The small map's camera hangs 50 units straight above whatever the player controls, be it a
    // vehicle or the character.
    const auto isOverPlayer = [&] {
        return glm::distance(eye->object().position(), run().controlled()->position() + vec3(0, 50, 0)) < 1;
    };
    EXPECT_TRUE(isOverPlayer() && films());
    // A jump across the world must be followed within two frames, so the camera may not glide
    // after the player.
    run().controlled()->setPosition({8000, 1, 8000});
    frames(2);
    EXPECT_TRUE(isOverPlayer());

    const auto opacity = [&] { return widget("map").get<platform::CanvasGroup>()->alpha; };
    press(Key::escape);
    // After 57 frames the view is about half-way up, so the small map should be about half faded.
    // The next test relies on the same number for the volume.
    frames(57);
    EXPECT_NEAR(opacity(), 0.5f, 0.1f) << "it gives way to the large one";
    arrive();
    EXPECT_EQ(opacity(), 0);
    EXPECT_FALSE(films());
    press(Key::escape);
    // Measured at the press, before a frame is asked for here. The camera has to set out from near
    // the player, not from the other copy of the world; the limit of 3000 includes its height
    // above the ground.
    EXPECT_LT(glm::distance(view().copyCamera->object().position(), run().controlled()->position()), 3000)
        << "it flies around the world";
    arrive();
    EXPECT_EQ(opacity(), 1);
    EXPECT_TRUE(films());
    run().gameOver(game::RunEnd::done);
    EXPECT_FALSE(isShown("map"));
}

TEST_F(WorldMapTest, GivesTheRunBackAtAnyMomentAHundredTimes) {
    engine.device.setScreenSize(1920, 1080);
    startRun();
    const auto& camera = find<platform::Camera>("MainCamera");
    // Gathers what the pause changes into one tuple, so that a single comparison shows whether the
    // run got everything back. The last entry tells whether the interface covers a point of the
    // screen that should be free during play.
    const auto state = [&] {
        return std::tuple(engine.clock.scale(), camera.layers, camera.onRequest, isShown("clearPauseBtn"),
                          isShown("score"), engine.interface.isOver({640, 200}));
    };
    const auto before = state();
    for (int i = 0; i < 100; ++i) {
        // Read afresh in each round, as the volume isn't part of state(). It has to come back
        // exactly, not just nearly.
        const float volume = engine.audio.volume.value();
        press(Key::escape);
        frames(57);
        ASSERT_NEAR(engine.audio.volume.value(), volume / 2, 0.02f) << "half-way up";
        press(Key::escape);  // while the view flies, nothing changes
        ASSERT_TRUE(gui().pause && !isShown("pauseReturn"));
        arrive();
        ASSERT_EQ(engine.clock.scale(), 0);
        ASSERT_EQ(engine.audio.volume.value(), 0);
        // Even rounds close the map with enter, odd ones with escape. The escape on the next line
        // then falls into the flight back and must not open the pause again.
        press(i % 2 ? Key::escape : Key::enter);
        press(Key::escape);
        ASSERT_FALSE(gui().pause);
        arrive();
        ASSERT_EQ(state(), before) << i;
        ASSERT_EQ(engine.audio.volume.value(), volume);
        ASSERT_EQ(gui().gamePhase, game::Phase::playing);
        // Lets 0 to 6 frames pass, so the next pause comes at a different moment of play. After
        // rounds 0, 7, 14 and so on, it follows without any frame between.
        frames(i % 7);
    }
    EXPECT_FALSE(run().isGameOver);
}

TEST_F(WorldMapTest, NobodyWaitsForTheViewOnASlowMachine) {
    engine.device.setScreenSize(1920, 1080);
    startRun();
    // Counts the long frames of 0.1 seconds until the condition holds. The cap of 100 makes a view
    // that never arrives fail the comparison instead of hanging the test.
    const auto picturesUntil = [&](auto isThere) {
        int pictures = 0;
        for (; !isThere() && pictures < 100; ++pictures) engine.frame(0.1f);
        return pictures;
    };
    press(Key::escape);
    // 25 pictures of 0.1 seconds are 2.5 seconds for the way up. The way back may take 40, as it
    // includes the count-down.
    EXPECT_LT(picturesUntil([&] { return !gui().animating; }), 25);
    press(Key::escape);
    EXPECT_LT(picturesUntil([&] { return !gui().animating; }), 40);
    EXPECT_FALSE(gui().pause);
    EXPECT_EQ(engine.clock.scale(), 1);
}

TEST_F(WorldMapTest, OpensOnFootAndAfterARestart) {
    startRun();
    const auto openAndClose = [&] {
        press(Key::escape);
        arrive();
        EXPECT_EQ(engine.clock.scale(), 0);
        press(Key::escape);
        arrive();
        EXPECT_EQ(engine.clock.scale(), 1);
    };
    // The vehicle is brought to a stand before the player leaves it. Control passes to the
    // character only after some frames, hence the wait before the map is opened on foot.
    run().controlled()->get<platform::RigidBody>()->setVelocity(vec3(0));
    gui().exitVehicle();
    ASSERT_TRUE(until([&] { return run().controlled() == run().playerCharacter; }));
    openAndClose();
    const vec3 before = run().controlled()->position();
    // The position is taken after the map has closed, so this shows that keys reach the character
    // again and that his body moves.
    hold(Key::upArrow);
    seconds(1);
    release(Key::upArrow);
    EXPECT_GT(glm::distance(run().controlled()->position(), before), 1) << "he doesn't walk any more";

    press(Key::escape);
    arrive();
    // Ends the run from within the open map. The restart must leave nothing of that pause behind,
    // or the next openAndClose() would find the clock in the wrong state.
    gui().gameOverViaGameManager();
    ASSERT_TRUE(until([&] { return isShown("restartBtn"); }));
    gui().restartLevel();
    ASSERT_TRUE(until([&] { return gui().gamePhase == game::Phase::waiting; }));
    seconds(1.5f);
    press(Key::enter);
    ASSERT_TRUE(until([&] { return run().isGameStarted; }));
    openAndClose();
    // The sound may take a while to return, so this waits for it instead of reading it once.
    EXPECT_TRUE(until([&] { return engine.audio.volume.value() > 0.1f; }));
}

TEST_F(WorldMapTest, ShowsMapOnAllSidesAtTheWorldsCorner) {
    engine.device.setScreenSize(1920, 1080);
    startRun();
    run().controlled()->setPosition({100, 1, 100});
    seconds(1);
    // Taken before the pause, since the flight back has to end near this place.
    const vec3 street = find<platform::Camera>("MainCamera").object().position();
    press(Key::escape);
    arrive();
    // The size is half the height of what the view shows, so this is half its width on a 16:9
    // screen: a size of 900 reaches 1600 to either side.
    const float across = view().size() * 16 / 9;
    EXPECT_GE(view().place().x - across, -1);
    // Both copies lie side by side, so the picture may extend to two map widths. The 1 leaves room
    // for rounding.
    EXPECT_LE(view().place().x + across, 2 * map().mapSizeX() + 1);
    EXPECT_GE(view().place().z - view().size(), -1);
    hold(Key::downArrow);
    seconds(3);
    release(Key::downArrow);
    // Opening the map never uncovers anything below the world, but moving it by hand may, by
    // edgeSize() at most.
    EXPECT_GE(view().place().z - view().size(), -1 - map().edgeSize()) << "there it ends";
    press(Key::escape);
    // Only lets the flight back run until the view is small. The result isn't checked, as the
    // distance on the next line would fail anyway if the view were still far away.
    until([&] { return view().copyCamera->size < 300; });
    EXPECT_LT(glm::distance(view().copyCamera->object().position(), street), 300);
    arrive();
}

TEST_F(WorldMapTest, ShowsWhereThePlayerIsHeading) {
    startRun();
    // Opens the map, reads the direction of the player's mark on the first copy and closes the map
    // again. Each call starts and ends in the running game, so calls can follow one another.
    const auto heading = [&] {
        frames(2);
        press(Key::escape);
        arrive();
        const vec3 ahead = marks().navObj[0]->forward();
        press(Key::escape);
        arrive();
        return ahead;
    };
    // A dot product above 0.9 means that the two directions differ by less than about 26 degrees.
    EXPECT_GT(glm::dot(heading(), run().controlled()->forward()), 0.9f);

    press(Key::escape);
    arrive();
    int turns = 0;  // between growing and shrinking
    float size = 0, step = 0;
    for (int i = 0; i < 240; ++i, frames(1)) {
        const float now = marks().navObj[0]->localScale().x;
        // Two steps of opposite sign have a negative product. Sizes 1.0, 1.1, 1.2, 1.1 give the
        // steps 0.1, 0.1, -0.1, and the last pair counts as one turn. The first pass counts
        // nothing, since step is still 0.
        if ((now - size) * step < 0) ++turns;
        step = now - size;
        size = now;
    }
    EXPECT_GE(turns, 2) << "the mark breathes";
    press(Key::escape);
    arrive();
    run().controlled()->get<platform::RigidBody>()->setVelocity(vec3(0));
    gui().exitVehicle();
    ASSERT_TRUE(until([&] { return run().controlled() == run().playerCharacter; }));
    platform::SceneObject& boat = *scene().spawn(engine.resources.load("boats/0"), run().controlled()->position());
    run().enterCar(boat);
    EXPECT_GT(glm::dot(heading(), -boat.forward()), 0.9f) << "boats face their stern";
}

TEST_F(WorldMapTest, FitsWindowsOfAnyShape) {
    engine.device.setScreenSize(2600, 600);
    startRun();
    press(Key::escape);
    arrive();
    EXPECT_FALSE(view().showsGlobe());
    // The element type comes from the first entry alone, so that one has to spell out std::pair.
    // The shapes go from narrow to wide, and each wider window would show more at the sides if the
    // size stayed as it was.
    for (const auto& [width, height] : {std::pair(900, 1600), {1920, 1080}, {2600, 600}}) {
        engine.device.setScreenSize(width, height);
        frames(3);
        EXPECT_FALSE(view().showsGlobe()) << width;
        // Half the width shown, from the real shape of the window: at 900 by 1600, a size of 800
        // reaches 450 to either side.
        const float across = view().size() * static_cast<float>(width) / static_cast<float>(height);
        EXPECT_GE(view().place().x - across, -1) << width;
        EXPECT_LE(view().place().x + across, 2 * map().mapSizeX() + 1) << width;
        // Zooms out until close to the size at which the globe takes over. The next, wider window
        // then starts from the case in which the view has the least room.
        hold(Key::f);
        ASSERT_TRUE(until([&] { return view().size() > 0.95f * static_cast<float>(view().switchSize); }));
        release(Key::f);
        frames(1);
    }
}

TEST_F(WorldMapTest, KeepsASlowedMomentSlow) {
    startRun();
    // Something else than the pause has slowed the clock. Closing the map has to return to that
    // 0.1, not to full speed.
    engine.clock.setScale("prompt", 0.1f);
    press(Key::escape);
    arrive();
    press(Key::escape);
    arrive();
    EXPECT_NEAR(engine.clock.scale(), 0.1f, 1e-4f);
}

TEST_F(WorldMapTest, OpensOnTheMainScreenToo) {
    loadMainScreen();
    // Muted before the pause and unmuted after it, so the volume that the pause brings back is
    // tested against a change of the mute in between.
    gui().toggleMute();
    click("clearPauseBtn");
    arrive();
    // The same tap starts the run at the end of this test; over the open map it must not.
    tap(0.5f, 0.5f);
    EXPECT_FALSE(run().isGameStarted);
    EXPECT_FALSE(isShown("stopGameBtn") || isShown("score") || isShown("settingsBtn"));
    EXPECT_FALSE(isShown("itemObjectsGUI")) << "empty slots would cover the world";
    press(Key::escape);
    ASSERT_TRUE(until([&] { return isShown("pauseCounter"); }));
    EXPECT_FALSE(isShown("settingsBtn")) << "it would cover the number";
    arrive();
    EXPECT_TRUE(isShown("score") && isShown("settingsBtn") && isShown("itemObjectsGUI"));
    gui().toggleMute();
    EXPECT_GT(engine.audio.volume.value(), 0) << "the pause keeps nothing silent";
    // The escape above was meant for the map and must not count as a wish to leave the game.
    EXPECT_FALSE(engine.device.quitRequested());
    tap(0.5f, 0.5f);
    EXPECT_TRUE(run().isGameStarted);
}

TEST_F(WorldMapTest, LeadsKeysBackToTheOneThatOpenedIt) {
    loadMainScreen();
    // An arrow key comes first, so the buttons are being used by keys before the map opens.
    press(Key::leftArrow);
    // The first round opens the map and the second closes it.
    for (int i = 0; i < 2; ++i) {
        gui().togglePause();
        arrive();
    }
    EXPECT_TRUE(isSelected("clearPauseBtn"));
    press(Key::downArrow);
    frames(2);
    EXPECT_FALSE(isSelected("clearPauseBtn")) << "it leads on";
}

TEST_F(WorldMapTest, GivingUpEndsTheRunInOneStep) {
    engine.device.setScreenSize(1920, 1080);
    startRun();
    press(Key::escape);
    press(Key::e);  // while the view still rises
    arrive();
    ASSERT_TRUE(isShown("exitPanel"));
    // One escape takes back both the question and the pause. The next pause must then open without
    // the question.
    press(Key::escape);  // no, after all
    EXPECT_FALSE(isShown("exitPanel") || gui().pause);
    arrive();
    press(Key::escape);
    arrive();
    EXPECT_FALSE(isShown("exitPanel"));
    click("stopGameBtn");
    // No frame runs between this call and the checks on the clock, the camera and the pause, so
    // all of it has to be undone within the call.
    gui().gameOverViaGameManager();
    EXPECT_TRUE(run().isGameOver);
    EXPECT_FALSE(gui().pause || gui().animating || find<platform::Camera>("MainCamera").onRequest);
    EXPECT_GT(engine.clock.scale(), 0);
    EXPECT_TRUE(until([&] { return isShown("restartBtn"); }));
}

TEST_F(WorldMapTest, TapsSetAPointerThatTheArrowFollows) {
    startRun();
    press(Key::escape);
    arrive();
    const auto pointer = [&]() -> platform::SceneObject& { return *marks().stickObjMaxi.front(); };
    const vec2 place(0.7f, 0.6f);
    // A touch held for half a second doesn't count as a tap, so it must leave no pointer.
    engine.input.touch(0, platform::TouchPhase::began, {600, 300});
    seconds(0.5f);
    engine.input.touch(0, platform::TouchPhase::ended, {600, 300});
    frames(2);
    EXPECT_FALSE(marks().hasPointer()) << "only held";
    tap(place.x, place.y);
    ASSERT_TRUE(pointer().isActive() && marks().realPointer->isActive());
    const auto& camera = *view().mapCamera;
    const float copy = static_cast<float>(map().mapSizeX());
    // The tap at 0.7 lies 0.2 right of the middle, which is 0.4 of half the width; 0.6 upwards
    // gives 0.2 of half the height in the same way. The remainder by the map width makes both
    // copies count as the same place.
    EXPECT_NEAR(std::fmod(pointer().position().x, copy),
                std::fmod(camera.object().position().x + 0.4f * camera.size * 16 / 9, copy), 20);
    EXPECT_NEAR(pointer().position().z, camera.object().position().z + 0.2f * camera.size, 20);
    EXPECT_EQ(find<game::pijlScript>("targetArrow").navigatePointer, &pointer());
    // Checks the line from the player's mark to the pointer on both copies. It is stretched along
    // z to the distance on the ground and lies at the middle: from (0, 0) to (30, 40) it is 50
    // long and centred on (15, 20). The frame at the start lets it catch up with the last tap.
    const auto expectLine = [&](const platform::vec4& colour) {
        frames(1);
        for (size_t side = 0; side < 2; ++side) {
            const auto& line = *marks().lijnObj[side];
            const vec3 from = marks().navObj[side]->position();
            const vec3 to = (side ? marks().stickObjMaxi2 : marks().stickObjMaxi).front()->position();
            EXPECT_TRUE(line.object().isActive());
            EXPECT_EQ(line.look().colour, colour);
            EXPECT_NEAR(line.object().localScale().z, glm::distance(vec2(from.x, from.z), vec2(to.x, to.z)), 1);
            EXPECT_NEAR(line.object().position().x, (from.x + to.x) / 2, 1);
            EXPECT_NEAR(line.object().position().z, (from.z + to.z) / 2, 1);
        }
    };
    expectLine(marks().redColor);
    // A second tap on the pointer takes it away again.
    tap(place.x, place.y);
    EXPECT_FALSE(pointer().isActive() || marks().realPointer->isActive());

    // Looks straight down at the seam between the copies. With a size of 2000 the taps at 0.51 and
    // 0.49 fall about 71 units to either side of it. Within one copy those places are almost a
    // whole map apart, yet the second tap has to find the pointer.
    view().fly({copy, 1600, 8000}, 90, 0, 2000);
    tap(0.51f, 0.5f);
    ASSERT_TRUE(pointer().isActive());
    tap(0.49f, 0.5f);
    EXPECT_FALSE(pointer().isActive()) << "over the edge of the world";

    platform::SceneObject& mission = *marks().stickObjMaxi[1];
    view().fly(mission.position() + vec3(0, 1600, 0), 90, 0, 2000);
    // The tap misses the mission by 0.02 of the screen height, about 80 units, and still has to
    // pick it. The pointer then stands in for the mission's mark, which is hidden.
    tap(0.5f, 0.52f);
    EXPECT_TRUE(marks().isTowardMission);
    EXPECT_FALSE(mission.isActive());
    expectLine(marks().purpleColor);
    press(Key::escape);
    arrive();
    // The map is closed first so that the run goes on. Coming within 20 units of the goal removes
    // the pointer and brings the mission's mark back.
    run().controlled()->setPosition(mission.position() + vec3(20, 0, 0));
    frames(2);
    EXPECT_FALSE(pointer().isActive());
    EXPECT_TRUE(mission.isActive());

    press(Key::escape);
    arrive();
    view().fly(mission.position() + vec3(0, 1600, 0), 90, 0, 2000);
    tap(0.5f, 0.5f);
    frames(2);
    EXPECT_FALSE(pointer().isActive()) << "he is there already";

    view().fly({copy, 1600, 8000}, 90, 0, 2000);
    tap(0.5f, 0.5f);
    ASSERT_TRUE(pointer().isActive());
    expectLine(marks().redColor);  // no mission is there
}

TEST_F(WorldMapTest, FollowsEveryKindOfHand) {
    startRun();
    press(Key::escape);
    arrive();
    const auto place = [&] { return view().place(); };
    vec3 before = place();
    engine.input.touch(0, platform::TouchPhase::began, {600, 300});
    for (int i = 1; i <= 20; ++i) {
        frames(1);
        engine.input.touch(0, platform::TouchPhase::moved, {600 + 10 * i, 300});
    }
    seconds(0.5f);
    engine.input.touch(0, platform::TouchPhase::ended, {800, 300});
    seconds(1);
    // The finger moves 20 times 10 pixels, 200 in all, and the view should go about 60 further.
    // Dragging to the right moves the view to the left, hence the order of the difference.
    EXPECT_NEAR(before.x - place().x, 260 * view().unitsPerPixel(), 60) << "a drag, which runs on with its last step";
    EXPECT_FALSE(marks().hasPointer());

    float size = view().size();
    engine.input.mouseMoved({640, 360});
    engine.input.mouseWheel(-3);
    seconds(0.5f);
    EXPECT_GT(view().size(), size * 1.2f) << "the wheel";
    size = view().size();
    // The fingers start 200 pixels apart and end 400 apart, which has to zoom in.
    for (int i = 0; i <= 10; ++i) {
        for (int finger : {0, 1})
            engine.input.touch(finger, i ? platform::TouchPhase::moved : platform::TouchPhase::began,
                               {640 + (finger ? 1 : -1) * (100 + 10 * i), 360});
        frames(1);
    }
    EXPECT_LT(view().size(), size * 0.9f) << "two fingers";
    for (int finger : {0, 1}) engine.input.touch(finger, platform::TouchPhase::ended, {640, 360});
    frames(2);
    before = place();
    size = view().size();
    // The fingers land 40 pixels apart, far from where the last pinch ended. If the old distance
    // or middle were kept, the view would jump, so both values must stay exactly equal.
    for (int finger : {0, 1}) engine.input.touch(finger, platform::TouchPhase::began, {300 + 40 * finger, 500});
    frames(1);
    EXPECT_EQ(std::pair(place(), view().size()), std::pair(before, size)) << "they come down somewhere else";
    for (int finger : {0, 1}) engine.input.touch(finger, platform::TouchPhase::ended, {300 + 40 * finger, 500});
    frames(2);

    before = place();
    size = view().size();
    // Moving and zooming by keys have to work at the same time.
    hold(Key::rightArrow);
    hold(Key::r);
    seconds(0.5f);
    release(Key::rightArrow);
    release(Key::r);
    EXPECT_GT(place().x, before.x + 200) << "keys";
    EXPECT_LT(view().size(), size);
    EXPECT_TRUE(isShown("mapCross"));
    press(Key::space);
    EXPECT_TRUE(marks().hasPointer());

    before = place();
    size = view().size();
    engine.input.moveStick(0, platform::Stick::left, {0, 1});
    engine.input.moveTrigger(0, platform::Trigger::left, 1);
    seconds(0.5f);
    EXPECT_GT(place().z, before.z) << "a gamepad";
    EXPECT_GT(view().size(), size);
}

TEST_F(WorldMapTest, TallHousesThrowSoundsBack) {
    startRun();
    const game::Grid& world = map();
    ASSERT_FALSE(world.reverbZones.empty());
    const game::Cell middle = world.reverbZones.front();
    const auto* ears = scene().all<platform::AudioListener>().front();
    // Puts the player at a distance along x from the middle of the zone and returns the echo heard
    // there after two frames. At 60 units it has to be as strong as in the middle, at 300 it is
    // gone.
    const auto echoAt = [&](float away) {
        run().controlled()->setPosition(vec3(8 * middle.i + away, 1, 8 * middle.j));
        frames(2);
        return ears->echo;
    };
    EXPECT_GT(echoAt(0), 0.3f);
    EXPECT_EQ(echoAt(60), echoAt(0)) << "the whole town has them";
    EXPECT_EQ(echoAt(300), 0);
}

TEST_F(WorldMapTest, BecomesAGlobeFromFarAway) {
    engine.device.setScreenSize(1920, 1080);
    startRun();
    const vec3 street = find<platform::Camera>("MainCamera").object().position();
    press(Key::escape);
    EXPECT_TRUE(gui().animating);
    arrive();
    EXPECT_NEAR(view().place().y, street.y + 1600, 1);
    // Kept for the end of the test, as the light has to return to exactly this value once the
    // globe is gone.
    const vec3 light = engine.stage.ambient;
    engine.input.mouseWheel(-30);
    seconds(4);
    EXPECT_TRUE(view().showsGlobe() && view().globe->isActive());
    EXPECT_NEAR(view().size(), static_cast<float>(view().maxCamSize), 1);
    EXPECT_EQ(view().copyCamera->layers, view().globeMask);
    EXPECT_LT(view().copyCamera->background.b, 0.2f) << "space is dark";
    EXPECT_FALSE(view().lightManager->isActive()) << "it has a sun of its own";
    tap(0.5f, 0.5f);
    EXPECT_FALSE(marks().hasPointer());
    const platform::quat turn = view().globe->rotation();
    // On the globe the arrow keys turn the ball itself, so its rotation is what has to change.
    hold(Key::leftArrow);
    seconds(0.3f);
    release(Key::leftArrow);
    EXPECT_NE(view().globe->rotation(), turn);
    press(Key::escape);
    const float furthest = view().size();
    // After 25 frames the globe is still there but nearer. 40 frames later the flat map has taken
    // over, and the layers and the light are back before the flight ends.
    frames(25);
    EXPECT_TRUE(view().showsGlobe() && view().size() < 0.9f * furthest) << "it comes nearer";
    frames(40);
    EXPECT_FALSE(view().showsGlobe());
    EXPECT_EQ(view().copyCamera->layers, view().normalMask);
    EXPECT_TRUE(view().lightManager->isActive());
    arrive();
    EXPECT_FALSE(view().globe->isActive());
    EXPECT_EQ(engine.stage.ambient, light);
    EXPECT_EQ(engine.clock.scale(), 1);
}

/// The globe takes over where the map was: the other half of the world lies on its other side.
TEST_F(WorldMapTest, GoesOnAsAGlobeWithTheSamePlaceInTheMiddle) {
    engine.device.setScreenSize(1920, 1080);
    startRun();
    press(Key::escape);
    arrive();
    const auto width = static_cast<float>(map().mapSizeX());
    // Places the map just below the size at which it changes over, checks that a zoom of 0 leaves
    // it flat, then zooms out past the limit. Returns the direction in which the globe is turned,
    // so that different places can be compared.
    const auto sideAt = [&](float x, float fingers = -5) {
        view().fly({x, 1600, static_cast<float>(map().mapSizeY()) / 2}, 90, 0,
                   static_cast<float>(view().switchSize) - 5);
        view().zoomMapNew(0, 1);
        EXPECT_FALSE(view().globe->isActive());
        view().zoomMapNew(fingers, 1);
        EXPECT_TRUE(view().showsGlobe());
        return view().globe->rotation() * vec3(0, 0, 1);
    };
    const vec3 side = sideAt(0.75f * width);
    // 0.75 and 1.25 map widths are half a world apart, so the globe has to show opposite sides. A
    // hundredth of the width, about 3.6 degrees, must hardly change it.
    EXPECT_LT(glm::dot(sideAt(1.25f * width), side), -0.9f);
    EXPECT_GT(glm::dot(sideAt(0.76f * width), side), 0.9f);
    EXPECT_LT(glm::dot(sideAt(1.25f * width, -500), side), -0.9f) << "from a map to a small globe at once";
}
