/// Components of earlier scenes, which the running game has replaced.
#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "collection/prizes/slotWheel.h"
#include "content/content.h"
#include "core/purse.h"
#include "older/GradSprite.h"
#include "older/demoManager.h"
#include "older/lightManager.h"
#include "older/popupSetInput.h"
#include "older/resourceLoader.h"
#include "older/slotController.h"
#include "older/unscaleTimeParticles.h"
#include "older/vegManager.h"
#include "platform/engine.h"
#include "platform/render/light.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"
#include "platform/widgets/spriteImage.h"
#include "services/cameraScript.h"
#include "services/inputReminder.h"
#include "vehicles/vehicleTable.h"
#include "world/Grid.h"

using namespace game;

namespace {

struct Older : testing::Test {
    platform::Engine engine;

    // The base is built first, so this frame has passed before OlderLoader makes its loader.
    Older() { engine.frame(0.01f); }

    // The tag serves as the name too, and the place is relative to the parent. Returning the new
    // part lets calls be nested, as for the lanes of a road.
    static SceneObject& addPart(SceneObject& parent, std::string_view tag, vec3 place = vec3(0)) {
        SceneObject& part = parent.scene().make(std::string(tag), &parent);
        part.setTag(std::string(tag));
        part.setLocalPosition(place);
        part.add<platform::MeshRenderer>();
        return part;
    }
    // Gives the bare address, since the tests ask which texture object a part wears and not what
    // is in it. The part needs a MeshRenderer, as addPart gives it.
    static const platform::Texture* textureOf(const SceneObject& part) {
        return part.get<platform::MeshRenderer>()->look().texture.get();
    }
};

/// A loader with two levels of textures, and one copy of the pieces that the tests ask for.
struct OlderLoader : Older {
    resourceLoader& loader = engine.scene.make("loader").add<resourceLoader>();

    // Eleven textures for each surface make columns 0 to 10 valid. They all come from an empty
    // image, and only their addresses tell them apart.
    OlderLoader() {
        for (std::string_view surface : {"landColor", "riverColor", "riverSideColor", "railsBottom", "Road1"})
            for (int n = 0; n < 11; ++n)
                loader.textures[surface].push_back(std::make_shared<platform::Texture>(platform::Image()));
        engine.resources.add("land", [](SceneObject& piece) {
            piece.add<landColorManager>();
            addPart(piece, "landColor");
        });
        // The order of the parts counts, because the tests fetch them by index: below the banks, 0
        // and 1 are the river sides and 2 is the land.
        engine.resources.add("water", [](SceneObject& piece) {
            piece.add<riverColorManager>();
            addPart(addPart(piece, "banks"), "riverSideColor");
            addPart(*piece.child(0), "riverSideColor");
            addPart(*piece.child(0), "landColor");
        });
        engine.resources.add("road", [](SceneObject& piece) {
            piece.add<roadColorManager>();
            addPart(addPart(piece, "lanes"), "Road1");
        });
        stock("landEmpty", "land");
        stock("waterStraight", "water");
        stock("roadStraight", "road");
        loader.level.resize(2);
        // Comes last, when each stocked pool has its template and amount, for it makes the pieces
        // from them.
        loader.cacheStaticObjects();
    }
    // The kind must already be among the loader's pools, as the result of find is used unchecked.
    // With an amount of one, a test can use up a pool by a single request.
    void stock(std::string_view kind, std::string_view path) {
        PiecePool& pool = loader.pools.find(kind)->second;
        pool.templates = {engine.resources.load(path)};
        pool.amount = 1;
    }
    const platform::Texture* texture(std::string_view surface, int column) {
        return loader.textures[surface][column].get();
    }
};

/// The wheel that only gives vehicles.
TEST_F(Older, WheelPaysWithAVehicle) {
    content::addContent(engine);
    SceneObject& root = engine.scene.make("wheel");
    auto& machine = root.add<slotController>();
    machine.spinningObj = engine.scene.make("drum", &root).add<slotWheel>();
    machine.button = engine.scene.make("knob", &root);
    for (int rarity = 0; rarity < 4; ++rarity)
        machine.kadootjes[rarity] = engine.resources.load("prizes/box" + std::to_string(rarity));
    SceneObject& greyKey = engine.scene.make("winGreyBtn", &root);
    machine.bindFields(root);
    // Enough for one turn, which costs 100, but not for a second.
    earn(engine, 150);
    engine.frame(0.02f);
    EXPECT_FALSE(greyKey.isActive());

    // The second call comes while the first turn is still under way. It must neither pay nor win:
    // 150 - 100 leaves 50 coins, and one vehicle is owned.
    machine.unlockNewCharacter();
    machine.unlockNewCharacter();
    EXPECT_EQ(coins(engine), 50);
    const auto owned = [&] {
        return countOwned(engine.store, vehicleEntries, engine.tables.get<VehicleTable>().counts());
    };
    EXPECT_EQ(owned(), 1) << "paid and won in one";
    EXPECT_EQ(machine.resultText, "new");
    EXPECT_EQ(countNew(engine.store, vehicleEntries, engine.tables.get<VehicleTable>().counts()), 0);
    // 600 frames of 0.02 s are 12 s, in which the turn comes to its end. Only then is the grey
    // button looked at again, with 50 coins left.
    for (int i = 0; i < 600; ++i) engine.frame(0.02f);
    EXPECT_TRUE(greyKey.isActive()) << "the next turn is too dear";
    machine.unlockNewCharacter();
    EXPECT_EQ(coins(engine), 50);
    EXPECT_EQ(owned(), 1);
}

}  // namespace

// The loader's flags hold for the next piece that has a use for them, which then clears them. Land
// uses up haven and beach, water uses up borders, and a road leaves borders alone; so the order of
// the requests below is part of the test.
TEST_F(OlderLoader, HandsOutPiecesInTheColoursOfTheirLevelAndGround) {
    loader.haven = loader.beach = loader.borders = true;
    SceneObject* land = loader.getBasic(1, "landEmpty");
    ASSERT_TRUE(land && land->isActive());
    EXPECT_EQ(textureOf(*land->child(0)), texture("landColor", 10)) << "a harbour comes before a beach";
    EXPECT_FLOAT_EQ(land->child(0)->localPosition().y, -0.85f);
    EXPECT_FALSE(loader.haven || loader.beach);
    EXPECT_TRUE(loader.borders) << "land asks for no border";

    // A level below zero is taken as the first, hence column 0.
    SceneObject* road = loader.getBasic(-3, "roadStraight");
    ASSERT_TRUE(road);
    EXPECT_EQ(textureOf(*road->child(0)->child(0)), texture("Road1", 0));
    EXPECT_TRUE(loader.borders) << "roads leave it for the next piece";

    // The border flag set at the start is still up and now takes effect: the land beside the water
    // gets column 8, while the river sides keep column 1 of their level.
    SceneObject* water = loader.getBasic(1, "waterStraight");
    ASSERT_TRUE(water);
    const SceneObject& banks = *water->child(0);
    EXPECT_EQ(textureOf(*banks.child(0)), texture("riverSideColor", 1));
    EXPECT_EQ(textureOf(*banks.child(2)), texture("landColor", 8));
    EXPECT_NEAR(banks.child(0)->position().y, -0.1855f, 1e-4f) << "the bank at the border lies lower";
    EXPECT_NEAR(banks.child(1)->position().y, 0, 1e-4f) << "only the first";
    EXPECT_FALSE(loader.borders);

    // Pieces are lent, not made on demand: with its single road still active the pool gives null
    // and logs that. Switching the road off is all it takes to give it back, and the same object
    // comes out again.
    EXPECT_FALSE(loader.getBasic(1, "roadStraight")) << "the only one is laid";
    EXPECT_TRUE(engine.log.contains("nog niks gevonden"));
    road->setActive(false);
    EXPECT_EQ(loader.getBasic(1, "roadStraight"), road);
    // Names are matched with their capitals, and an unknown one gives null.
    EXPECT_FALSE(loader.getBasic(1, "RoadStraight"));
    EXPECT_FALSE(loader.getPart("roadStraight"));
}

// Folders count levels from 1 but the loader's list from 0, so currentLevelNumber 1 reads "level2"
// into level[1]. The number of templates found sets the size of the list, which is then filled by
// number: buildings 1 and 3 make two places, for numbers 1 and 2, and the second stays empty.
TEST_F(OlderLoader, LoadsTheTemplatesOfALevelByTheirNumbers) {
    for (const char* path : {"level2/townBuildings/townBuilding1", "level2/townBuildings/townBuilding3",
                             "level2/industrie/industrie1", "level1/industrie/industrie1"})
        engine.resources.add(path, [](SceneObject&) {});
    loader.currentLevelNumber = 1;
    loader.loadLevel();
    const auto& towns = loader.level[1].ofFolder["townBuildings"];
    ASSERT_EQ(towns.size(), 2u);
    EXPECT_TRUE(towns[0]);
    EXPECT_FALSE(towns[1]) << "the second has no number 2";
    // A changed amount shows only after the pieces are cached again.
    loader.pools["industrie"].amount = 2;
    loader.cacheStaticObjects();
    EXPECT_EQ(loader.pools["industrie"].size(), 2);
    EXPECT_TRUE(loader.getBasic(0, "industrie"));
    // Counts from 1 like the folders, so 2 empties level[1].
    loader.unloadLevel(2);
    EXPECT_TRUE(loader.level[1].ofFolder["industrie"].empty());
}

// A piece is 8 wide, from -4 to 4. A landColor4 on its own fills it, but one that follows a
// landColor3 shares the width with it, so the order in which the parts are made matters. If the
// left strip were 3 wide, it would reach from -4 to -1, and the right one would have to be 5 wide
// with its middle at 1.5.
TEST_F(Older, StripsOfLandFillTheirPiece) {
    SceneObject& piece = engine.scene.make("piece");
    auto& colours = piece.add<landColorManager>();
    SceneObject &alone = addPart(piece, "landColor4"), &left = addPart(piece, "landColor3"),
                &right = addPart(piece, "landColor4");
    // The checks hold wherever the seam falls, so they are repeated over many calls.
    for (int n = 0; n < 20; ++n) {
        colours.changeColor(nullptr);
        EXPECT_FLOAT_EQ(alone.localScale().x, 8);
        const float seam = left.localPosition().x + left.localScale().x / 2;
        EXPECT_FLOAT_EQ(left.localPosition().x - left.localScale().x / 2, -4);
        EXPECT_FLOAT_EQ(right.localPosition().x - right.localScale().x / 2, seam);
        EXPECT_FLOAT_EQ(right.localPosition().x + right.localScale().x / 2, 4);
        EXPECT_FLOAT_EQ(right.localPosition().z - right.localScale().z / 2, -4);
    }
}

// Region 1 takes its plants from "cat1", and level 2 from "level3", as folders count levels from
// 1. At the first level nothing is found, so the first caching leaves the list empty.
TEST_F(Older, PlantsOfOneThemeMakeRoomForTheNext) {
    auto& plants = engine.scene.make("plants").add<vegManager>();
    for (const char* path : {"building modules/level3/veg/cat1/stoep/pot", "building modules/level3/veg/cat1/stoep0"})
        engine.resources.add(path, [](SceneObject&) {});
    for (auto& region : plants.regionItems) region.stoepAmount = 3;
    plants.loadInitial();
    plants.cacheItems();
    EXPECT_TRUE(plants.regionItems[1].stoepList.empty());
    plants.switchToLevel(2);
    plants.cacheItems();
    // The length is stoepAmount, not the number of plants on offer, which is two.
    ASSERT_EQ(plants.regionItems[1].stoepList.size(), 3u);
    EXPECT_TRUE(plants.regionItems[0].stoepList.empty()) << "a region without plants";
    // A Ref of its own, because the list may be emptied by the switch; it turns null once the
    // plant is destroyed. Until then the cached plant waits switched off.
    Ref<SceneObject> plant = plants.regionItems[1].stoepList[0];
    EXPECT_FALSE(plant->isActive());
    plants.switchToLevel(0);
    EXPECT_FALSE(plant);
    EXPECT_EQ(plants.loadedLevel, 0);
}

// Near the horizon the angle grows by 1.2 degrees in 0.1 s. At that pace five frames from 175
// would reach 181, so the sun passes 180 on the way, where night begins and the direction turns
// round.
TEST_F(Older, TheSunRisesByDayAndFallsByNight) {
    auto& light = engine.scene.make("light").add<lightManager>();
    light.sunLightSource = engine.scene.make("sun").add<platform::Light>();
    engine.frame(0.01f);
    light.direction = 1;
    light.testAngleLight = 175;
    engine.frame(0.1f);
    EXPECT_NEAR(light.testAngleLight, 176.2f, 0.01f) << "quick at the horizon";
    for (int n = 0; n < 4; ++n) engine.frame(0.1f);
    EXPECT_TRUE(light.isNight());
    EXPECT_LE(light.testAngleLight, 180);
    EXPECT_NEAR(light.sunLightSource->intensity, 0.825f, 0.01f);
    // It is night now, so the angle falls, and by only 0.2 degrees in the same 0.1 s.
    light.testAngleLight = 90;
    engine.frame(0.1f);
    EXPECT_NEAR(light.testAngleLight, 89.8f, 0.01f) << "slow at the zenith";
}

// With this grid the way around is 800 units along x: 400 turns the globe by 180 degrees, and 800
// brings it back to where it was.
TEST_F(Older, TheGlobeTurnsOnceAroundWithThePlayerAndKeepsItsTilt) {
    auto& light = engine.scene.make("light").add<lightManager>();
    SceneObject &waiting = engine.scene.make("waiting"), &globe = engine.scene.make("globe light"),
                &car = engine.scene.make("car");
    waiting.setActive(false);  // only their values are asked for
    light.levelGenerator = waiting.add<Grid>();
    light.levelGenerator->gridSizeX = 80;
    light.levelGenerator->mapEdgeSize = 20;
    light.mainCamera = waiting.add<cameraScript>();
    light.mainCamera->mainCar = car;
    light.globeLight = globe;
    globe.setLocalRotation(platform::rotationOf(30, 0, 10));
    // Without a turning of its own, the globe's angle depends on the car's place alone.
    light.earthRotationSpeed = 0;
    engine.frame(0.01f);
    // A frame moves the sun on, so direction and angle are set anew each time and the three
    // readings differ only in x.
    auto anglesAt = [&](float x) {
        light.direction = 1;
        light.testAngleLight = 90;
        car.setPosition({x, 0, 0});
        engine.frame(0.01f);
        return platform::anglesOf(globe.localRotation());
    };
    const vec3 home = anglesAt(0), half = anglesAt(400), round = anglesAt(800);
    EXPECT_NEAR(std::abs(half.y - home.y), 180, 0.1f);
    EXPECT_NEAR(std::abs(platform::angleBetween(home.y, round.y)), 0, 0.1f);
    EXPECT_NEAR(round.x, 30, 0.1f);
    EXPECT_NEAR(round.z, 10, 0.1f);
}

// The street is 48 by 16 cells of 8 units, 768 in all. A piece at x 16, z 24 fills cell (2, 3),
// and the set counts a cell once even if pieces overlap.
TEST_F(Older, TheDemoStreetLeavesNoHoleInTheGround) {
    auto& demo = engine.scene.make("demo").add<demoManager>();
    for (const char* piece :
         {"roadRecht", "roadCross", "stoepTsplit2x2", "stoepRecht", "stoepCorner", "stoepTsplit", "stoepCross", "land",
          "water", "waterBridge", "stoepBridge", "trein", "stoepTrein", "roadTrein", "treinBridge"}) {
        // The common tag lets the test gather whatever build has laid, of any kind.
        engine.resources.add(piece, [](SceneObject& root) { root.setTag("ground"); });
        demo.pieces[piece] = engine.resources.load(piece);
    }
    for (uint64_t seed = 1; seed <= 20; ++seed) {
        engine.random.reseed(seed);
        demo.build();
        std::set<std::pair<int, int>> cells;
        int crossings = 0;
        for (SceneObject* piece : engine.scene.allTagged("ground")) {
            cells.emplace(std::lround(piece->position().x / 8), std::lround(piece->position().z / 8));
            crossings += piece->name == "roadCross";
            // Cleared away before the next seed, whose count would otherwise include this street.
            piece->destroy();
        }
        engine.frame(0.01f);
        // Fewer than 100 missing cells in groups of four allow up to 24 large buildings. Should
        // there be more than 768 cells, the unsigned difference wraps to a huge number and fails
        // the limit too.
        const size_t missing = 48 * 16 - cells.size();  // under large buildings, four cells each
        EXPECT_EQ(missing % 4, 0u) << seed;
        EXPECT_LT(missing, 100u) << seed;
        EXPECT_EQ(crossings, 3 * 4) << seed;
    }
}

// A car covers 1 unit in the frame of 0.1 s, and the street is 220 long. Direction 0 goes towards
// lower z: 0.5 - 1 = -0.5, and 220 more gives 219.5. Direction 2 does the reverse, 219.5 + 1 - 220
// = 0.5. The last case is far from either end and just moves from 100 to 101.
TEST_F(Older, CarsOfTheDemoStreetBeginAnewAtItsOtherEnd) {
    auto& car = engine.scene.make("car").add<demoTrafficController>();
    const struct {
        int richting;
        float yaw;
        vec3 from, to;
    } cases[] = {{0, 0, {3, 0, 0.5f}, {3, 0, 219.5f}},
                 {1, 90, {0.5f, 0, 3}, {219.5f, 0, 3}},
                 {2, 180, {3, 0, 219.5f}, {3, 0, 0.5f}},
                 {3, -90, {100, 0, 3}, {101, 0, 3}}};
    for (const auto& loop : cases) {
        car.richting = loop.richting;
        car.object().setPose(loop.from, platform::yawRotation(loop.yaw));
        engine.frame(0.1f);
        EXPECT_LT(glm::distance(car.object().position(), loop.to), 0.01f) << loop.richting;
    }
}

// Scaled time stands still, yet 30 frames are half a second of real time. About 5 particles fly by
// then, and none has reached its lifetime of 1 s.
TEST_F(Older, EffectsOfTheInterfaceGoOnInThePause) {
    auto& effect = engine.scene.make("effect").add<platform::ParticleSystem>();
    effect.lifetime = 1;
    effect.object().add<unscaleTimeParticles>();
    engine.clock.setScale("pause", 0);
    for (int i = 0; i < 30; ++i) engine.frame(1 / 60.0f);
    const size_t flying = effect.particles().size();
    EXPECT_NEAR(static_cast<double>(flying), 5, 2);
}

TEST_F(Older, AGradientBecomesAPicture) {
    auto& picture = engine.scene.make("picture").add<platform::SpriteImage>();
    auto& sprite = picture.object().add<GradSprite>();
    sprite.gradient.keys = {{0, {1, 0, 0}}, {1, {0, 0, 1}}};
    engine.frame(1 / 60.0f);
    ASSERT_TRUE(picture.sprite);
    EXPECT_EQ(picture.sprite->texture->image().at(0, 0), (Colour{255, 0, 0, 255}));
    // Pixel 32 lies halfway between the keys, where red and blue are 0.5 each: 127.5, rounded to
    // 128.
    EXPECT_EQ(picture.sprite->texture->image().at(32, 0), (Colour{128, 0, 128, 255}));
}

TEST_F(Older, APopUpTakesTheSelectionFromControllersOnly) {
    SceneObject& object = engine.scene.make("reminder");
    object.setTag("inputReminder");
    auto& reminder = object.add<inputReminder>();
    const auto selected = [&] { return engine.interface.selection.get(); };
    SceneObject& popUp = engine.scene.make("pop-up");
    // Switched off while it is put together, so that it opens only when objectToSelect is set. The
    // selection is made on opening and taken back on closing, which is why the test closes it
    // before changing lsaInput.
    popUp.setActive(false);
    auto& selector = popUp.add<popupSetInput>();
    selector.objectToSelect = engine.scene.make("ok");
    popUp.setActive(true);
    EXPECT_EQ(selected(), nullptr);
    popUp.setActive(false);
    reminder.lsaInput = true;
    popUp.setActive(true);
    EXPECT_EQ(selected(), selector.objectToSelect);
    popUp.setActive(false);
    EXPECT_EQ(selected(), nullptr);
}
