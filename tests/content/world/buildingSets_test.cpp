/*
 * Builds streets and houses from the sets of each theme and checks what a run relies on: size,
 * colliders, tags, equal choices in a match, loose things that stand until hit, and traffic lights
 * that match the phase. The fixture adds the content to an engine and sets up one module builder;
 * tests then load a theme and ask the builder for objects, or spawn templates directly. Physics
 * and scene share that engine, so a frame is run after loading or moving things before rays are
 * cast.
 */
#include "content/world/buildingSets.h"

#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "content/content.h"
#include "content/world/themes.h"
#include "content/world/worldPieces.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/physics/collider.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/meshRenderer.h"
#include "run/gameManager.h"
#include "world/building/moduleBuilderScript.h"
#include "world/building/trafficLight.h"

using namespace game;
using platform::Bounds;
using platform::MeshRenderer;

namespace {

class BuildingSets : public testing::Test {
protected:
    // Content goes in first, so that it is there when the builder is set up.
    BuildingSets() {
        content::addContent(engine);
        SceneObject& workshop = engine.scene.make("moduleBuilder");
        builder = workshop.add<moduleBuilderScript>();
        content::setUpModuleBuilder(*builder);
    }

    // The first theme has to go through loadInitial, with activeLevel set beforehand. Once
    // levelCached holds, switchToLevel takes over.
    void load(int theme) {
        if (builder->levelCached)
            builder->switchToLevel(theme);
        else
            builder->activeLevel = theme, builder->loadInitial();
        engine.frame(0.02f);
    }

    /// What an object fills, seen from itself.
    static Bounds extentOf(SceneObject& object) {
        // Starts inside out, so that the first vertex sets both ends. An object without vertices
        // stays that way and fails the check that its bottom is at or below 0.
        Bounds all{vec3(1e9f), vec3(-1e9f)};
        for (auto* renderer : object.allInChildren<MeshRenderer>())
            for (const platform::MeshVertex& vertex : renderer->mesh->vertices) {
                // Through world space and back, which brings the vertices of nested parts into the
                // object's own axes and takes out the rotation it was built with.
                const vec3 place = object.toLocal(renderer->object().toWorld(vertex.position));
                for (int axis = 0; axis < 3; ++axis) {
                    all.min[axis] = std::min(all.min[axis], place[axis]);
                    all.max[axis] = std::max(all.max[axis], place[axis]);
                }
            }
        return all;
    }

    // Declared before the builder, so it is destroyed after the reference to it.
    platform::Engine engine;
    Ref<moduleBuilderScript> builder;
};

/// Houses must stand on the ground, inside their plot, and stop a car; streets are seen from above at an angle.
TEST_F(BuildingSets, BuildsHousesOnEveryIsland) {
    constexpr float eaves = 1.5f, angledHeight = 13.2f;
    // Set before the first theme is loaded, so that building happens under the angled view.
    engine.store.set("angleView", 1);
    for (int theme = 0; theme < content::themeCount; ++theme) {
        load(theme);
        for (int region : {Region::city, Region::town, Region::innerCountryside})
            for (int row = 0; row < 12; ++row) {
                SCOPED_TRACE("theme " + std::to_string(theme) + " region " + std::to_string(region));
                SceneObject* house = builder->buildSimpleBuildingAtLocation(region, 0, row * 2, vec3(0, 90, 0));
                ASSERT_TRUE(house && house->child(0));
                const Bounds extent = extentOf(*house);
                const vec3 middle = region == Region::city ? vec3(4, 0, -4) : vec3(0);
                // A city plot reaches 8 + 1.5 = 9.5 from its middle, so x may run from -5.5 to
                // 13.5. Elsewhere the middle is the origin and the limit 5.5 either way.
                const float half = (region == Region::city ? 8 : 4) + eaves;
                EXPECT_LE(extent.min.y, 0);
                EXPECT_LT(extent.max.y, angledHeight);
                EXPECT_GT(extent.min.x, middle.x - half);
                EXPECT_LT(extent.max.x, middle.x + half);
                EXPECT_GT(extent.min.z, middle.z - half);
                EXPECT_LT(extent.max.z, middle.z + half);
                EXPECT_TRUE(house->getInChildren<platform::BoxCollider>());
                house->destroy();
            }
    }
}

TEST_F(BuildingSets, TowersOfVillasStopCarsToo) {
    engine.scene.spawn(engine.resources.load("building modules/level1/region1/buildingType4/bottomSym/1"));
    engine.frame(0.02f);
    // A ray at height 0.7 from x = -4 to x = -2 must meet something solid.
    EXPECT_TRUE(engine.physics.raycast(vec3(-4, 0.7f, -1.6f), vec3(1, 0, 0), 2));
}

/// A thing that is not tagged would never be given back.
TEST_F(BuildingSets, OffersSmallObjectsOfEveryKindThatPiecesAskFor) {
    // Pairs of a region and a kind of object; each theme has to offer them all.
    constexpr std::pair<int, const char*> asked[] = {
        {0, "stoep"}, {0, "stoepVB"},  {0, "weg"},   {0, "stoplicht"}, {1, "stoep"}, {1, "land"},
        {1, "weg"},   {1, "parkLane"}, {1, "spoor"}, {2, "stoep"},     {2, "land"},  {2, "stoplicht"},
        {3, "land"},  {3, "weg"},      {3, "spoor"}, {3, "stoplicht"},
    };
    for (int theme = 0; theme < content::themeCount; ++theme) {
        load(theme);
        for (auto [region, kind] : asked) {
            SceneObject* thing = builder->getObjectFromList(region, kind);
            ASSERT_TRUE(thing) << kind << " in region " << region << " of theme " << theme;
            EXPECT_TRUE(thing->hasTag("smallObject")) << kind;
            thing->setActive(false);
        }
    }
}

/// Players of a match would else run into things that the others do not see.
TEST_F(BuildingSets, AreTheSameForAllPlayersOfAMatch) {
    engine.scene.isMatch = true;
    // Each player comes with a different seed, which loading may use up as it likes. After the
    // reseed to 5 the next eight choices must agree, so they may not depend on the order or
    // content left behind by loading.
    auto thingsOf = [&](uint64_t player) {
        engine.tileRandom.reseed(player);
        builder->loadInitial();
        engine.frame(0.02f);
        engine.tileRandom.reseed(5);  // as the builder does for a cell
        std::vector<const platform::Mesh*> things;
        for (int n = 0; n < 8; ++n)
            things.push_back(
                builder->getObjectFromList(Region::town, "stoep")->getInChildren<MeshRenderer>()->mesh.get());
        return things;
    };
    EXPECT_EQ(thingsOf(1), thingsOf(2));
}

/// Lamps, bins and bicycles must not fall over before somebody hits them, and must fly when somebody does.
TEST_F(BuildingSets, LooseThingsStandUntilTheyAreHit) {
    SceneObject& floor = engine.scene.make("floor");
    // The top lies at height 0 and reaches from x = -100 to 3900, enough for 243 things at 16
    // apart.
    floor.add<platform::BoxCollider>(vec3(4000, 1, 100), vec3(1900, -0.5f, 0));
    constexpr float apart = 16;
    std::vector<std::pair<Ref<SceneObject>, vec3>> loose;
    float x = 0;
    for (int region : {1, 3})
        for (const char* kind : {"stoep", "stoepVB", "weg", "land", "spoor", "parkLane"})
            for (platform::Template thing :
                 engine.resources.loadAll("building modules/level3/region" + std::to_string(region) + "/veg/" + kind)) {
                SceneObject* object = engine.scene.spawn(thing, vec3(x += apart, 0, 0));
                // A thing may hold several bodies, and the resting place of each is noted
                // separately.
                for (auto* body : object->allInChildren<platform::RigidBody>())
                    loose.emplace_back(body->object(), body->object().position());
            }
    // Four seconds, long enough for something unstable to tip or slide.
    for (int frame = 0; frame < 100; ++frame) engine.frame(0.04f);
    for (auto& [thing, place] : loose) {
        EXPECT_LT(glm::distance(thing->position(), place), 0.15f) << thing->parent()->name << " " << thing->tag();
        // An upward axis of 0.99 allows a lean of about 8 degrees.
        EXPECT_GT(thing->up().y, 0.99f) << thing->parent()->name << " " << thing->tag();
    }
    // From the road, to which the first thing is the nearest.
    SceneObject& car = engine.scene.make("car");
    // Starts 5 beyond the first thing and drives towards lower x, away from the others. With its
    // length of 4 the front is 3 away, which takes 0.2 of the 1.2 seconds at speed 15.
    car.setPosition(loose[0].second + vec3(5, 0.7f, 0));
    car.add<platform::BoxCollider>(vec3(4, 1, 1.8f));
    car.add<platform::RigidBody>(1500.0f).setVelocity(vec3(-15, 0, 0));
    for (int frame = 0; frame < 30; ++frame) engine.frame(0.04f);
    EXPECT_GT(glm::distance(loose[0].first->position(), loose[0].second), 2);
    // The car must get 3 past the spot, 8 from its start, so the thing may not stop it like a
    // wall.
    EXPECT_LT(car.position().x, loose[0].second.x - 3) << "a car drives on";
}

/// Drivers look for the line across their lane, and the lamps must tell what they obey.
TEST_F(BuildingSets, TrafficLightsShowThePhaseOfTheirRoad) {
    auto& run = engine.scene.make("run");
    // The manager stands in the scene under its tag before the light is fetched; its
    // allowedDirection is what the lamps are to show.
    run.setTag("gameManager");
    auto& manager = run.add<gameManager>();
    load(0);
    SceneObject& light = *builder->getObjectFromList(Region::town, "stoplicht");
    auto& lamps = *light.get<trafficLight>();
    // Opposite directions are one road, so yaw 90 is green in phase 270. A phase 5 short of a
    // direction is amber for that road and red for the crossing one: 85 gives amber at yaw 270 and
    // red at yaw 0.
    const struct {
        float yaw;
        int allowed;
        const char* shining;
    } cases[] = {{0, 0, "green"}, {180, 180, "green"}, {0, 90, "red"}, {90, 270, "green"},
                 {90, 0, "red"},  {0, -5, "amber"},    {0, 85, "red"}, {270, 85, "amber"}};
    for (const auto& row : cases) {
        light.setRotation(platform::yawRotation(row.yaw));
        manager.allowedDirection = row.allowed;
        // Called directly, so the lamps are updated without a step of the physics.
        lamps.onFrame();
        // The two lamps that are not named must be off, so a light showing two colours fails.
        for (const char* name : {"green", "amber", "red"})
            EXPECT_EQ(light.findNamed(name)->isSwitchedOn(), std::string_view(name) == row.shining)
                << name << " at yaw " << row.yaw << ", phase " << row.allowed;
    }

    // The loop leaves the light turned by 270 degrees. It is put back at the origin, so that the
    // rays below can use its own coordinates.
    light.setRotation(platform::noRotation);
    light.setPosition(vec3(0));
    engine.frame(0.02f);
    // Looks 5 far for the layer of traffic lights alone, and includes triggers, as the line may be
    // one that cars pass through.
    auto meets = [&](vec3 from, vec3 direction) {
        return engine.physics.raycast(from, direction, 5, platform::layerBit(stoplicht), platform::Triggers::seen);
    };
    // The rays run from z = 3 to z = -2, and the line must span x from 5.5 to 10.5 but not reach
    // 14.
    for (float x : {5.5f, 8.0f, 10.5f}) EXPECT_TRUE(meets(vec3(x, 0.75f, 3), vec3(0, 0, -1))) << x;
    EXPECT_FALSE(meets(vec3(14, 0.75f, 3), vec3(0, 0, -1))) << "the lane that leaves the junction";
    const auto line = meets(vec3(8, 0.75f, 3), vec3(0, 0, -1));
    EXPECT_TRUE(line.hasTag("stoplicht"));
    // The parent of the line that is hit must be mirrored along x.
    EXPECT_EQ(line.collider->object().parent()->localScale().x, -1);
}

}  // namespace
