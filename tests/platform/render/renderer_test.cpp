/*
 * Draws real pictures into a hidden window and checks single pixels of them. A test fills the
 * engine's scene, calls draw(), which renders and copies the result into the fixture's picture,
 * and then reads it through colourAt() or picture.at(). Changes to the scene show up in the checks
 * only after another draw(). Many tests concern the window that opens in things hiding the
 * camera's subject: they compare a pixel with and without a subject, so that the expected value
 * doesn't depend on exact lighting.
 */
#include "platform/render/renderer.h"

#include <gtest/gtest.h>

#include "platform/device/window.h"
#include "platform/engine.h"
#include "platform/render/camera.h"
#include "platform/render/canvasRenderer.h"
#include "platform/render/lamps.h"
#include "platform/render/light.h"
#include "platform/render/lineRenderer.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"

using namespace platform;

namespace {

constexpr vec3 farOut{15000, 0, 15990};  // pictures must be as steady here as near the origin

/// Looks at a spot far out on the map from above, one unit to 20 pixels, north up.
struct RendererTest : testing::Test {
    // The members are initialised in this order and destroyed in reverse: the window needs the
    // engine's device, and the renderer and camera need the engine, so the engine has to come
    // first.
    Engine engine;
    std::unique_ptr<Window> window =
        Window::open({.width = 200, .height = 100, .visible = false}, engine.device, engine.log);
    std::unique_ptr<Renderer> renderer = std::make_unique<Renderer>(engine.stage);
    Camera& camera = addCamera();

    Camera& addCamera() {
        SceneObject& object = engine.scene.make("camera");
        object.setPose(farOut + vec3(0, 50, 0), rotationOf(90, 0));
        Camera& added = object.add<Camera>();
        added.orthographic = true;
        // Half the height of the view: 5 units fill 100 pixels, 20 for each unit. A point x east
        // and z north of farOut appears at pixel (100 + 20x, 50 - 20z), so x = 3 is at column 160
        // and z = 1.5 at row 20.
        added.size = 2.5f;
        added.background = {0, 0, 0, 1};
        return added;
    }

    // Puts the middle of the block's underside at the given place, relative to farOut. The size
    // goes into the mesh itself, while tests that call setLocalScale() stretch the object instead.
    MeshRenderer& addBlock(vec3 place, vec4 colour, vec3 size = vec3(1)) {
        SceneObject& object = engine.scene.make("block");
        object.setPosition(farOut + place);
        ModelBuilder m;
        m.wedge(0, {0, 0, 0}, size);
        showModel(object, m.build(), makeMaterial(nullptr));
        object.get<MeshRenderer>()->material().colour = colour;
        return *object.get<MeshRenderer>();
    }

    /// "r", "g", "b", "w" or "." for black.
    char colourAt(int x, int y) {
        Colour c = picture.at(x, y);
        bool r = c.red > 60, g = c.green > 60, b = c.blue > 60;
        // The first strong channel decides unless all three are strong, so red tinted with green
        // or blue still counts as 'r'. Tests that care about the tint read the channel itself.
        return r && g && b ? 'w' : r ? 'r' : g ? 'g' : b ? 'b' : '.';
    }
    void draw() {
        renderer->draw();
        EXPECT_TRUE(renderer->isSound());
        picture = renderer->picture();
    }
    Image picture;
};

constexpr vec4 red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};

}  // namespace

TEST_F(RendererTest, RightIsRightAndMirroredThingsAreNotInsideOut) {
    addBlock({3, 0, 0}, red);
    addBlock({0, 0, 1.5f}, green);
    // A scale of -1 turns the winding of the triangles round, so the renderer has to allow for it
    // when it tells front from back.
    addBlock({-3, 0, 0}, blue).object().setLocalScale({-1, 1, 1});
    draw();
    EXPECT_EQ(colourAt(160, 50), 'r');
    EXPECT_EQ(colourAt(100, 20), 'g');
    EXPECT_EQ(colourAt(40, 50), 'b');
    EXPECT_EQ(colourAt(100, 50), '.');
}

TEST_F(RendererTest, TheSunThrowsShadows) {
    SceneObject& sun = engine.scene.make("sun");
    // The light falls eastwards at 45 degrees, so a shadow moves 1 east for each unit of height.
    // The raised box spans x from -1.5 to -0.5 and heights 1 to 2, which puts its shadow between
    // -0.5 and 1.5. Column 110 is x = 0.5, inside it; column 150 is x = 2.5, beyond it.
    sun.setRotation(rotationOf(45, 90));
    sun.add<Light>();
    engine.stage.ambient = vec3(0.2f);
    SceneObject& ground = engine.scene.make("ground");
    ground.setPosition(farOut);
    ModelBuilder m;
    m.box(0, {0, -1, 0}, {20, 1, 20});
    m.box(0, {-1, 1, 0}, {1, 1, 1});
    showModel(ground, m.build(), makeMaterial(nullptr));
    draw();
    EXPECT_EQ(colourAt(110, 50), '.');  // 1 to 2 high, so its shadow begins 1 beside it
    EXPECT_EQ(colourAt(150, 50), 'w');
    EXPECT_EQ(colourAt(110, 80), 'w');
}

TEST_F(RendererTest, EachSideOfARoundThingHasOneColour) {
    SceneObject& sun = engine.scene.make("sun");
    sun.setRotation(rotationOf(45, 0));
    sun.add<Light>();
    engine.stage.ambient = vec3(0.2f);
    ModelBuilder m;
    m.cylinder(0, {0, 0, 0}, 1.5f, 8, Axis::x, 8);
    SceneObject& drum = engine.scene.make("drum");
    drum.setPosition(farOut);
    showModel(drum, m.build(), makeMaterial(nullptr));
    draw();
    // Each pair takes opposite ends of the drum and opposite sides of its middle line, so a shade
    // that changed along a side or between its two triangles would show as a difference.
    EXPECT_EQ(picture.at(50, 45).red, picture.at(150, 55).red);
    EXPECT_EQ(picture.at(50, 55).red, picture.at(150, 45).red);
}

TEST_F(RendererTest, TheSubjectShowsThroughWhatStandsBeforeIt) {
    SceneObject& hidden = addBlock({0, 0, 0}, red).object();
    addBlock({0, 5, 0}, green).object().setLocalScale({6, 1, 6});
    draw();
    EXPECT_EQ(colourAt(100, 50), 'g');
    camera.subject = hidden;
    addCamera().viewport = {0, 0, 0.1f, 0.1f};  // a map in the corner, which leaves the window open
    // The second picture checks that what the corner camera did in the first one doesn't close the
    // window.
    for (int pictures = 0; pictures < 2; ++pictures) draw();
    EXPECT_EQ(colourAt(100, 50), 'r');
    EXPECT_EQ(colourAt(50, 50), 'g');
    hidden.setPosition(farOut + vec3(0, 8, 0));  // now above it, and plainly lit
    draw();
    EXPECT_EQ(colourAt(100, 50), 'r');
}

TEST_F(RendererTest, TheWindowIsSteadyWhereTheSubjectPassesOneThingAfterAnother) {
    camera.subject = addBlock({0, 0, 0}, red).object();
    // A first picture with the subject in plain view. Elsewhere a window is open in the first
    // picture of a new subject; here it has to start closed so that its opening takes time.
    draw();
    SceneObject& roof = addBlock({0, 5, 0}, green, {6, 1, 6}).object();
    // Shows or removes the roof, then lets the given number of frames of 0.05 seconds pass, with a
    // picture after each. The engine's time has to move on, since the window opens and closes over
    // time: 0.05 seconds under the roof are too short to open it, a gap of 0.15 doesn't close it,
    // and one of 0.6 does.
    const auto drawAfter = [&](int frames, bool isHidden) {
        roof.setActive(isHidden);
        for (; frames > 0; --frames) {
            engine.frame(0.05f);
            draw();
        }
    };
    drawAfter(1, true);  // a post
    EXPECT_EQ(colourAt(100, 50), 'g');
    drawAfter(10, true);
    EXPECT_EQ(colourAt(100, 50), 'r');
    drawAfter(3, false);  // a gap
    drawAfter(1, true);
    EXPECT_EQ(colourAt(100, 50), 'r');
    drawAfter(12, false);
    drawAfter(1, true);
    EXPECT_EQ(colourAt(100, 50), 'g');
}

TEST_F(RendererTest, AWindowOpensInALowHeapThatTheSubjectStandsIn) {
    SceneObject& car = addBlock({0, 0, 0}, red).object();
    car.setLocalScale({3, 0.5f, 3});
    // Heap and car have the same foot, so the heap surrounds the car instead of floating above it
    // like a roof.
    addBlock({0, 0, 0}, green, {8, 2, 8});
    camera.subject = car;
    draw();
    EXPECT_EQ(colourAt(100, 50), 'r');
}

TEST_F(RendererTest, AWindowOpensInARoofOverTheNoseOfTheSubject) {
    SceneObject& car = addBlock({0, 0, 0}, red).object();
    car.setLocalScale({1, 1, 4});
    // The car reaches from z = -2 to 2 and the roof from 0.5 to 3.5, so the middle of the car is
    // in view while its nose is hidden. Row 25 is z = 1.25, over the nose.
    addBlock({0, 5, 2}, green).object().setLocalScale({6, 1, 3});  // over what lies beyond 0.5
    draw();
    ASSERT_EQ(colourAt(100, 25), 'g');
    camera.subject = car;
    draw();
    EXPECT_EQ(colourAt(100, 25), 'r');
}

TEST_F(RendererTest, OnlyTheNearestOfSeveralRoofsTintsTheWindow) {
    camera.subject = addBlock({0, 0, 0}, red).object();
    addBlock({0, 8, 0}, blue, {6, 1, 6});
    draw();
    ASSERT_EQ(colourAt(100, 50), 'r');
    const int before = picture.at(100, 50).green;
    // Seen from above, the blue roof at 8 is the nearer one. This green roof lies below it and
    // must add nothing to the green channel of the window.
    addBlock({0, 5, 0}, green, {6, 1, 6});
    draw();
    EXPECT_EQ(picture.at(100, 50).green, before);
}

TEST_F(RendererTest, WhatHidesTheSubjectTintsWaterBehindItToo) {
    SceneObject& swimmer = addBlock({0, 0, 0}, red).object();
    addBlock({0, -1, 0}, blue, {20, 0.1f, 20}).material().surface = Surface::water;
    draw();
    ASSERT_EQ(colourAt(120, 50), 'b');
    const int before = picture.at(120, 50).green;
    addBlock({0, 5, 0}, green, {6, 1, 6});
    camera.subject = swimmer;
    draw();
    EXPECT_EQ(colourAt(100, 50), 'r');
    // Column 120 is x = 1, beside the swimmer but under the roof, which reaches x = 3. More green
    // there means that the tint was laid over the water as well.
    EXPECT_GT(picture.at(120, 50).green, before + 15);
}

TEST_F(RendererTest, AWallThatTheSubjectStandsBeforeStaysSolidInTheWindow) {
    // Looking north and down at 45 degrees, the picture shows height and northward distance alike:
    // a point is about 14 pixels above the middle for each unit of y + z. Row 18 is therefore y +
    // z = 2.26, which is on the green wall and above the blue block, whose highest point is at
    // 1.5.
    camera.object().setPose(farOut + vec3(0, 50, -50), rotationOf(45, 0));
    SceneObject& walker = addBlock({0, 0, 0}, red).object();
    addBlock({0, 0, 2}, green, {12, 3, 1});
    addBlock({0, 2, -3}, blue, {1.2f, 2, 1});
    draw();
    ASSERT_EQ(colourAt(100, 50), 'b');
    ASSERT_EQ(colourAt(110, 18), 'g');
    const int before = picture.at(110, 18).green;
    camera.subject = walker;
    draw();
    EXPECT_EQ(colourAt(100, 50), 'r');
    EXPECT_EQ(picture.at(110, 18).green, before);
}

TEST_F(RendererTest, AWindowOpensInAShelterThatAWalkerStandsRightBehind) {
    camera.object().setPose(farOut + vec3(0, 50, -50), rotationOf(45, 0));
    SceneObject& walker = addBlock({0, 0, 0}, red, {0.4f, 1.2f, 0.4f}).object();
    // The shelter's back is at z = -0.45 and the walker begins at -0.2, so just 0.25 lies between
    // them. Even so the shelter counts as standing before the walker.
    addBlock({0, 0, -0.5f}, green, {2, 2.4f, 0.1f});
    draw();
    const int before = picture.at(100, 43).red;
    camera.subject = walker;
    draw();
    EXPECT_GT(picture.at(100, 43).red, before + 60);
}

TEST_F(RendererTest, NoWindowOpensInWhatOnlyStandsAroundTheSubject) {
    camera.subject = addBlock({0, 0, 0}, red).object();
    SceneObject& yard = engine.scene.make("yard");
    yard.setPosition(farOut + vec3(0, 5, 0));
    ModelBuilder m;
    // Both walls belong to one mesh, whose bounds also cover the gap between them, where the
    // subject is in plain view. Bounds alone would wrongly call the subject hidden. Column 122 is
    // x = 1.1, just inside the eastern wall.
    for (float side : {-1.5f, 1.5f}) m.box(0, {side, 0, 0}, {1, 1, 6});
    showModel(yard, m.build(), makeMaterial(nullptr));
    draw();
    EXPECT_EQ(colourAt(100, 50), 'r');
    const int wall = picture.at(122, 50).red;
    camera.subject = nullptr;
    draw();
    EXPECT_EQ(wall, picture.at(122, 50).red);
}

TEST_F(RendererTest, NoWindowOpensInAWallThatTheSubjectOnlyTouches) {
    const auto build = [&](vec3 foot, vec3 size) -> SceneObject& {
        SceneObject& object = engine.scene.make("box");
        object.setPosition(farOut);
        ModelBuilder m;
        m.box(0, foot, size);
        showModel(object, m.build(), makeMaterial(nullptr));
        return object;
    };
    SceneObject& walker = build({0, 0, 0}, {1, 4, 1});
    // The wall begins at z = 7.6 - 7 = 0.6, a mere 0.1 from the walker's side at 0.5. Row 30 is z
    // = 1, on top of the wall.
    build({0, 0, 7.6f}, {12, 2.7f, 14});
    draw();
    const int before = picture.at(100, 30).red;
    camera.subject = walker;
    draw();
    EXPECT_EQ(picture.at(100, 30).red, before);
}

TEST_F(RendererTest, NoWindowOpensForAWalkerWhoseMiddleShows) {
    camera.subject = addBlock({0, 0, 0}, red).object();
    // The walker ends at z = 0.5, so a strip of 0.2 is hidden. Row 40 lies at that edge and has to
    // stay green, unlike in the test with the car's nose, where far more is covered.
    addBlock({0, 5, 1.8f}, green, {6, 1, 3});  // over what lies beyond 0.3
    draw();
    EXPECT_EQ(colourAt(100, 50), 'r');
    EXPECT_EQ(colourAt(100, 40), 'g');
}

TEST_F(RendererTest, AWindowOpensWhereABodyLiesAndNotWhereItWasHit) {
    SceneObject& walker = engine.scene.make("walker");
    walker.setPosition(farOut);
    // The walker's own object has no mesh and stays at x = 0, while the body hangs on it at x = 3.
    // Both places have a roof, so the picture tells which of them the window follows.
    addBlock({3, 0, 0}, red).object().setParent(&walker);
    for (const float x : {0.0f, 3.0f}) addBlock({x, 5, 0}, green, {2, 1, 2});
    camera.subject = walker;
    draw();
    EXPECT_EQ(colourAt(100, 50), 'g');
    EXPECT_EQ(colourAt(160, 50), 'r');
}

TEST_F(RendererTest, WhatHidesNothingInTheWindowStaysSolid) {
    SceneObject& car = addBlock({0, 0, 0}, red).object();
    car.setLocalScale({1, 1, 6});
    addBlock({0, 5, 0}, green).object().setLocalScale({1.5f, 1, 6});
    SceneObject& other = addBlock({0, 0, 0}, blue).object();
    // Column 150 is x = 2.5, the middle of the blue block, which is clear of the car's width of 1.
    // At 1.5 it is higher than the car but below the roof; at 5 it is level with the roof.
    for (const float height : {1.5f, 5.0f}) {  // another car beside it, the top of a tree
        other.setPosition(farOut + vec3(2.5f, height, 0));
        camera.subject = nullptr;
        draw();
        ASSERT_EQ(colourAt(100, 50), 'g');
        const int before = picture.at(150, 50).blue;
        camera.subject = car;
        draw();
        EXPECT_EQ(colourAt(100, 50), 'r');
        EXPECT_EQ(picture.at(150, 50).blue, before) << height;
    }
}

TEST_F(RendererTest, TheGroundStaysWholeWhereTheSubjectSinks) {
    SceneObject& car = addBlock({0, -1.5f, 0}, red).object();
    // The slab fills heights from -0.2 to 0 and the car's top is at -0.5, so the subject is wholly
    // under the ground, and no window may open there.
    addBlock({0, -0.2f, 0}, green).object().setLocalScale({6, 0.2f, 6});
    camera.subject = car;
    draw();
    EXPECT_EQ(colourAt(100, 50), 'g');
}

TEST_F(RendererTest, WhatShinesInAModelLightsTheGroundInTheDark) {
    LampLights lights;
    // The 3 ties three things together: this lamp light, the palette slot that glows and the slot
    // of the small box. The light needs the glow as well, for it goes out when the slot is painted
    // dark at the end.
    lights[3] = {.colour = vec3(1), .reach = 2};
    engine.tables.set(lights);
    engine.stage.ambient = vec3(0.1f);
    auto palette = std::make_shared<Texture>(Texture::paletteSlots, 1, Colour{200, 200, 200, 255});
    palette->edit().at(3, 0) = glowing({255, 255, 255}, 1, Shines::inTheDark);
    ModelBuilder m;
    m.box(0, {0, -1, 0}, {20, 1, 20});
    m.box(3, {0, 0.5f, 0}, {0.2f, 0.2f, 0.2f});
    SceneObject& street = engine.scene.make("street");
    street.setPosition(farOut);
    showModel(street, m.build(), makeMaterial(palette));
    draw();
    EXPECT_EQ(colourAt(110, 50), '.');
    engine.stage.lampsOn = 1;
    draw();
    EXPECT_EQ(colourAt(110, 50), 'w');
    EXPECT_EQ(colourAt(160, 50), '.');             // out of its reach
    palette->edit().at(3, 0) = {20, 20, 20, 255};  // burnt out
    draw();
    EXPECT_EQ(colourAt(110, 50), '.');
}

TEST_F(RendererTest, CamerasAndCanvasesShareTheScreenInOrder) {
    addBlock({0, 0, 0}, red).object().setLayer(5);
    camera.viewport = {0, 0, 0.5f, 1};
    Camera& second = addCamera();
    second.order = 2;
    second.viewport = {0.5f, 0, 0.5f, 1};
    // The block is on layer 5, so this camera sees nothing of it and shows its blue background.
    second.layers = 1u << 6;
    second.background = {0, 0, 1, 1};
    CanvasRenderer behind(engine.stage), before(engine.stage);
    behind.order = 1;
    // Canvas heights count from the bottom and picture rows from the top: heights 0 to 30 are rows
    // 70 to 99. That is why row 80 is green on the left.
    behind.rectangle({40, 0, 120, 30}, {0, 255, 0, 255});
    before.rectangle({0, 0, 200, 10}, {255, 255, 255, 255});
    // Applies to what is drawn after it. The white bar above keeps its full width, while the next
    // rectangle is cut to the first 20 columns.
    before.clip(CanvasArea{0, 0, 20, 100});
    before.rectangle({0, 0, 200, 100}, {255, 255, 255, 255});
    draw();
    EXPECT_EQ(colourAt(50, 50), 'r');
    EXPECT_EQ(colourAt(150, 50), 'b');
    EXPECT_EQ(colourAt(50, 80), 'g');
    EXPECT_EQ(colourAt(150, 80), 'b');  // the later camera covers the canvas
    EXPECT_EQ(colourAt(150, 96), 'w');
    EXPECT_EQ(colourAt(10, 50), 'w');
    EXPECT_EQ(colourAt(30, 50), '.');
}

TEST_F(RendererTest, ACameraFillsATextureOnRequest) {
    addBlock({0, 0, 1}, red);
    addBlock({0, 0, -1}, green);
    Camera& filming = addCamera();
    filming.target = Texture::forCamera(50, 50);
    filming.onRequest = true;
    // The main camera draws no objects, so red and green can reach the screen only through the
    // canvas, which shows the 50 pixel texture at twice its size.
    camera.layers = 0;
    CanvasRenderer canvas(engine.stage);
    canvas.rectangle({0, 0, 100, 100}, {255, 255, 255, 255}, filming.target);
    draw();
    EXPECT_EQ(colourAt(50, 30), '.');
    filming.requestPicture();
    draw();
    // No new request was made for this picture, so the texture has to keep what it was given.
    draw();
    EXPECT_EQ(colourAt(50, 30), 'r');
    EXPECT_EQ(colourAt(50, 70), 'g');
}

TEST_F(RendererTest, RulesPaintTexturesAndPalettes) {
    auto palette = std::make_shared<Texture>(Texture::paletteSlots, 1, Colour{255, 0, 0, 255});
    auto picture = std::make_shared<Texture>(2, 1, Colour{0, 0, 255, 255});
    // Without smoothing the two pixels keep a hard edge at x = 2, and columns 130 and 150 show one
    // each.
    picture->smooth = false;
    MeshRenderer& block = addBlock({-2, 0, 0}, vec4(1));
    block.material().texture = palette;
    SceneObject& board = engine.scene.make("board");
    board.setPose(farOut + vec3(2, 0, 0), rotationOf(-90, 180));  // lies on its back, its top to the north
    addSprite(board, picture, {2, 2});
    draw();
    EXPECT_EQ(colourAt(60, 50), 'r');
    EXPECT_EQ(colourAt(130, 50), 'b');
    // Both textures have been drawn already, so the renderer has to notice the edits and take over
    // the new pixels.
    palette->edit().at(0, 0) = {0, 255, 0, 255};
    picture->edit().at(0, 0) = {255, 0, 0, 255};
    draw();
    EXPECT_EQ(colourAt(60, 50), 'g');
    EXPECT_EQ(colourAt(130, 50), 'r');
    EXPECT_EQ(colourAt(150, 50), 'b');
    block.material().colour = {-1, -1, -1, 1};
    draw();
    EXPECT_EQ(colourAt(60, 50), '.');
}

/// What is hidden for long gives its room to others, and shows again all the same.
TEST_F(RendererTest, ThingsComeBackAfterALongWhile) {
    MeshRenderer& block = addBlock({-2, 0, 0}, red);
    SceneObject& board = engine.scene.make("board");
    board.setPose(farOut + vec3(2, 0, 0), rotationOf(-90, 180));
    addSprite(board, std::make_shared<Texture>(2, 2, Colour{0, 0, 255, 255}), {2, 2});
    draw();
    for (SceneObject* object : {&block.object(), &board}) object->setActive(false);
    // Calls the renderer directly, which leaves out the copy of the picture and the check that
    // draw() makes each time.
    for (int picture = 0; picture < 5000; ++picture) renderer->draw();
    // A new mesh can take the room that the hidden ones gave up, so drawing them from their old
    // place would show up as a wrong colour.
    addBlock({0, 0, 0}, green);
    draw();
    for (SceneObject* object : {&block.object(), &board}) object->setActive(true);
    draw();
    EXPECT_EQ(colourAt(60, 50), 'r');
    EXPECT_EQ(colourAt(100, 50), 'g');
    EXPECT_EQ(colourAt(140, 50), 'b');
}

TEST_F(RendererTest, EffectsChangeOnlyTheirCamerasPart) {
    camera.background = vec4(1);
    camera.viewport = {0, 0, 0.5f, 1};
    Camera& second = addCamera();
    second.background = vec4(1);
    second.viewport = {0.5f, 0, 0.5f, 1};
    camera.effects.hurt.on = camera.effects.blur.on = true;
    draw();
    // The hurt effect reddens the corner of the left half, the middle stays white, and the other
    // camera's corner keeps its full green.
    EXPECT_GT(picture.at(1, 1).red, picture.at(1, 1).green + 100);
    EXPECT_EQ(colourAt(50, 50), 'w');
    EXPECT_GT(picture.at(199, 1).green, 250);
}

TEST_F(RendererTest, LinesShowTheirFlatSide) {
    LineRenderer& line = engine.scene.make("line").add<LineRenderer>();
    // The points are in world coordinates. A width of 1 covers rows 40 to 60, so row 45 is on the
    // line and row 65 is off it.
    line.points = {farOut + vec3(-4, 0, 0), farOut + vec3(4, 0, 0)};
    line.startWidth = line.endWidth = 1;
    line.startColour = line.endColour = green;
    draw();
    EXPECT_EQ(colourAt(100, 45), 'g');
    EXPECT_EQ(colourAt(100, 65), '.');
}
