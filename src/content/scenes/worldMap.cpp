/*
 * Builds the big map, the globe and the mini map, and hands their parts to mapView,
 * mapObjectManager and Grid. Flat squares seen from above carry the ground and the marks, while a
 * ball with its own sun and a glow of air stands for the world. Layers decide what each camera
 * sees: the street camera loses the four layers that are used here, and the map and mini map
 * cameras are given their own. addWorldMap runs the steps in order, since the marks need the map
 * camera and the mini map needs the marks.
 */
#include "content/scenes/worldMap.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "content/interface/style.h"
#include "content/world/pieceBuilder.h"
#include "core/layers.h"
#include "platform/engine.h"
#include "platform/render/camera.h"
#include "platform/render/light.h"
#include "platform/render/meshRenderer.h"
#include "platform/widgets/rawImage.h"
#include "platform/widgets/text.h"
#include "ui/map/mapCameraFollow.h"
#include "ui/map/mapObjectManager.h"
#include "ui/map/mapView.h"
#include "ui/map/miniMapGround.h"
#include "world/Grid.h"

namespace content {

using platform::Camera;
using platform::Mesh;
using platform::MeshRenderer;
using platform::SceneObject;
using platform::Texture;
using platform::vec3;
using platform::vec4;

namespace {

constexpr uint32_t groundLayer = platform::layerBit(game::paintedMap), markLayer = platform::layerBit(game::mapMarks),
                   miniLayer = platform::layerBit(game::miniMapMarks), globeLayer = platform::layerBit(game::globe);
constexpr float belowStreets = PieceBuilder::waterLevel + 0.1f;  // units: it hides the sea that lies under the land

/// A square that lies on the ground. On the map's plane a picture begins at the south, else at the north.
std::shared_ptr<const Mesh> squareMesh(float side, bool beginsSouth) {
    auto mesh = std::make_shared<Mesh>();
    for (const vec2 corner : {vec2(0, 0), vec2(1, 0), vec2(1, 1), vec2(0, 1)})
        mesh->vertices.push_back({.position = {(corner.x - 0.5f) * side, 0, (corner.y - 0.5f) * side},
                                  .texture = {corner.x, beginsSouth ? corner.y : 1 - corner.y}});
    // This order makes both triangles face up, towards the cameras above; reversed, they would
    // show their backs.
    mesh->indices = {0, 2, 1, 0, 3, 2};
    mesh->measure();
    return mesh;
}

/// A ball 1 unit across. Its picture goes once around it, from pole to pole, and begins where -z is.
std::shared_ptr<const Mesh> globeMesh() {
    constexpr int around = 64, up = 32;
    auto mesh = std::make_shared<Mesh>();
    // Rows and columns run one past the fields, giving 33 by 65 corners. The last column lies on
    // the first but has texture x 1 instead of 0; without it the final strip would squeeze the
    // whole picture backwards into itself.
    for (int j = 0; j <= up; ++j)
        for (int i = 0; i <= around; ++i) {
            const vec2 part(static_cast<float>(i) / around, static_cast<float>(j) / up);
            // An east of 0 gives -z and a quarter turn gives +x. north goes from minus a quarter
            // turn at j = 0, the south pole, to plus a quarter turn at the north pole.
            const float east = part.x * 6.2831853f, north = (part.y - 0.5f) * 3.1415927f;
            const vec3 normal(std::cos(north) * std::sin(east), std::sin(north), -std::cos(north) * std::cos(east));
            mesh->vertices.push_back({.position = normal * 0.5f, .normal = normal, .texture = part});
        }
    for (unsigned j = 0; j < up; ++j)
        for (unsigned i = 0; i < around; ++i) {
            // The corner above is one row of 65 further on: j = 1, i = 2 gives 67 and 132.
            const unsigned corner = j * (around + 1) + i, above = corner + around + 1;
            // Both halves of a field begin with the same corner, whose light they take.
            mesh->indices.insert(mesh->indices.end(), {corner, above, above + 1, corner, above + 1, corner + 1});
        }
    mesh->measure();
    return mesh;
}

MeshRenderer& show(SceneObject& object, std::shared_ptr<const Mesh> mesh, int layer) {
    object.setLayer(layer);
    auto& look = object.add<MeshRenderer>();
    look.mesh = std::move(mesh);
    look.castsShadow = false;
    look.material().lit = false;
    return look;
}

std::shared_ptr<Texture> pictureOf(const Drawing& drawing, float rim = 5) {
    return std::make_shared<Texture>(drawing.draw(1.28f, rim));
}

/// A picture on the map, `side` wide on a screen that is 120 high.
SceneObject& addPicture(SceneObject& parent, float side, std::shared_ptr<Texture> picture, vec3 place = vec3(0),
                        int layer = game::mapMarks) {
    SceneObject& object = parent.scene().make("picture", &parent);
    object.setLocalPosition(place);
    MeshRenderer& look = show(object, squareMesh(side, false), layer);
    look.material().texture = std::move(picture);
    look.material().surface = platform::Surface::transparent;
    return object;
}

std::shared_ptr<Texture> iconOf(platform::Engine& engine, const char* name) {
    // The name must be among the sprites, since the result of find is dereferenced at once.
    return engine.interface.sprites.find(name)->texture;
}

void buildMission(SceneObject& root) {
    // Drawn for the first mission and shared by all later ones.
    static const auto plate = pictureOf(Drawing().disc({50, 50}, 44, ink::navy), 4);
    // The icon is added before the plate, so its height of 0.02 is what puts it on top.
    addPicture(root, 5.6f, iconOf(root.engine(), "icon.mission.unknown"), {0, 0.02f, 0});
    addPicture(root, 9, plate);
}

void buildPointer(SceneObject& root) {
    constexpr float side = 12;
    // Moves the picture 0.42 * 12 = 5.04 units to the north. It gets no texture here; the two pins
    // are handed over in addMarks as redPointer and purplePointer.
    addPicture(root, side, nullptr, {0, 0, side * 0.42f});  // its tip is the place
}

/// White and blue, so that one finds oneself at a glance; the arrow shows where one is heading.
void buildPlayerMark(SceneObject& root, int layer) {
    Drawing d;
    d.disc({50, 50}, 44, ink::white);
    d.shape({{50, 84}, {76, 24}, {50, 38}, {24, 24}}, 3, ink::blue);
    addPicture(root, 10, pictureOf(d), vec3(0), layer);
}

/// What shows in the streets where the pointer is.
SceneObject& addBeacon(game::Scene& scene) {
    SceneObject& beacon = scene.make("realPointer");
    SceneObject& picture = scene.make("picture", &beacon);
    picture.setLocalPosition({0, 3, 0});
    MeshRenderer& look = platform::addSprite(picture, iconOf(scene.engine(), "icon.mapPin"), vec2(4));
    look.facesCamera = true;
    look.material().lit = false;
    beacon.setActive(false);
    return beacon;
}

game::mapObjectManager& addMarks(SceneObject& map, Camera& camera) {
    platform::Engine& engine = map.engine();
    engine.resources.add("map/mission", buildMission);
    engine.resources.add("map/pointer", buildPointer);
    auto& marks = map.add<game::mapObjectManager>();
    marks.questionmarkPrefab = engine.resources.load("map/mission");
    marks.navPointerPrefab = engine.resources.load("map/pointer");
    marks.mapCamera = camera;
    marks.realPointer = addBeacon(map.scene());
    marks.redPointer = iconOf(engine, "icon.mapPin");
    marks.purplePointer = iconOf(engine, "icon.mapPinMission");
    marks.armyBaseSprite = iconOf(engine, "icon.mission.army");
    marks.airportSprite = iconOf(engine, "icon.mission.airport");
    marks.firefighterSprite = iconOf(engine, "icon.mission.fire");
    marks.zombieSprite = iconOf(engine, "icon.mission.zombie");
    marks.raceSprite = iconOf(engine, "icon.mission.race");
    marks.clownSprite = iconOf(engine, "icon.mission.clown");
    marks.bankSprite = iconOf(engine, "icon.mission.bank");

    // The dot is 92 across in a picture 200 long, so copies set end to end leave 108 empty between
    // the dots.
    const auto dot = pictureOf(Drawing(vec2(100, 200)).disc({50, 100}, 46, ink::white), 0);
    for (size_t copy = 0; copy < 2; ++copy) {
        SceneObject& player = map.scene().make("player", &map);
        buildPlayerMark(player, game::mapMarks);
        marks.navObj[copy] = player;
        // It is 1 unit wide, so that its scale is at once its size in units.
        SceneObject& way = addPicture(map, 1, dot);
        marks.lijnObj[copy] = way.get<MeshRenderer>();
        way.setActive(false);
    }
    return marks;
}

Camera& addHighCamera(game::Scene& scene, const char* name, float order) {
    SceneObject& eye = scene.make(name);
    auto& camera = eye.add<Camera>();
    camera.orthographic = true;
    // Reaches far enough for the layer of stars, which lies at a height of -12000.
    camera.farPlane = 60000;
    camera.order = order;
    camera.shadows = camera.countsAsEye = false;
    eye.setActive(false);
    return camera;
}

/// A picture from the brightness at each distance from its middle, 1 at the edge.
template <class Brightness>
std::shared_ptr<Texture> glow(platform::Colour colour, Brightness&& brightness) {
    constexpr int side = 256;
    platform::Image image(side, side, colour);
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            // This is 0 in the middle and 1 at the middle of an edge, but about 1.41 in the
            // corners, so brightness has to cope with values above 1. The clamp keeps its result
            // within one byte.
            const float away = glm::length(vec2(x, y) - side / 2.0f) / (side / 2.0f);
            image.at(x, y).alpha = static_cast<uint8_t>(255 * std::clamp(brightness(away), 0.0f, 1.0f));
        }
    return std::make_shared<Texture>(std::move(image));
}

std::shared_ptr<Texture> stars() {
    constexpr int side = 512;
    platform::Image image(side, side, {220, 230, 255, 0});
    // A fixed seed gives the same sky each time.
    platform::Random random(5);
    for (int i = 0; i < 200; ++i) {
        // One star in eight is 2 by 2 pixels, 25 of the 200; k then runs over the offsets (0, 0),
        // (1, 0), (0, 1) and (1, 1).
        const int x = random.range(0, side - 1), y = random.range(0, side - 1), size = i % 8 ? 1 : 2;
        const auto brightness = static_cast<uint8_t>(random.range(90, 256));
        for (int k = 0; k < size * size; ++k) image.at(x + k % size, y + k / size).alpha = brightness;
    }
    return std::make_shared<Texture>(std::move(image));
}

/// Air around the globe, and the stars behind it.
void addSpace(SceneObject& holder, game::mapView& view) {
    const auto addLayer = [&](float side, float height, std::shared_ptr<Texture> picture, float repeats) {
        SceneObject& object = holder.scene().make("globeLight", &holder);
        object.setLocalPosition({0, height, 0});
        MeshRenderer& look = show(object, squareMesh(side, false), game::globe);
        look.material().texture = std::move(picture);
        look.material().textureScale = vec2(repeats);
        look.material().surface = platform::Surface::transparent;
        view.globeLight.emplace_back(look);
    };
    // air is the outer radius of the glow, radius that of the ball it is meant for. At the ball's
    // rim below is 1 and alpha 0.75; halfway out, at 9300, they are 0.5 and about 0.19; at 10600
    // both are 0. The max is needed for the corners of the picture, where squaring a negative
    // value would make the glow rise again.
    constexpr float radius = 8000, air = 10600;
    addLayer(120000, -12000, stars(), 6);
    addLayer(2 * air, -100,
             glow(colourOf(0x7FC4FF),
                  [](float away) {
                      const float below = std::max(air * (1 - away) / (air - radius), 0.0f);
                      return 0.75f * below * below;
                  }),
             1);
}

/// The world as a ball, with a sun of its own; the lamps of its towns burn by themselves.
void addGlobe(game::Scene& scene, game::mapView& view, game::Grid& grid) {
    // Globe, sun and space hang on one holder, so switching that off also keeps this sun from
    // shining on the streets.
    SceneObject& holder = scene.make("globeParent");
    SceneObject& globe = scene.make("globe", &holder);
    show(globe, globeMesh(), game::globe).material().lit = true;
    SceneObject& sun = scene.make("sun", &holder);
    sun.setRotation(platform::lookRotation({0.7f, -0.6f, -0.35f}));
    auto& light = sun.add<platform::Light>();
    light.colour = {1, 0.96f, 0.88f};
    light.intensity = 1.15f;
    addSpace(holder, view);
    holder.setActive(false);
    view.globeParent = holder;
    view.globe = globe;
    grid.globe = globe;
}

/// The ground around the player, north up, with his own mark.
void addMiniMap(game::Scene& scene, game::mapObjectManager& marks, SceneObject& widget, vec4 sea) {
    constexpr int side = 256;                  // pixels
    constexpr float size = 150, markSize = 5;  // units from the middle to the edge; times as large as in the world
    SceneObject& eye = scene.make("miniMapCamera");
    eye.setRotation(platform::rotationOf(90, 0));
    eye.add<game::mapCameraFollow>().map = widget;
    auto& camera = eye.add<Camera>();
    camera.orthographic = true;
    // Counts from the middle to the edge, so 300 units of ground fall on 256 pixels.
    camera.size = size;
    camera.layers = miniLayer;
    camera.shadows = camera.countsAsEye = false;
    camera.onRequest = true;
    camera.background = sea;
    camera.target = Texture::forCamera(side, side);
    widget.getInChildren<platform::RawImage>(true)->texture = camera.target;

    SceneObject& ground = scene.make("miniMapGround");
    // An odd number, so that one cell is in the middle. Each cell is one pixel of the texture
    // below, and without smoothing its edges stay sharp.
    constexpr int cells = 2 * game::miniMapGround::reach + 1;
    MeshRenderer& streets = show(ground, squareMesh(cells * game::cellSize, true), game::miniMapMarks);
    streets.material().texture = std::make_shared<Texture>(cells, cells);
    streets.material().texture->smooth = false;
    ground.add<game::miniMapGround>();

    SceneObject& player = scene.make("player");
    buildPlayerMark(player, game::miniMapMarks);
    // The mark of 10 becomes 50 units wide, a sixth of the 300 in view.
    player.setLocalScale(vec3(markSize));
    marks.miniMapObj = player;
}

}  // namespace

// The scene must already hold gridManager, mainGui, MainCamera and lightPivot, and mainGui must
// contain mapInfo and map, because all of them are dereferenced here at once.
void addWorldMap(game::Scene& scene) {
    game::Grid& grid = *scene.find<game::Grid>("gridManager");
    SceneObject& interface = *scene.findTagged("mainGui");
    grid.mapPositionY = belowStreets;
    grid.mapInfo = interface.findNamed("mapInfo")->get<platform::Text>();
    SceneObject& map = scene.makeTagged("worldMap");
    auto& view = map.add<game::mapView>();
    SceneObject& painted = scene.make("mapObject", &map);
    view.ground = show(painted, squareMesh(10, true), game::paintedMap);
    grid.mapObject = painted;

    SceneObject& real = scene.make("mapObjectReal");
    show(real, squareMesh(10, true), game::defaultLayer);
    real.setActive(false);
    grid.mapObjectReal = real;
    view.realMap = real;

    view.copyCamera = addHighCamera(scene, "copyCamera", 1);
    view.mapCamera = addHighCamera(scene, "mapCamera", 2);
    view.mapCamera->clear = Camera::Clear::depth;
    view.mapCamera->layers = groundLayer | markLayer;
    auto& street = *scene.find<Camera>("MainCamera");
    // Takes the four layers away from the street camera and stores what is left as normalMask in
    // the same statement, so the mask is what the camera had before, less those four.
    view.normalMask = street.layers &= ~(groundLayer | markLayer | miniLayer | globeLayer);
    view.globeMask = globeLayer;
    view.lightManager = *scene.findTagged("lightPivot");
    addGlobe(scene, view, grid);
    // mapCamera has to be set by now. addMarks runs first, as an argument, and the manager it
    // returns then receives the player's mark of the mini map.
    addMiniMap(scene, addMarks(map, *view.mapCamera), *interface.findNamed("map"), view.skyColor);
}

}  // namespace content
