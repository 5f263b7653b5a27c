/*
 * Turns the stage into a picture with OpenGL. Renderer hands each frame to its State, which draws
 * cameras with a target of their own first, then merges the other cameras and the flat canvases by
 * order into an off-screen target, and at last copies that to the window. For each camera,
 * drawCamera() prepares shadows and lamps, gather() collects the visible pieces, and drawLand()
 * draws them from solid to clear. These steps share one set of pieces, refilled per camera, and
 * the OpenGL state, so their order matters.
 */
#include "platform/render/renderer.h"

#include <malloc.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>
#include <vector>

#include "platform/engine.h"
#include "platform/render/camera.h"
#include "platform/render/canvasRenderer.h"
#include "platform/render/gl/flatDrawer.h"
#include "platform/render/gl/lightMap.h"
#include "platform/render/gl/pieces.h"
#include "platform/render/gl/screenPasses.h"
#include "platform/render/gl/seeThrough.h"
#include "platform/render/gl/shadowMap.h"
#include "platform/render/gl/surfaces.h"
#include "platform/render/lineRenderer.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"

namespace platform {

using namespace gl;

namespace {

/// What particles look like, by their shape.
std::array<std::shared_ptr<const Mesh>, 3> particleMeshes() {
    // Each shape is centred on the origin, because a particle turns and scales about it: the plate
    // is 0.14 high, so its foot lies at -0.07. The returned order must match
    // ParticleSystem::Shape, whose value is the index.
    ModelBuilder block, ball, plate;
    block.box(0, {0, -0.5f, 0}, {1, 1, 1});
    ball.ball(0, {0, -0.5f, 0}, {1, 1, 1}, 6);
    plate.box(0, {0, -0.07f, 0}, {1, 0.14f, 0.7f});
    return {block.build().parts[0].mesh, ball.build().parts[0].mesh, plate.build().parts[0].mesh};
}

// Each layer is one bit of the camera's mask: with layers 5 (binary 101), layers 0 and 2 are seen
// and 1 is not.
bool sees(const Camera& camera, int layer) {
    return camera.layers >> layer & 1;
}

/// Of those that `isShown`, the lowest order first.
template <class Item, class IsShown>
std::vector<Item*> inOrder(const std::vector<Item*>& all, IsShown isShown) {
    std::vector<Item*> shown;
    std::copy_if(all.begin(), all.end(), std::back_inserter(shown), isShown);
    // Stable, so that items of equal order keep their order in the stage's list and do not swap
    // from frame to frame.
    std::stable_sort(shown.begin(), shown.end(), [](auto* a, auto* b) { return a->order < b->order; });
    return shown;
}

}  // namespace

/// A picture is made camera by camera: shadows, solid things, clear things, then the camera's effects. Canvases come
/// between the cameras and over them.
struct Renderer::State {
    explicit State(Stage& stage) : stage(stage) {}

    void draw();
    void drawCamera(Camera& camera, const Target& target);
    void drawCanvas(const CanvasRenderer& canvas);
    void smooth();

    static View viewOf(const Camera& camera);
    void gather(const View& view);
    void gatherParticles(const View& view, const ParticleSystem& system);
    void drawLand(const View& view, const Target& target);

    bool isFine() const { return stage.engine().device.qualityLevel > 0; }

    Stage& stage;
    // Stands before pieces, flat and passes, which are constructed with it; pieces in turn must
    // precede flat, which takes its textures. Members are initialised in the order of declaration.
    Counts counts;
    Pieces pieces{counts};
    Surfaces surfaces;
    ShadowMap shadows;
    LightMap lamps;
    SeeThrough seeThrough;
    FlatDrawer flat{pieces.textures(), counts};
    ScreenPasses passes{counts};
    Target screen;
    bool needsSmoothing = false;
    std::array<std::shared_ptr<const Mesh>, 3> particleMeshes = platform::particleMeshes();
    double nextTidy = 0;  // s of real time
};

void Renderer::State::draw() {
    counts = {};
    if (const double now = stage.engine().clock.realNow(); now >= nextTidy) {
        nextTidy = now + 5;
        pieces.forgetUnused();
        lamps.forgetUnused();
    }
    const Device& device = stage.engine().device;
    int width = std::max(device.screenWidth(), 1), height = std::max(device.screenHeight(), 1);
    if (screen.width() != width || screen.height() != height) {
        screen = Target(width, height, true);
        passes.setSize(width, height);
    }

    auto cameras = inOrder(stage.cameras, [](const Camera* camera) { return camera->takesPicture(); });
    auto canvases = inOrder(stage.canvases, [](const CanvasRenderer* canvas) {
        return canvas->visible && !canvas->worldPose && !canvas->batches().empty();
    });
    // These come first, so that cameras and canvases on the screen can show their textures as of
    // this same frame.
    for (Camera* camera : cameras)
        if (camera->target) drawCamera(*camera, pieces.textures().target(camera->target));

    screen.bind();
    glViewport(0, 0, width, height);
    // glClear leaves the depth buffer alone while depth writes are off.
    glDepthMask(GL_TRUE);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    needsSmoothing = false;
    // Walks along both sorted lists at once. With cameras 0 and 10 and canvases -1, 0 and 20, the
    // result is canvas -1, camera 0, canvas 0, camera 10, canvas 20: at equal order the canvas
    // lies on top.
    auto canvas = canvases.begin();
    for (Camera* camera : cameras) {
        if (camera->target) continue;
        for (; canvas != canvases.end() && (*canvas)->order < camera->order; ++canvas) drawCanvas(**canvas);
        drawCamera(*camera, screen);
        needsSmoothing = isFine();
        if (!camera->effects.any()) continue;
        // The edges are smoothed before the effects go over them; this also lowers the flag, so
        // the same picture is not smoothed a second time. The time wraps at 1000 s because a float
        // loses its fine steps as it grows.
        smooth();
        passes.addEffects(*camera, screen, static_cast<float>(std::fmod(stage.engine().clock.realNow(), 1000.0)));
    }
    for (; canvas != canvases.end(); ++canvas) drawCanvas(**canvas);
    smooth();

    glBindFramebuffer(GL_READ_FRAMEBUFFER, screen.frame());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

/// Only what cameras show has steps to smooth; letters would suffer.
void Renderer::State::smooth() {
    if (std::exchange(needsSmoothing, false)) passes.smooth(screen);
}

void Renderer::State::drawCanvas(const CanvasRenderer& canvas) {
    // Must come before the canvas is drawn, so that the camera's picture beneath is smoothed and
    // the letters are not.
    smooth();
    screen.bind();
    glViewport(0, 0, screen.width(), screen.height());
    // Maps pixels, counted from the lower left, to the range -1 .. 1: on a screen 1920 wide, x =
    // 960 becomes 960 * 2 / 1920 - 1 = 0.
    vec3 pixel(2.0f / static_cast<float>(screen.width()), 2.0f / static_cast<float>(screen.height()), 0);
    flat.drawCanvas(canvas, glm::scale(glm::translate(mat4(1), vec3(-1, -1, 0)), pixel), false);
}

// --- one camera

View Renderer::State::viewOf(const Camera& camera) {
    // Places count from a round point near the camera: then the sums are exact, and neighbouring pieces of land meet
    // without a crack.
    vec3 eye = glm::round(camera.object().position() * 16.0f) / 16.0f;
    // The matrix expects places with the eye already subtracted, so the eye is added back here. A
    // camera at x = 10.03 gets the eye 10.0, as 160.48 rounds to 160 sixteenths.
    mat4 turned = camera.view() * glm::translate(mat4(1), eye), projection = camera.projection();
    // This element is 0 in an orthographic projection and -1 in a perspective one. Pictures for a
    // texture are mirrored top to bottom, which also reverses the winding of triangles on the
    // screen.
    bool flat = projection[2][3] == 0, flipped = camera.target != nullptr;
    if (flipped) projection = glm::scale(mat4(1), vec3(1, -1, 1)) * projection;
    return {&camera, eye, camera.object().forward(), projection * turned, flat, flipped};
}

void Renderer::State::drawCamera(Camera& camera, const Target& target) {
    camera.pictureTaken();
    const View view = viewOf(camera);
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
    // Shadows and lamps are prepared before the camera's target is bound, and drawLand() needs
    // both for its light.
    shadows.draw(stage, view, pieces, isFine());
    lamps.draw(stage, view);
    gather(view);

    target.bind();
    const Area area = target.part(camera.viewport);
    glViewport(area.left, area.bottom, area.width, area.height);
    if (camera.clear != Camera::Clear::nothing) {
        // glClear ignores the viewport but heeds the scissor box; without it, a camera that fills
        // half the target would wipe the other half too.
        glEnable(GL_SCISSOR_TEST);
        glScissor(area.left, area.bottom, area.width, area.height);
        const vec4& colour = camera.background;
        glClearColor(colour.r, colour.g, colour.b, colour.a);
        // Depth is cleared even where the colour stays, so this camera's things lie over the
        // earlier picture whatever their distance.
        glClear(GL_DEPTH_BUFFER_BIT | (camera.clear == Camera::Clear::colour ? GL_COLOR_BUFFER_BIT : 0));
        glDisable(GL_SCISSOR_TEST);
    }
    drawLand(view, target);
}

void Renderer::State::gather(const View& view) {
    pieces.clear();
    seeThrough.begin(view);
    Frustum frustum = view.camera->frustum();
    for (const MeshRenderer* renderer : stage.meshes) {
        if (!renderer->mesh || !sees(*view.camera, renderer->object().layer())) continue;
        vec4 sphere = renderer->sphere();
        if (!frustum.touches(vec3(sphere), sphere.w)) continue;
        mat4 pose = renderer->object().matrix();
        // Keeps only the position of the pose. The half turn about y makes the model's +z face
        // point back at the camera; the scale is the object's local one.
        if (renderer->facesCamera) {
            vec3 scale = renderer->object().localScale();
            pose = glm::translate(mat4(1), vec3(pose[3])) *
                   glm::mat4_cast(view.camera->object().rotation() * yawRotation(180)) * glm::scale(mat4(1), scale);
        }
        const Kind kind = seeThrough.kindOf(view, *renderer);
        // A subject is brightened by 1.12 with the lamps off and 1.3 with them fully on, so by
        // 1.21 halfway; its alpha stays.
        Instance& piece = pieces.add(view, renderer->mesh, renderer->look(), pose, kind);
        if (kind == Kind::subject)
            piece.colour *= vec4(vec3(lerp(1.12f, 1.3f, stage.lampsOn)), 1);  // a little more than others
    }
    for (const ParticleSystem* system : stage.particles)
        if (sees(*view.camera, system->object().layer())) gatherParticles(view, *system);
    pieces.prepare();
    // Summed over the cameras of a frame; draw() sets the counts back to zero.
    counts.pieces += pieces.count();
}

void Renderer::State::gatherParticles(const View& view, const ParticleSystem& system) {
    static const Material solidLook, clearLook = [] {
        Material m;
        m.surface = Surface::transparent;
        return m;
    }();
    const auto& mesh = system.mesh ? system.mesh : particleMeshes[static_cast<size_t>(system.shape)];
    for (const ParticleSystem::Particle& particle : system.particles()) {
        vec3 size(system.sizeOf(particle));
        const bool isStreak = system.stretch > 0;
        // Lengthens z, the axis that lookRotation() lays along the flight: size 0.2 at speed 10
        // with stretch 0.05 gives a streak of 0.7.
        if (isStreak) size.z += glm::length(particle.velocity) * system.stretch;
        mat4 pose = glm::translate(mat4(1), particle.position) *
                    glm::mat4_cast(isStreak ? lookRotation(particle.velocity) : particle.rotation) *
                    glm::scale(mat4(1), size);
        if (!system.inWorld) pose = system.object().matrix() * pose;
        Instance& instance = pieces.add(view, mesh, system.transparent ? clearLook : solidLook, pose);
        instance.colour = system.colourOf(particle);
        // The root lifts weak values: glows 0.25 already gives 0.45 of the colour as emission.
        if (system.glows > 0)
            instance.emissionAndPalette = vec4(vec3(instance.colour) * (0.9f * std::sqrt(system.glows)), 0);
    }
}

void Renderer::State::drawLand(const View& view, const Target& target) {
    surfaces.light(stage, view, shadows, lamps, isFine());
    pieces.drawSolid(view, surfaces);
    seeThrough.draw(view, pieces, surfaces, target, passes.spare());
    // Squeezes the front pieces into the nearest thousandth of the depth range: they win over
    // solid things drawn beyond it, yet still hide each other properly. The full range must be
    // back before clear things are drawn.
    glDepthRange(0, 0.001);
    pieces.drawFront(view, surfaces);
    glDepthRange(0, 1);
    glEnable(GL_BLEND);
    // Clear things are still tested against the depth of solid ones, but write none, so they do
    // not cut holes into each other.
    glDepthMask(GL_FALSE);
    pieces.drawClear(view, surfaces);
    // Lines and canvases in the world may be seen from behind. Culling stays off afterwards;
    // drawCamera() turns it on again for the next camera.
    glDisable(GL_CULL_FACE);
    for (const LineRenderer* line : stage.lines)
        if (sees(*view.camera, line->object().layer())) flat.drawLine(*line, view);
    for (const CanvasRenderer* canvas : stage.canvases)
        if (canvas->visible && canvas->worldPose && sees(*view.camera, canvas->layer))
            flat.drawCanvas(*canvas, glm::translate(view.toScreen, -view.eye) * *canvas->worldPose, true);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
}

// --- outside

Renderer::Renderer(Stage& stage) : state_(std::make_unique<State>(stage)) {
    // Graphics drivers hold large buffers for a while. Between small blocks these would tear memory apart, so that the
    // game took 100 MB more with the hours. With the first limit alone, all would be taken and given back in each
    // frame.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    // Freed memory at the top of the heap goes back to the system only beyond 64 MiB, while blocks
    // from 1 MiB up are mapped on their own. Setting these limits also stops glibc from adapting
    // them by itself.
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
}
// Defined here, where State is a complete type, as its unique_ptr needs for deleting it.
Renderer::~Renderer() = default;
void Renderer::draw() {
    state_->stage.engine().interface.draw();
    state_->draw();
}
const Renderer::Counts& Renderer::counts() const {
    return state_->counts;
}

// glGetError also resets the flag it reports, so a second call does not repeat the same error.
bool Renderer::isSound() const {
    return glGetError() == GL_NO_ERROR;
}

Image Renderer::picture() const {
    const Target& screen = state_->screen;
    Image image(screen.width(), screen.height());
    std::vector<Colour> rows(image.pixels.size());
    glBindFramebuffer(GL_READ_FRAMEBUFFER, screen.frame());
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x) {
            // OpenGL delivers the lowest row first, the image starts at the top: with height 3,
            // row 0 is read from row 2. Alpha is then set to opaque, since blending may have left
            // other values in it.
            image.at(x, y) = rows[static_cast<size_t>(image.height - 1 - y) * image.width + x];
            image.at(x, y).alpha = 255;
        }
    return image;
}

}  // namespace platform
