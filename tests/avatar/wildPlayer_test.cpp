/*
 * Lets a random player loose in the world for 300 rounds of 60 frames and fails when he stays in
 * one place, on a roof or inside a house for too long. WildPlayer turns the game clock and its own
 * random numbers into key, pad or touch events, and play() has to run before each frame so that
 * presses and releases fall on different frames. After each round the test compares his position
 * with the last place he left and counts the rounds without progress. The parameter chooses both
 * the seed and the input device.
 */
#include <algorithm>
#include <glm/geometric.hpp>
#include <utility>

#include "avatar/characterInput.h"
#include "gameFixture.h"
#include "platform/animation/animator.h"
#include "platform/physics/physics.h"
#include "police/copsManager.h"
#include "run/gameManager.h"
#include "vehicles/healthManager.h"
#include "world/building/moduleBuilderScript.h"

using namespace game;
using platform::Key;
using platform::PadButton;

namespace {

/// What somebody plays with.
enum Hands { keys, gamepad, finger };

/// Steers without a plan, and changes vehicles whenever it comes to his mind, or stays on foot after all.
class WildPlayer {
public:
    // The random numbers are his own, apart from those of the engine, so what the game draws
    // doesn't shift his decisions.
    WildPlayer(Engine& engine, Hands hands, uint64_t seed) : engine_(engine), hands_(hands), random_(seed) {}

    // Steering goes on beside the buttons, but of these at most one changes per call. A button
    // pressed in one call is released in the next, before another may follow, so each press lasts
    // one frame.
    void play() {
        const double now = engine_.clock.now();
        if (now >= nextWay_) {
            nextWay_ = now + random_.range(0.3f, 3.0f);
            steer(random_.range(0, 8));
        }
        if (pressed_) {
            press(*std::exchange(pressed_, nullptr), false);
        } else if (now >= nextDoor_) {
            nextDoor_ = now + random_.range(5.0f, 15.0f);
            press(*(pressed_ = &door), true);
        } else if (now >= nextDoubt_) {
            nextDoubt_ = now + random_.range(8.0f, 15.0f);
            // A doubt at 20 s moves a door planned for 22 s to 25 s, and leaves one planned for 30
            // s alone.
            nextDoor_ = std::max(nextDoor_, now + 5);  // or he would be back at the same wall
            press(*(pressed_ = &cancel), true);
        }
    }

private:
    /// For each pair of hands.
    struct Button {
        Key key;
        PadButton pad;
        vec2 place;  // parts of the screen
    };
    static constexpr Button door{Key::e, PadButton::north, {0.92f, 0.12f}};
    static constexpr Button cancel{Key::q, PadButton::east, {0.82f, 0.08f}};

    vec2 pixel(float x, float y) const {
        return {x * static_cast<float>(engine_.device.screenWidth()),
                y * static_cast<float>(engine_.device.screenHeight())};
    }
    void steer(int way) {
        // Five of the eight ways lead forward and one leads back, so he gets about instead of
        // trembling on the spot. The index has to stay within 0 to 7.
        constexpr Key ways[] = {Key::w, Key::w, Key::w, Key::w, Key::a, Key::d, Key::s, Key::w};
        auto& input = engine_.input;
        switch (hands_) {
            case keys:
                for (Key key : {Key::w, Key::a, Key::s, Key::d}) input.releaseKey(key);
                input.pressKey(ways[way]);
                // Ways 0, 3 and 6 become diagonals: 0 is W with D, 3 is W with A, 6 is S with D.
                if (way % 3 == 0) input.pressKey(way % 2 ? Key::a : Key::d);
                return;
            case gamepad:
                // Each way is an eighth of a circle, so 2 points 90 degrees to the side. The south
                // button is held for ways 2 to 7.
                input.moveStick(0, platform::Stick::left,
                                vec2(platform::yawDirection(45.0f * way).x, platform::yawDirection(45.0f * way).z));
                return way > 1 ? input.pressButton(0, PadButton::south) : input.releaseButton(0, PadButton::south);
            case finger:
                input.touch(0, platform::TouchPhase::ended, {});
                turns_ = !turns_ && way < 4;  // twice in turn would lead him round and round
                // Odd ways touch the left part of the screen and even ones the right. In all other
                // cases the finger stays lifted until the next way.
                if (turns_) input.touch(0, platform::TouchPhase::began, pixel(way % 2 ? 0.2f : 0.7f, 0.5f));
        }
    }
    void press(const Button& button, bool down) {
        auto& input = engine_.input;
        switch (hands_) {
            case keys:
                return down ? input.pressKey(button.key) : input.releaseKey(button.key);
            case gamepad:
                return down ? input.pressButton(0, button.pad) : input.releaseButton(0, button.pad);
            case finger:
                // There is one finger for everything, so it has to leave the steering before it
                // can touch a button.
                if (down) input.touch(0, platform::TouchPhase::ended, pixel(0.5f, 0.5f));
                input.touch(0, down ? platform::TouchPhase::began : platform::TouchPhase::ended,
                            pixel(button.place.x, button.place.y));
        }
    }

    Engine& engine_;
    Hands hands_;
    platform::Random random_;
    // These are times on the engine's clock, not delays: the first way is due at once.
    double nextWay_ = 0, nextDoor_ = 3, nextDoubt_ = 10;  // s of game time
    // Points to door or cancel, which are static and so outlast any press.
    const Button* pressed_ = nullptr;
    bool turns_ = false;  // by finger
};

class SoakOnFoot : public GameTest, public testing::WithParamInterface<int> {
protected:
    // Tests a small ball at the height of his body. The tag sits on the holder of a building while
    // the colliders may belong to parts below it, hence the climb through the parents.
    bool isInHouse(const SceneObject& who) {
        for (const Collider* other : engine.physics.overlapSphere(who.position() + vec3(0, 0.8f, 0), 0.05f))
            for (const SceneObject* part = &other->object(); part; part = part->parent())
                if (part->hasTag(moduleBuilderScript::buildingHolder)) return true;
        return false;
    }
};
INSTANTIATE_TEST_SUITE_P(Worlds, SoakOnFoot, testing::Values(1, 2, 3));

TEST_P(SoakOnFoot, AWildPlayerNeverGetsStuckForGood) {
    store().set("firstMap", 1);
    engine.random.reseed(static_cast<uint64_t>(GetParam()));
    loadMainScreen();
    auto& run = find<gameManager>("gameManager");
    // 1 plays with the gamepad, 2 with a finger, and 3 gives 0, the keys.
    const auto hands = static_cast<Hands>(GetParam() % 3);
    if (hands == gamepad) engine.input.connectPad(0);
    run.startGame();
    run.invinsible = true;
    scene().findTagged("thunder")->destroy();  // it strikes who stays in a place
    WildPlayer player(engine, hands, static_cast<uint64_t>(GetParam()));

    vec3 place = run.controlled()->position();
    int stays = 0, high = 0, walks = 0;  // s
    for (int second = 0; second < 300; ++second) {
        find<copsManager>("copsManager").disableActiveCops();  // they would box him in and shoot him
        for (int i = 0; i < 60; ++i) {
            player.play();
            frames(1);
        }
        ASSERT_FALSE(run.isGameOver) << "after " << second << " s";
        SceneObject& now = *run.controlled();
        walks += !run.isInVehicle();
        // Looked at once per round: a vehicle below 200 is filled up to 1000, so that he isn't
        // stopped by a wreck. Vehicles without health are passed over.
        if (auto* health = run.carPlayer->get<healthManager>();
            health && run.isInVehicle() && health->currentHealth < 200)
            health->setHealth(1000);
        const vec3 next = now.position();
        // The place moves along only when he is 3 away from it. Circling within that distance
        // therefore counts as staying, however much he moves.
        stays = glm::distance(next, place) < 3 ? stays + 1 : 0;
        if (stays == 0) place = next;
        high = !run.isInVehicle() && next.y > 2 ? high + 1 : 0;
        const auto where = [&] {
            const auto* body = run.playerCharacter->getInChildren<platform::Animator>(true);
            return ::testing::Message() << " at " << next.x << ", " << next.y << ", " << next.z << " after " << second
                                        << " s, " << (run.isInVehicle() ? "driving" : body->state());
        };
        // The count goes on when he gets out: 50 rounds are allowed in a vehicle, but fail as soon
        // as he stands beside it.
        ASSERT_LT(stays, run.isInVehicle() ? 75 : 40) << where();  // out from between two cars he has to get in
        ASSERT_LT(high, 15) << "on a roof" << where();
        ASSERT_FALSE(!run.isInVehicle() && isInHouse(now)) << where();
    }
    // Guards the test itself: someone who drove all the time would prove nothing about walking.
    EXPECT_GT(walks, 20);
}

}  // namespace
