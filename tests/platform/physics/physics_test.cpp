/*
 * Drives a whole engine, frame by frame, and checks what bodies, rays, triggers, contacts and
 * characters do in it. The fixture's helpers build on each other: a placed object, then a box on
 * it, then a body on that, while the listener component collects the reports for later comparison.
 * A test sets up its scene, advances time and compares poses, velocities or tags with values
 * worked out by hand. Tests that loop over several cases destroy their objects at the end of each
 * round, so that the next one starts in an empty place.
 */
#include "platform/physics/physics.h"

#include <gtest/gtest.h>

#include <cmath>

#include "platform/engine.h"

using namespace platform;

namespace {

/// Writes down what it hears.
class Listener : public Component {
public:
    std::vector<std::string> contacts, entered, left;  // tags of the others
    // Each new contact overwrites this, so it holds the impulse of the latest one, while the tags
    // pile up.
    vec3 impulse{0};

    void onContact(const Contact& contact) override {
        contacts.push_back(contact.other.object().tag());
        impulse = contact.impulse;
    }
    void onTrigger(Collider& other) override { entered.push_back(other.object().tag()); }
    void onTriggerExit(Collider& other) override { left.push_back(other.object().tag()); }
};

using Tags = std::vector<std::string>;

class PhysicsTest : public testing::Test {
protected:
    // Declared before the two references because they are bound to parts of it, and members are
    // initialised in the order of their declaration.
    Engine engine;
    Scene& scene = engine.scene;
    Physics& physics = engine.physics;

    // The place is relative to the parent, so for a child it is an offset. It is set before the
    // caller adds colliders or bodies, which therefore begin where the object is meant to be.
    SceneObject& thing(const std::string& tag, const vec3& place, SceneObject* parent = nullptr) {
        SceneObject& object = scene.makeTagged(tag, parent);
        object.setLocalPosition(place);
        return object;
    }
    SceneObject& box(const std::string& tag, const vec3& place, const vec3& size = vec3(1)) {
        SceneObject& object = thing(tag, place);
        object.add<BoxCollider>(size);
        return object;
    }
    RigidBody& body(const std::string& tag, const vec3& place, const vec3& size = vec3(1), float mass = 1) {
        SceneObject& object = box(tag, place, size);
        return object.add<RigidBody>(mass);
    }
    /// A map of 100 x 100 cells whose rows beyond `coast` are water.
    Land& land(int coast = 100) {
        // The rows are centred on multiples of 8, as the ray test on the quay shows: with a coast
        // of 50 the last row of land is 49, centred on 49 * 8 = 392, and the ground ends at 392 +
        // 4 = 396, not at 400.
        return thing("land", vec3(0)).add<Land>(100, 100, 8.0f, [coast](int, int j) { return j < coast; });
    }
    // Each frame lasts just one physics step. The tests reckon with 0.02 seconds for it, so 50
    // steps are one second.
    void steps(int count) {
        for (int i = 0; i < count; ++i) engine.frame(Clock::physicsStep);
    }
    RayHit down(const vec3& from, float length = 20) { return physics.raycast(from, {0, -1, 0}, length); }
};

// --- ground

TEST_F(PhysicsTest, WhatSlidesOverTheLandMeetsNoSeam) {
    land();
    std::vector<RigidBody*> sliders;
    for (int i = 0; i < 20; ++i) {
        // The boxes are 0.6 high with their centres at 0.3, so they start flush with the ground.
        // They stand 4 apart and their diagonal is about 2.9, so they don't touch whatever their
        // yaw. The shifted places and angles make them cross the borders of the cells at many
        // different points.
        sliders.push_back(&body("slider", {100 + 4 * i, 0.3f, 100 + 0.37f * i}, {1.5f, 0.6f, 2.5f}, 1000));
        sliders.back()->object().setRotation(yawRotation(17.0f * i));
        sliders.back()->setVelocity({3, 0, 18});
    }
    float highest = 0;
    for (int i = 0; i < 100; ++i) {
        steps(1);
        for (RigidBody* slider : sliders) highest = std::max(highest, slider->object().position().y);
    }
    // A slider that caught on a border would be thrown up; 0.04 above the starting height is all
    // that is allowed.
    EXPECT_LT(highest, 0.34f);
    // Without this a slider that stuck at its start would pass too.
    EXPECT_GT(sliders[0]->object().position().z, 104);
}

TEST_F(PhysicsTest, ABodyOfSeveralPartsRestsOnTheLandHoweverItLies) {
    land();
    for (float yaw : {0.0f, 130.0f, 250.0f})
        for (float roll : {0.0f, 90.0f, 180.0f}) {
            RigidBody& car = body("car", {400, 2, 400}, {1.6f, 0.8f, 3}, 1000);
            // The offset of 0.6 is half the car's height plus half the cabin's, 0.4 + 0.2, so the
            // cabin sits right on top.
            thing("cabin", {0, 0.6f, 0}, &car.object()).add<BoxCollider>(vec3(1.4f, 0.4f, 1.5f));
            car.object().setRotation(rotationOf(0, yaw, roll));
            steps(100);
            // Upright the centre rests at 0.4, on its side at half the width, 0.8, and on the
            // cabin's roof at 0.6 + 0.2 = 0.8. A bound of 0.3 lies below all of these and still
            // catches a car that sinks in.
            EXPECT_GT(car.object().position().y, 0.3f) << yaw << " " << roll;
            car.object().destroy();
        }
}

TEST_F(PhysicsTest, NoRayMissesTheLandAndTheFallOffAQuayIsClean) {
    land(50);
    // Counted back from the edge at 396 in cells of 8, z 100 lies exactly on the border of two
    // rows (396 - 37 * 8), 104 in the middle of one, and 395.99 just inside the last.
    for (float z : {100.0f, 100.0f + 4, 395.99f}) {
        RayHit hit = down({84, 1, z});
        ASSERT_TRUE(hit.hasTag("land")) << z;
        EXPECT_NEAR(hit.distance, 1, 1e-3);
        EXPECT_GT(hit.normal.y, 0.99f);
    }
    EXPECT_FALSE(down({84, 1, 396.1f}));

    // The crate has 6 units to go to the edge at 12 units/s, so even with some friction the 2
    // seconds are enough to slide over it and fall.
    RigidBody& crate = body("crate", {100, 0.5f, 390}, vec3(1), 50);
    crate.setVelocity({0, 0, 12});
    steps(100);
    EXPECT_LT(crate.object().position().y, -2);
    EXPECT_GT(crate.object().position().z, 396);
    // The crate moves along z alone, so any larger shift in x would be a kick from the edge.
    EXPECT_LT(std::abs(crate.object().position().x - 100), 0.5f);
}

TEST_F(PhysicsTest, AGroundPieceIsReportedInPlaceOfTheLandButCarriesNothing) {
    land();
    SceneObject& road = thing("road", {80, 0, 80});
    // The offset of -0.1 puts the top of the 0.2 thick piece at 0, level with the land. It covers
    // x from 76 to 84, so the ray at 81 meets it and the one at 85 passes beside it.
    road.add<BoxCollider>(vec3(8, 0.2f, 8), vec3(0, -0.1f, 0), Collider::Role::ground);
    EXPECT_TRUE(down({81, 1, 81}).hasTag("road"));
    EXPECT_TRUE(down({85, 1, 81}).hasTag("land"));
    RigidBody& ball = body("ball", {80, 1, 80});
    steps(60);
    EXPECT_NEAR(ball.object().position().y, 0.5f, 0.02f);
}

// --- bodies

TEST_F(PhysicsTest, DragFollowsItsOwnLawAlsoAboveOne) {
    // The speed left after one step is 10 * (1 - drag * 0.02), but not less than 0: a drag of 20
    // gives 10 * 0.6 = 6, and 60 would give a factor of -0.2, which must stop the body rather than
    // turn it round.
    const std::pair<float, float> cases[] = {{0, 10}, {1, 9.8f}, {20, 6}, {60, 0}};
    for (auto [drag, expected] : cases) {
        RigidBody& glider = body("glider", {0, 50, 0});
        glider.gravity = false;
        glider.drag = drag;
        glider.setVelocity({10, 0, 0});
        steps(1);
        EXPECT_NEAR(glider.velocity().x, expected, 1e-4) << drag;
        glider.object().destroy();
    }
}

TEST_F(PhysicsTest, ForcesActForOneStepAndAnExplosionFadesToItsRadius) {
    RigidBody& near = body("near", {2, 50, 0}, vec3(1), 10);
    RigidBody& far = body("far", {8, 50, 0}, vec3(1), 10);
    RigidBody& beyond = body("beyond", {11, 50, 0}, vec3(1), 10);
    for (RigidBody* one : {&near, &far, &beyond}) {
        one->gravity = false;
        one->addExplosionForce(1000, {0, 50, 0}, 10);
    }
    // Five steps pass but the expected speeds hold the push of one, so a force that lingered would
    // show up as five times too much.
    steps(5);
    // The force fades in a straight line to 0 at the radius, by the distance of the centre: at 2
    // of 10 it is 800, which gives 800 * 0.02 / 10 = 1.6 units/s. Measured to the nearest face, at
    // 1.5, it would be 850.
    EXPECT_NEAR(near.velocity().x, 1000 * 0.8f * 0.02f / 10, 1e-3);
    EXPECT_NEAR(far.velocity().x, 1000 * 0.2f * 0.02f / 10, 1e-3);
    EXPECT_EQ(beyond.velocity(), vec3(0));
    // At distance 0 nothing fades and there is no direction to push in, so the modifier alone
    // supplies one: the full 1000 goes upwards and gives 2 units/s.
    near.addExplosionForce(1000, near.centreOfMass(), 10, 3);  // from right inside: lifted by the modifier
    steps(1);
    EXPECT_NEAR(near.velocity().y, 1000 * 0.02f / 10, 1e-3);
}

TEST_F(PhysicsTest, ABodyIsOneCompoundWhosePartsKeepTagsAndLayers) {
    SceneObject& car = thing("car", {100, 5, 100});
    car.add<RigidBody>(1000.0f).gravity = false;
    car.add<BoxCollider>(vec3(1.6f, 0.6f, 3));
    SceneObject& roof = thing("roof", {0, 0.6f, 0}, &car);
    roof.add<BoxCollider>(vec3(1.4f, 0.6f, 1.5f));
    roof.setLayer(7);
    // The roof covers z from 99.25 to 100.75 and the car 98.5 to 101.5, so the ray at 100 meets
    // the roof first and the one at 101.2 passes behind it. The tag comes from the part that was
    // hit, but the object is the one that carries the body.
    RayHit hit = down({100, 8, 100});
    EXPECT_TRUE(hit.hasTag("roof"));
    EXPECT_EQ(hit.object(), &car);
    EXPECT_TRUE(down({100, 8, 101.2f}).hasTag("car"));
    EXPECT_TRUE(physics.raycast({100, 8, 100}, {0, -1, 0}, 20, allLayers & ~layerBit(7)).hasTag("car"));
    // The sphere is centred on the plane where the roof meets the car, at 5 + 0.3, so both parts
    // must be listed singly although they form one body.
    EXPECT_EQ(physics.overlapSphere({100, 5.3f, 100}, 1).size(), 2u);

    RigidBody& trailer = thing("trailer", {0, 0, -5}, &car).add<RigidBody>(100.0f);  // a body of its own
    trailer.gravity = false;
    trailer.object().add<BoxCollider>(vec3(1));
    trailer.setVelocity({0, 0, -5});
    steps(50);
    // In one second it goes 5 units from 95. Being a child in the scene must neither hold it back
    // nor drag the car along.
    EXPECT_NEAR(trailer.object().position().z, 90, 0.2f);
    EXPECT_NEAR(car.position().z, 100, 1e-3);
}

TEST_F(PhysicsTest, ThePlayerSeesPosesBetweenStepsAndRulesWriteTrueOnes) {
    RigidBody& glider = body("glider", {0, 50, 0});
    glider.gravity = false;
    glider.setVelocity({10, 0, 0});
    float last = 0;
    for (int i = 0; i < 30; ++i) {
        // A frame is shorter than a step, so some frames run no step at all: 8 frames take as long
        // as 5 steps. The pose shown must still advance by 10 * 0.0125 = 0.125 in each, once the
        // first few frames are over.
        engine.frame(0.0125f);
        float x = glider.object().position().x;
        if (i > 3) {
            EXPECT_NEAR(x - last, 0.125f, 1e-3) << i;
        }
        last = x;
    }
    // Turning it in a frame call must not set it back to where it was drawn.
    glider.object().setRotation(yawRotation(90));
    engine.frame(0.0125f);
    EXPECT_NEAR(glider.object().position().x - last, 0.125f, 1e-3);
    EXPECT_NEAR(yawOf(glider.object().forward()), 90, 0.1f);

    glider.object().setPosition({500, 50, 0});
    EXPECT_TRUE(physics.raycast({500, 60, 0}, {0, -1, 0}, 20));  // before any step
    engine.frame(0.0125f);
    // One step moves it by 0.2, so after a frame it may stand anywhere from 500 to 500.2. The
    // tolerance covers that range but not a slide from the old place.
    EXPECT_NEAR(glider.object().position().x, 500.1f, 0.11f);
    EXPECT_NEAR(glider.velocity().x, 10, 1e-3);
}

TEST_F(PhysicsTest, KinematicBodiesStandAndWakeUpWhenSwitched) {
    land();
    RigidBody& parked = body("parked", {100, 3, 100});
    parked.setKinematic(true);
    steps(20);
    // Compared exactly, since a kinematic body must not drift at all.
    EXPECT_EQ(parked.object().position().y, 3);
    parked.setKinematic(false);
    steps(100);
    EXPECT_NEAR(parked.object().position().y, 0.5f, 0.02f);
    steps(200);
    EXPECT_TRUE(parked.isSleeping());
    parked.setVelocity({5, 0, 0});
    steps(3);
    // Without friction three steps at 5 units/s make 0.3; the lower bound leaves room for the
    // ground to brake it. A body that slept on would not have moved.
    EXPECT_GT(parked.object().position().x, 100.1f);
    parked.freeze();
    steps(1);
    float x = parked.object().position().x;
    steps(10);
    EXPECT_NEAR(parked.object().position().x, x, 1e-3);
}

TEST_F(PhysicsTest, WhatIsPutToSleepStaysWhereItIsPlacedUntilItIsTouched) {
    land();
    RigidBody& lamp = body("lamp", {0, 0, 0});
    lamp.sleep();
    // It hangs in the air at height 2, so any waking by the move itself would show as a fall
    // within the next ten steps.
    lamp.object().setPosition({100, 2, 100});
    steps(10);
    EXPECT_EQ(lamp.object().position(), vec3(100, 2, 100));
    // The gap between the two boxes is 3 - 1 = 2 units, which takes 0.1 seconds at this speed, so
    // the blow falls about halfway through the ten steps.
    body("ball", {100, 2, 97}).setVelocity({0, 0, 20});
    steps(10);
    EXPECT_GT(lamp.object().position().z, 100.5f);
    lamp.sleep();
    lamp.addImpulse({5, 0, 0});
    steps(2);
    EXPECT_GT(lamp.velocity().x, 1);
}

/// Carries its object along the z axis, in the calls of frames or of physics steps.
struct Train : Component {
    float speed = 10;  // units/s
    bool inSteps = false;
    // Writes the position and sets no velocity, so whatever speed the train passes on has to be
    // derived from how far it was moved.
    void go(float time) { object().setPosition(object().position() + vec3(0, 0, speed * time)); }
    void onFrame() override {
        if (!inSteps) go(engine().clock.frameTime());
    }
    void onPhysicsStep() override {
        if (inSteps) go(Clock::physicsStep);
    }
};

TEST_F(PhysicsTest, WhatRulesCarryPushesAtItsOwnSpeedWhateverTheFrames) {
    physics.gravity = vec3(0);
    for (bool hasBody : {true, false})
        for (bool inSteps : {true, false})
            for (int rate : {20, 30, 50, 60, 144}) {
                SCOPED_TRACE(testing::Message() << "body " << hasBody << ", in steps " << inSteps << ", " << rate);
                SceneObject& train = box("train", {0, 0, 0}, {2, 2, 4});
                if (hasBody) train.add<RigidBody>().setKinematic(true);
                train.add<Train>().inSteps = inSteps;
                // The train's front is at 2 and the cart's back at 7.5, so at 10 units/s they meet
                // after 0.55 seconds, well within the second that is simulated.
                RigidBody& cart = body("cart", {0, 0, 8}, vec3(1), 100);
                Listener& hears = cart.object().add<Listener>();
                float fastest = 0;
                for (int i = 0; i < rate; ++i) {
                    engine.frame(1.0f / rate);
                    fastest = std::max(fastest, cart.velocity().z);
                }
                // The bound holds on both sides: the cart must reach the train's speed, and must
                // not be flung ahead faster than that.
                EXPECT_NEAR(fastest, 10, 1);
                EXPECT_EQ(hears.contacts, Tags{"train"});
                // The impulse is the one given to the other, here the train, so it points
                // backwards: 100 * 10 = 1000 for bringing the cart up to speed.
                EXPECT_NEAR(hears.impulse.z, -1000, 100);

                train.get<Train>()->speed = 0;  // what stands again pushes no more
                steps(2);
                // Half the train plus half the cart is 2 + 0.5, so the cart is set down just
                // touching the front. A speed remembered from the earlier movement would push it
                // off again.
                cart.object().setPosition(train.position() + vec3(0, 0, 2.5f));
                cart.setVelocity(vec3(0));
                for (int i = 0; i < 10; ++i) engine.frame(1.0f / rate);
                EXPECT_LT(cart.velocity().z, 0.5f);
                train.destroy();
                cart.object().destroy();
            }
}

TEST_F(PhysicsTest, WhatRulesCarryTakesPersonsAlong) {
    land();
    for (bool hasBody : {true, false}) {
        // A centre at 1.1 with a height of 2 leaves 0.1 between the train and the land, so it
        // doesn't scrape along.
        SceneObject& train = box("train", {100, 1.1f, 100}, {2, 2, 4});
        if (hasBody) train.add<RigidBody>().setKinematic(true);
        train.add<Train>();
        SceneObject& person = thing("person", {100, 0, 106});
        person.add<CharacterController>();
        person.add<Listener>();
        steps(60);
        // The train's front is 2 ahead of its centre, so the person must have stayed in front of
        // it and not been run through or over. The person makes no move of its own here.
        EXPECT_GT(person.position().z, train.position().z + 2) << hasBody;
        EXPECT_EQ(person.get<Listener>()->contacts, Tags{"train"}) << hasBody;
        train.destroy();
        person.destroy();
    }
}

TEST_F(PhysicsTest, WhatCarriedASleeperWakesItByLeaving) {
    land();
    SceneObject& table = box("table", {100, 1, 100}, {2, 2, 2});
    RigidBody& vase = body("vase", {100, 2.5f, 100});
    steps(300);
    ASSERT_TRUE(vase.isSleeping());
    // The table has no body and simply vanishes from under the sleeper. Without being woken the
    // vase would go on hanging at 2.5.
    table.setActive(false);
    steps(100);
    EXPECT_NEAR(vase.object().position().y, 0.5f, 0.02f);
}

// --- questions

TEST_F(PhysicsTest, ARaySeesWhatItShould) {
    SceneObject& wall = box("wall", {0, 0, 10}, {4, 4, 1});
    SceneObject& water = thing("water", {0, 0, 5});
    water.add<BoxCollider>(vec3(4, 4, 1), vec3(0), Collider::Role::trigger);
    // The direction is deliberately 2 long. The distance of 9.5 expected below shows that it
    // counts as a direction only, and that lengths are in units of the world. Further arguments go
    // through to the ray as they are.
    auto ahead = [&](float from, auto... more) { return physics.raycast({0, 0, from}, {0, 0, 2}, 20, more...); };

    EXPECT_TRUE(ahead(0).hasTag("wall"));
    EXPECT_NEAR(ahead(0).distance, 9.5f, 1e-3);
    EXPECT_TRUE(ahead(0, seenLayers, Triggers::seen).hasTag("water"));
    // The near face of the wall is at 9.5, so a length of 9.4 ends just short of it.
    EXPECT_FALSE(physics.raycast({0, 0, 0}, {0, 0, 1}, 9.4f));
    // The object passed last is left out of the search, and nothing else solid stands on the line.
    EXPECT_FALSE(ahead(0, seenLayers, Triggers::hidden, &wall));
    wall.setLayer(unseenLayer);
    EXPECT_FALSE(ahead(0));
    EXPECT_TRUE(ahead(0, allLayers));
    wall.setLayer(0);
    wall.setActive(false);  // back in its pool
    EXPECT_FALSE(ahead(0));
    EXPECT_TRUE(physics.overlapSphere({0, 0, 10}, 3).empty());
}

TEST_F(PhysicsTest, ARayNeverReportsWhatItStartsIn) {
    box("wall", {0, 0, 10});
    SceneObject& bus = thing("bus", {0, 0, 0});
    bus.add<RigidBody>(5000.0f).gravity = false;
    bus.add<BoxCollider>(vec3(2, 2, 8));
    const auto& ball = thing("ball", {0, 0, 0}).add<SphereCollider>(3.0f);
    thing("tube", {0, 0, 0}).add<CylinderCollider>(3.0f, 3.0f);
    thing("wedge", {0, 0, 0}).add<HullCollider>(std::vector<vec3>{{-3, -3, -3}, {3, -3, -3}, {0, -3, 3}, {0, 4, 0}});
    // All the starts lie inside the bus, the ball and the wedge at once, so each shape has to be
    // passed over before the wall is found.
    for (vec3 start : {vec3(0), vec3(0.3f, 0.2f, 1), vec3(0, 0, -0.9f)}) {
        EXPECT_TRUE(ball.contains(start));
        EXPECT_TRUE(physics.raycast(start, {0, 0, 1}, 20).hasTag("wall"));
    }
    // From outside the same shapes do count. The bus reaches back to z -4 and the others no
    // further than -3, so it is met first.
    EXPECT_TRUE(physics.raycast({0, 0, -10}, {0, 0, 1}, 20).hasTag("bus"));
}

TEST_F(PhysicsTest, ARayMeetsTheSlopeOfAWedgeAndPassesAboveIt) {
    SceneObject& wedge = thing("wedge", {0, 0, 10});  // rises from its front to its back
    wedge.add<HullCollider>(std::vector<vec3>{{-1, 0, -2}, {1, 0, -2}, {-1, 0, 2}, {1, 0, 2}, {-1, 4, 2}, {1, 4, 2}});
    // The slope climbs from height 0 at z 8 to 4 at z 12, so at height 1 it is at z 9. At 45
    // degrees its normal is equally upwards and towards the ray, 0.707 each.
    const RayHit slope = physics.raycast({0, 1, 0}, {0, 0, 1}, 20);
    EXPECT_NEAR(slope.distance, 9, 0.02f);
    EXPECT_NEAR(slope.normal.y, 0.707f, 0.01f);
    EXPECT_NEAR(slope.normal.z, -0.707f, 0.01f);
    // At z 9 the slope is only 1 high, so a ray at height 3 goes over it although the wedge's
    // bounding box reaches up to 4.
    EXPECT_FALSE(physics.raycast({-5, 3, 9}, {1, 0, 0}, 20)) << "within its bounds, above its slope";
    EXPECT_FALSE(physics.raycast({0, 1, 0}, {0, 0, 1}, 8.9f)) << "too short";
    EXPECT_FALSE(physics.raycast({0, 1, 13}, {0, 0, 1}, 20)) << "behind it";
}

TEST_F(PhysicsTest, MirroredPiecesCollideWhereTheyAreSeen) {
    SceneObject& piece = thing("piece", {100, 0, 100});
    piece.setRotation(yawRotation(90));
    thing("shed", {3, 0, 0}, &piece).add<BoxCollider>(vec3(1, 2, 1));
    SceneObject& ramp = thing("ramp", {0, 0, 0}, &piece);
    ramp.add<HullCollider>(std::vector<vec3>{{1, 0, 0}, {1, 2, 0}, {3, 0, 0}, {1, 0, 2}, {1, 2, 2}, {3, 0, 2}});
    // A layer of its own lets a ray ask for the ramp alone; the shed covers x from 2.5 to 3.5 and
    // stands over part of it.
    ramp.setLayer(4);
    auto hit = [&](const vec3& local, LayerMask layers) {
        // The point goes through the piece's own transform, so it is mirrored or stretched along
        // with the piece, and the same local numbers must hit for either side.
        return physics.raycast(piece.toWorld(local + vec3(0, 5, 0)), {0, -1, 0}, 10, layers);
    };
    for (float side : {1.0f, -1.0f}) {
        piece.setLocalScale({side, 1, 1});
        EXPECT_TRUE(hit({3, 0, 0}, layerBit(0))) << side;
        // A collider that ignored the mirroring would stay on the old side and be found here.
        EXPECT_FALSE(hit({-3, 0, 0}, layerBit(0))) << side;
        // The ramp's height is 3 - x between x 1 and 3, which gives 1.5 here and 0.5 at x 2.5.
        EXPECT_NEAR(hit({1.5f, 0, 1}, layerBit(4)).point.y, 1.5f, 0.03f) << side;  // high near the middle
        EXPECT_NEAR(hit({2.5f, 0, 1}, layerBit(4)).point.y, 0.5f, 0.03f) << side;
    }
    piece.setLocalScale({1, 2, 1});
    EXPECT_NEAR(hit({1.5f, 0, 1}, layerBit(4)).point.y, 3, 0.03f) << "stretched";
}

// --- contacts and triggers

TEST_F(PhysicsTest, AnImpactIsReportedOnceWithTheImpulseGivenToTheOther) {
    physics.gravity = vec3(0);
    SceneObject& wall = box("wall", {0, 0, 6}, {20, 20, 1});
    Listener& wallHears = wall.add<Listener>();
    RigidBody& car = body("car", {0, 0, 0}, {1, 1, 2}, 1500);
    // The bumpers reach to z 1.2 and the car's own box only to 1, so both strike the wall in its
    // place, yet it must hear of a single contact.
    for (float side : {-0.3f, 0.3f})
        thing("bumper", {side, 0, 1.1f}, &car.object()).add<BoxCollider>(vec3(0.4f, 0.5f, 0.2f));
    Listener& carHears = car.object().add<Listener>();
    car.setVelocity({0, 0, 10});
    steps(60);
    EXPECT_EQ(carHears.contacts, Tags{"wall"});
    // Stopping 1500 at 10 units/s takes 15000. The wall, as the other, is pushed forwards; for the
    // wall the other is the car, hence the opposite sign below.
    EXPECT_NEAR(carHears.impulse.z, 15000, 1000);
    EXPECT_EQ(wallHears.contacts, Tags{"bumper"});
    EXPECT_NEAR(wallHears.impulse.z, -15000, 1000);

    for (int i = 0; i < 100; ++i) {  // scraping along is one touch for each of the three colliders
        car.setVelocity({3, 0, 2});
        steps(1);
    }
    // The impact has already left one entry, so three more are allowed. A report for each step of
    // touching would give far more.
    EXPECT_LE(carHears.contacts.size(), 4u);
}

TEST_F(PhysicsTest, LayersAndPairsPassThroughEachOther) {
    land();
    SceneObject& shelf = box("shelf", {100, 2, 100}, {6, 0.5f, 6});
    shelf.setLayer(3);
    RigidBody& train = body("train", {100, 4, 100});
    train.object().setLayer(5);
    RigidBody& rocket = body("rocket", {102, 4, 100});
    // The control: nothing exempts it, so it must stop on the shelf, whose top is at 2.25, with
    // its centre at 2.75. The others fall through to the land.
    RigidBody& stone = body("stone", {98, 4, 100});
    physics.setCollides(3, 5, false);
    physics.ignore(*shelf.get<Collider>(), *rocket.object().get<Collider>());
    steps(100);
    EXPECT_NEAR(train.object().position().y, 0.5f, 0.05f);
    EXPECT_NEAR(rocket.object().position().y, 0.5f, 0.05f);
    EXPECT_NEAR(stone.object().position().y, 2.75f, 0.05f);
}

TEST_F(PhysicsTest, TriggersNoticeEveryKindOfVisitor) {
    physics.gravity = vec3(0);
    enum Mover { dynamic, kinematic, character, carried };
    for (Mover mover : {dynamic, kinematic, character, carried})
        for (bool triggerMoves : {false, true}) {
            SceneObject& zone = thing("zone", {0, 0, 0});
            zone.add<SphereCollider>(1.0f, vec3(0), Collider::Role::trigger);
            Listener& zoneHears = zone.add<Listener>();
            SceneObject& visitor = thing("visitor", {0, 0, 10});
            if (mover == character)
                visitor.add<CharacterController>();
            else
                visitor.add<BoxCollider>();
            if (mover == dynamic) visitor.add<RigidBody>();
            if (mover == kinematic) visitor.add<RigidBody>().setKinematic(true);
            Listener& visitorHears = visitor.add<Listener>();
            steps(2);
            EXPECT_TRUE(zoneHears.entered.empty());
            (triggerMoves ? zone : visitor).setPosition(triggerMoves ? vec3(0, 0, 10) : vec3(0));
            steps(5);
            EXPECT_EQ(zoneHears.entered, Tags{"visitor"}) << mover << triggerMoves;
            EXPECT_EQ(visitorHears.entered, Tags{"zone"}) << mover << triggerMoves;
            // They still overlap after five steps, so a leave reported now would be a false one.
            EXPECT_TRUE(zoneHears.left.empty());
            (triggerMoves ? zone : visitor).setPosition({0, 0, 30});
            steps(2);
            EXPECT_EQ(zoneHears.left, Tags{"visitor"}) << mover << triggerMoves;
            zone.destroy();
            visitor.destroy();
        }
}

TEST_F(PhysicsTest, ATriggerThatRidesOnABodyTouchesTheOthersOnly) {
    RigidBody& police = body("police", {0, 10, 0}, {1, 1, 2});
    police.gravity = false;
    SceneObject& feeler = thing("feeler", {0, 0, 3}, &police.object());
    // The trigger covers 0.5 to 5.5 ahead of the body's centre and so overlaps the body's own box,
    // which ends at 1. That must not be reported.
    feeler.add<BoxCollider>(vec3(1, 1, 5), vec3(0), Collider::Role::trigger);
    Listener& hears = police.object().add<Listener>();
    box("lamp", {0, 10, 20});
    police.setVelocity({0, 0, 10});
    // In 1.6 seconds the body goes 16 units. The trigger's tip gets to 21.5, past the lamp's face
    // at 19.5, while the body's nose stops at 17 and doesn't hit it.
    steps(80);
    EXPECT_EQ(hears.entered, Tags{"lamp"});
}

TEST_F(PhysicsTest, TwoTriggersHearOfEachOtherOnce) {
    SceneObject &coin = thing("coin", {0, 0, 0}), &door = thing("door", {0, 0, 10});
    for (SceneObject* zone : {&coin, &door}) {
        zone->add<SphereCollider>(1.0f, vec3(0), Collider::Role::trigger);
        zone->add<Listener>();
    }
    steps(2);
    // With radius 1 each, the zones overlap below a distance of 2. The move from 0.5 to 1 stays
    // within that and must not be reported as a second entry; 10 parts them.
    for (float z : {0.5f, 1.0f, 10.0f}) {
        door.setPosition({0, 0, z});
        steps(2);
    }
    EXPECT_EQ(coin.get<Listener>()->entered, Tags{"door"});
    EXPECT_EQ(door.get<Listener>()->entered, Tags{"coin"});
    EXPECT_EQ(coin.get<Listener>()->left, Tags{"door"});
    EXPECT_EQ(door.get<Listener>()->left, Tags{"coin"});
}

TEST_F(PhysicsTest, ListenersMayDestroyWhatTheyHearOf) {
    struct Bomb : Component {
        void onContact(const Contact& contact) override {
            // Both ends of the contact are destroyed from within its own report, so whoever sends
            // the reports can't count on either afterwards.
            contact.other.object().destroy();
            object().destroy();
        }
    };
    land();
    for (int i = 0; i < 10; ++i) {
        box("crate", {100 + 3 * i, 0.5f, 100});
        body("bomb", {100 + 3 * i, 2, 100}).object().add<Bomb>();
    }
    steps(100);
    EXPECT_EQ(scene.findTagged("crate"), nullptr);
    EXPECT_EQ(scene.findTagged("bomb"), nullptr);
}

// --- what it costs

TEST_F(PhysicsTest, StandingThingsNeverPairWithEachOther) {
    land();
    // The pieces are 2 wide but only 1 apart, so they all overlap their neighbours. The direct and
    // diagonal ones alone would make 2 * 380 + 2 * 361 = 1482 pairs if standing things were
    // paired.
    for (int i = 0; i < 400; ++i) box("piece", {100 + i % 20, 0, 100 + i / 20}, {2, 0.2f, 2});
    RigidBody& car = body("car", {110, 0.6f, 110});
    steps(2);
    // The car's box covers parts of 3 x 3 pieces, so about nine pairs and the land are expected,
    // and 30 leaves a margin.
    EXPECT_LT(physics.pairCount(), 30);
    car.object().setActive(false);
    steps(20);
    EXPECT_EQ(physics.pairCount(), 0);
}

// --- characters

TEST_F(PhysicsTest, ACharacterWalksClimbsKerbsAndSlidesAlongWalls) {
    land(50);
    box("kerb", {100, 0, 104}, {8, 0.4f, 4});  // 0.2 high, from z 102
    box("wall", {100, 2, 106}, {20, 4, 1});    // from z 105.5
    SceneObject& person = thing("person", {100, 0.5f, 100});
    auto& controller = person.add<CharacterController>(0.2f, 1.2f);
    auto walk = [&](const vec3& speed, float seconds) {
        // One move goes with each step, 50 to the second. Rounding keeps a product such as 0.2f *
        // 50 from losing a step if it falls just below the whole number.
        for (int i = 0; i < std::lround(seconds * 50); ++i) {
            // The constant pull of 20 downwards presses the character on the ground and makes it
            // fall where there is none; the controller gets a distance, hence the factor of 0.02.
            controller.move((speed + vec3(0, -20, 0)) * 0.02f);
            steps(1);
        }
    };
    walk({0, 0, 0}, 0.2f);
    EXPECT_TRUE(controller.isGrounded());
    EXPECT_NEAR(person.position().y, 0, 0.02f);
    walk({0, 0, 3}, 1);
    EXPECT_NEAR(person.position().y, 0.2f, 0.02f);
    // One second at 3 units/s covers the full 3 units, so stepping up the kerb at z 102 costs no
    // way.
    EXPECT_NEAR(person.position().z, 103, 0.05f);
    EXPECT_TRUE(controller.isGrounded());
    walk({2, 0, 3}, 2);
    // The wall's face at 105.5 less the radius of 0.2 is 105.3. Sideways the walk goes on
    // undiminished, 2 * 2 = 4 units along the wall.
    EXPECT_NEAR(person.position().z, 105.3f, 0.03f);
    EXPECT_NEAR(person.position().x, 104, 0.1f);
    EXPECT_TRUE(physics.raycast({104, 1, 100}, {0, 0, 1}, 10).hasTag("person"));

    person.setPosition({100, 0, 395});
    walk({0, 0, 3}, 1);
    EXPECT_LT(person.position().y, -5);  // off the quay
}

/// Cars lean inwards, and nobody shall run up their sides.
TEST_F(PhysicsTest, ACharacterIsHeldByWallsThatLean) {
    land(50);
    // The near face runs from z 103 at height 0.2 to z 103.4 at height 1.2, about 68 degrees
    // steep, with a gap below it as under a car.
    thing("wall", {100, 0, 104})
        .add<HullCollider>(std::vector<vec3>{{-9, 0.2f, -1},
                                             {9, 0.2f, -1},
                                             {-9, 1.2f, -0.6f},
                                             {9, 1.2f, -0.6f},
                                             {-9, 0.2f, 1},
                                             {9, 0.2f, 1},
                                             {-9, 1.2f, 1},
                                             {9, 1.2f, 1}});
    SceneObject& person = thing("person", {100, 0, 100});
    auto& controller = person.add<CharacterController>(0.2f, 1.2f);
    for (int i = 0; i < 200; ++i) {
        // Freely this would lead 24 units ahead in the 200 steps, so the character keeps pressing
        // on the wall and gets ample chance to creep up.
        controller.move(vec3(0.3f, -20, 6) * 0.02f);
        steps(1);
    }
    EXPECT_NEAR(person.position().y, 0, 0.02f);
    EXPECT_LT(person.position().z, 103);
}

TEST_F(PhysicsTest, ACarPushesAPersonAsideAndHardlyNoticesIt) {
    land();
    SceneObject& person = thing("person", {100, 0, 110});
    person.add<CharacterController>();
    person.add<Listener>();
    RigidBody& car = body("car", {100, 0.55f, 100}, {1.6f, 1, 3}, 1500);
    car.setVelocity({0, 0, 15});
    steps(60);
    EXPECT_FALSE(person.get<Listener>()->contacts.empty());
    EXPECT_GT(person.position().z, 110.5f);
    // The car must lose little to a person it outweighs by far; the rest of the drop from 15 is
    // left to friction with the land.
    EXPECT_GT(car.velocity().z, 5);
}

TEST_F(PhysicsTest, ARagdollFallsAndHoldsTogether) {
    land();
    SceneObject& person = thing("person", {100, 0, 100});
    auto& pelvis = thing("pelvis", {0, 2, 0}, &person).add<RigidBody>(10.0f);
    pelvis.object().add<BoxCollider>(vec3(0.3f, 0.5f, 0.2f));
    std::vector<RigidBody*> limbs;
    // Each offset puts the limb's origin at its joint, and the capsule hangs 0.2 below that. The
    // limbs are children of the pelvis in the scene but bodies of their own, held by the joints.
    for (vec3 side : {vec3(-0.1f, -0.25f, 0), vec3(0.1f, -0.25f, 0), vec3(-0.15f, 0.2f, 0), vec3(0.15f, 0.2f, 0)}) {
        SceneObject& limb = thing("limb", side, &pelvis.object());
        limb.add<CapsuleCollider>(0.06f, 0.4f, vec3(0, -0.2f, 0));
        limbs.push_back(&limb.add<RigidBody>(3.0f));
        limb.add<Joint>(pelvis, vec3(0), vec3(0, -1, 0));
    }
    pelvis.setVelocity({8, 4, 0});
    for (int i = 0; i < 150; ++i) {
        steps(1);
        // The origins start 0.25 to 0.27 from the pelvis and should stay about there while the
        // joints hold. It is checked after each step, since a limb might tear loose and be pulled
        // back before the end.
        for (RigidBody* limb : limbs)
            ASSERT_LT(glm::length(limb->object().position() - pelvis.object().position()), 0.45f) << i;
    }
    EXPECT_LT(pelvis.object().position().y, 0.4f);
    EXPECT_GT(pelvis.object().position().x, 102);
}

}  // namespace
