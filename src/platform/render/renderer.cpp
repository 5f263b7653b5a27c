#include "platform/render/renderer.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <glm/ext/matrix_clip_space.hpp>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/matrix.hpp>
#include <vector>

#include "platform/engine.h"
#include "platform/render/camera.h"
#include "platform/render/canvasRenderer.h"
#include "platform/render/gl/gl.h"
#include "platform/render/gl/meshStore.h"
#include "platform/render/gl/shaders.h"
#include "platform/render/gl/textureStore.h"
#include "platform/render/light.h"
#include "platform/render/lineRenderer.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "platform/render/particleSystem.h"

namespace platform {

using namespace gl;

namespace {

/// What differs from one drawn thing to the next of the same mesh, as the shaders read it.
struct Instance {
    vec4 rows[3];
    vec4 colour;
    vec4 emissionAndPalette;
};

/// One thing to draw.
struct Piece {
    uint64_t order = 0;  // pieces of equal order share a call
    const StoredMesh* mesh = nullptr;
    const Material* material = nullptr;
    Side side = anySide;
    bool mirrored = false;
    float distance = 0;
    Instance instance;
};

struct FlatVertex {
    vec3 position;
    vec2 texture;
    Colour colour;
};

/// How one camera sees the world. Places are relative to its own.
struct View {
    const Camera* camera;
    vec3 eye;
    vec3 ahead;
    mat4 toScreen;
    bool flat;  // all its rays run alike
};

struct Lamps {
    vec4 places[8];
    vec3 colours[8];
    int count = 0;
};

vec3 squared(const vec3& colour) {
    return glm::max(colour, vec3(0)) * glm::max(colour, vec3(0));
}
const void* offset(size_t bytes) {
    return reinterpret_cast<const void*>(bytes);
}

/// Lays colours over what is there; `behind` says how much of that stays. Clear textures stay clear where nothing is.
void blend(GLenum behind) {
    glBlendFuncSeparate(GL_SRC_ALPHA, behind, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

std::shared_ptr<const Mesh> blockMesh() {
    ModelBuilder builder;
    builder.box(0, {0, -0.5f, 0}, {1, 1, 1});
    return builder.build().parts[0].mesh;
}

/// A soft pattern that repeats without a seam.
TextureName makeNoise() {
    constexpr int size = 64, cells = 8;
    Random random(7);
    float corners[cells][cells];
    for (auto& row : corners)
        for (float& value : row) value = random.fraction();
    auto ease = [](float t) { return t * t * (3 - 2 * t); };
    std::vector<uint8_t> pixels;
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            int step = size / cells, i = x / step, j = y / step;
            float u = ease((x % step) / static_cast<float>(step)), v = ease((y % step) / static_cast<float>(step));
            float low = lerp(corners[j][i], corners[j][(i + 1) % cells], u);
            float high = lerp(corners[(j + 1) % cells][i], corners[(j + 1) % cells][(i + 1) % cells], u);
            pixels.push_back(static_cast<uint8_t>(255 * lerp(low, high, v)));
        }
    TextureName noise = TextureName::make();
    glBindTexture(GL_TEXTURE_2D, noise);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, size, size, 0, GL_RED, GL_UNSIGNED_BYTE, pixels.data());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    return noise;
}

}  // namespace

struct Renderer::State {
    explicit State(Stage& stage);

    void draw();

    // --- one camera
    void drawCamera(Camera& camera, const Target& target);
    void collect(const View& view);
    void collectParticles(const View& view);
    void add(const View& view, const std::shared_ptr<const Mesh>& mesh, const Material& material, const mat4& pose);
    void drawShadows(const View& view);
    void drawPieces(const std::vector<uint32_t>& order, bool sorted, const Program* only);
    void pointAtInstances(size_t first, bool shadow);
    void handOver(long triangles);
    void drawLines(const View& view);
    void drawWorldCanvases(const View& view);
    Lamps lampsNear(const View& view) const;
    void setLight(const Program& program, const View& view);

    // --- the finished picture
    void drawCanvas(const CanvasRenderer& canvas, const mat4& toScreen, bool inWorld);
    void drawFlat(const std::vector<FlatVertex>& vertices, const std::vector<uint32_t>& indices);
    void smooth();
    void addEffects(const Camera& camera);
    void pass(const Program& program, const Target& from, const Target& to, const vec4& part);

    const Program& programFor(const Material& material) const;
    bool fine() const { return stage.engine().device.qualityLevel > 0; }

    Stage& stage;
    Counts counts;
    MeshStore meshes;
    TextureStore textures;
    /// The programs for lit things, for each level of quality.
    struct Lit {
        Program solid, solidLamps, textured, water;
    };
    Lit plainLit, fineLit;
    const Lit* lit = &plainLit;
    Program unlit, depth, flat, smoothing, blurring, effects;
    TextureName noise = makeNoise();
    std::shared_ptr<const Mesh> block = blockMesh();

    Target screen, spare;
    bool needsSmoothing = false;
    Framebuffer shadowFrame;
    TextureName shadowMap;
    int shadowSize = 0;
    mat4 toShadow{1};
    const Light* sun = nullptr;
    Lamps lamps;

    std::vector<Piece> pieces;
    std::vector<uint32_t> solidOrder, clearOrder;
    std::vector<Instance> instances;
    Buffer instanceBuffer = Buffer::make(), flatVertices = Buffer::make(), flatIndices = Buffer::make();
    VertexArray flatArray = VertexArray::make(), noArray = VertexArray::make();
    const bool hasBaseInstance = epoxy_gl_version() >= 42 || epoxy_has_gl_extension("GL_ARB_base_instance");
    const bool isSoftware = std::strstr(reinterpret_cast<const char*>(glGetString(GL_RENDERER)), "llvmpipe") != nullptr;
    long waiting = 0;  // triangles that the graphics has been given but not told to draw
    long frame = 0;
    bool flipped = false;  // textures count rows from the top, the screen from the bottom
};

Renderer::State::State(Stage& stage) : stage(stage) {
    using namespace shaders;
    std::string meshPixels = std::string(shadowLookup) + meshFragment,
                waterPixels = std::string(shadowLookup) + waterFragment;
    const char* mesh = meshPixels.c_str();
    for (Lit* set : {&plainLit, &fineLit}) {
        std::string soft = set == &fineLit ? "SOFT " : "";
        set->solid = Program(meshVertex, mesh, soft);
        set->solidLamps = Program(meshVertex, mesh, soft + "LAMPS");
        set->textured = Program(meshVertex, mesh, soft + "TEXTURED");
        set->water = Program(meshVertex, waterPixels.c_str(), soft + "LAMPS");
    }
    unlit = Program(meshVertex, mesh, "UNLIT TEXTURED");
    depth = Program(depthVertex, depthFragment);
    flat = Program(flatVertex, flatFragment);
    smoothing = Program(pictureVertex, smoothFragment);
    blurring = Program(pictureVertex, blurFragment);
    effects = Program(pictureVertex, effectsFragment);

    glBindVertexArray(flatArray);
    glBindBuffer(GL_ARRAY_BUFFER, flatVertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, flatIndices);
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(FlatVertex), offset(offsetof(FlatVertex, position)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(FlatVertex), offset(offsetof(FlatVertex, texture)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(FlatVertex), offset(offsetof(FlatVertex, colour)));
    for (int i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
}

// --- the whole picture

void Renderer::State::draw() {
    counts = {};
    lit = fine() ? &fineLit : &plainLit;
    if (++frame % 300 == 0) {
        meshes.forgetUnused();
        textures.forgetUnused();
    }
    const Device& device = stage.engine().device;
    int width = std::max(device.screenWidth(), 1), height = std::max(device.screenHeight(), 1);
    if (screen.width() != width || screen.height() != height) {
        screen = Target(width, height, true);
        spare = Target(width, height, true);
    }

    std::vector<Camera*> cameras;
    for (Camera* camera : stage.cameras)
        if (camera->takesPicture()) cameras.push_back(camera);
    std::stable_sort(cameras.begin(), cameras.end(), [](auto* a, auto* b) { return a->order < b->order; });
    std::vector<const CanvasRenderer*> canvases;
    for (const CanvasRenderer* canvas : stage.canvases)
        if (canvas->visible && !canvas->worldPose && !canvas->batches().empty()) canvases.push_back(canvas);
    std::stable_sort(canvases.begin(), canvases.end(), [](auto* a, auto* b) { return a->order < b->order; });

    for (Camera* camera : cameras)
        if (camera->target) drawCamera(*camera, textures.target(camera->target));

    screen.bind();
    glViewport(0, 0, width, height);
    glDepthMask(GL_TRUE);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    needsSmoothing = false;
    auto canvas = canvases.begin();
    auto drawCanvasesBelow = [&](float order) {
        for (; canvas != canvases.end() && (*canvas)->order < order; ++canvas) {
            smooth();
            screen.bind();
            glViewport(0, 0, width, height);
            mat4 pixels =
                glm::translate(mat4(1), vec3(-1, -1, 0)) * glm::scale(mat4(1), vec3(2.0f / width, 2.0f / height, 0));
            drawCanvas(**canvas, pixels, false);
        }
    };
    for (Camera* camera : cameras) {
        if (camera->target) continue;
        drawCanvasesBelow(camera->order);
        drawCamera(*camera, screen);
        needsSmoothing = true;
        if (camera->effects.any()) addEffects(*camera);
    }
    drawCanvasesBelow(INFINITY);
    smooth();

    glBindFramebuffer(GL_READ_FRAMEBUFFER, screen.frame());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void Renderer::State::pass(const Program& program, const Target& from, const Target& to, const vec4& part) {
    to.bind();
    glViewport(std::lround(part.x * to.width()), std::lround(part.y * to.height()), std::lround(part.z * to.width()),
               std::lround(part.w * to.height()));
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_BLEND);
    glDisable(GL_CULL_FACE);
    glActiveTexture(GL_TEXTURE0 + mainUnit);
    glBindTexture(GL_TEXTURE_2D, from.colour());
    program.use();
    program.set("part", part);
    glBindVertexArray(noArray);
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    ++counts.calls;
}

void Renderer::State::smooth() {
    if (!needsSmoothing) return;
    needsSmoothing = false;
    if (!fine()) return;
    smoothing.use();
    smoothing.set("pixel", vec2(1.0f / screen.width(), 1.0f / screen.height()));
    pass(smoothing, screen, spare, {0, 0, 1, 1});
    std::swap(screen, spare);
}

void Renderer::State::addEffects(const Camera& camera) {
    smooth();
    const vec4& part = camera.viewport;
    if (camera.effects.blur.on) {
        float reach = camera.effects.blur.intensity * screen.height() / 720.0f;
        // The region must come out of the last pass in `screen`, so two passes a round.
        for (float scale : {1.0f, 0.5f})
            for (vec2 direction : {vec2(1, 0), vec2(0, 1)}) {
                blurring.use();
                blurring.set("pixel", direction * scale * reach / 3.0f / vec2(screen.width(), screen.height()));
                pass(blurring, direction.x > 0 ? screen : spare, direction.x > 0 ? spare : screen, part);
            }
    }
    auto strength = [](const ScreenEffect& effect) { return effect.on ? effect.intensity : 0.0f; };
    const ScreenEffects& all = camera.effects;
    vec4 strengths(strength(all.vignette), strength(all.grade), strength(all.hurt), strength(all.oldFilm));
    if (strengths == vec4(0)) return;
    effects.use();
    effects.set("strengths", strengths);
    effects.set("time", static_cast<float>(std::fmod(stage.engine().clock.realNow(), 1000.0)));
    pass(effects, screen, spare, part);
    if (part != vec4(0, 0, 1, 1)) {  // the rest of the picture stays as it was
        glBindFramebuffer(GL_READ_FRAMEBUFFER, spare.frame());
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, screen.frame());
        int left = std::lround(part.x * screen.width()), bottom = std::lround(part.y * screen.height());
        int right = std::lround((part.x + part.z) * screen.width()),
            top = std::lround((part.y + part.w) * screen.height());
        glBlitFramebuffer(left, bottom, right, top, left, bottom, right, top, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    } else {
        std::swap(screen, spare);
    }
}

// --- one camera

void Renderer::State::drawCamera(Camera& camera, const Target& target) {
    camera.pictureTaken();
    flipped = camera.target != nullptr;
    // Places count from a round point near the camera: then the sums are exact, and neighbouring pieces of land meet
    // without a crack.
    vec3 eye = glm::round(camera.object().position() * 16.0f) / 16.0f;
    mat4 turned = camera.view() * glm::translate(mat4(1), eye);
    mat4 projection = flipped ? glm::scale(mat4(1), vec3(1, -1, 1)) * camera.projection() : camera.projection();
    View view{&camera, eye, camera.object().forward(), projection * turned, projection[2][3] == 0};

    sun = nullptr;
    for (const Light* light : stage.lights)
        if (light->kind == Light::Kind::sun && light->intensity > 0) sun = light;
    lamps = lampsNear(view);

    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
    drawShadows(view);
    collect(view);

    target.bind();
    const vec4& part = camera.viewport;
    GLint left = std::lround(part.x * target.width()), bottom = std::lround(part.y * target.height());
    GLint width = std::lround(part.z * target.width()), height = std::lround(part.w * target.height());
    glViewport(left, bottom, width, height);
    if (camera.clear != Camera::Clear::nothing) {
        glEnable(GL_SCISSOR_TEST);
        glScissor(left, bottom, width, height);
        const vec4& colour = camera.background;
        glClearColor(colour.r, colour.g, colour.b, colour.a);
        glClear(GL_DEPTH_BUFFER_BIT | (camera.clear == Camera::Clear::colour ? GL_COLOR_BUFFER_BIT : 0));
        glDisable(GL_SCISSOR_TEST);
    }

    for (const Program* program :
         {&lit->solid, &lit->solidLamps, &lit->textured, &lit->water, static_cast<const Program*>(&unlit)})
        setLight(*program, view);
    glActiveTexture(GL_TEXTURE0 + noiseUnit);
    glBindTexture(GL_TEXTURE_2D, noise);
    textures.uploadPalettes();

    glBindBuffer(GL_ARRAY_BUFFER, instanceBuffer);
    instances.clear();
    for (uint32_t i : solidOrder) instances.push_back(pieces[i].instance);
    for (uint32_t i : clearOrder) instances.push_back(pieces[i].instance);
    glBufferData(GL_ARRAY_BUFFER, instances.size() * sizeof(Instance), instances.data(), GL_STREAM_DRAW);
    drawPieces(solidOrder, true, nullptr);

    glEnable(GL_BLEND);
    glDepthMask(GL_FALSE);
    drawPieces(clearOrder, false, nullptr);
    glDisable(GL_CULL_FACE);
    drawLines(view);
    drawWorldCanvases(view);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
}

void Renderer::State::add(const View& view, const std::shared_ptr<const Mesh>& mesh, const Material& material,
                          const mat4& pose) {
    Piece& piece = pieces.emplace_back();
    piece.mesh = &meshes.get(mesh);
    piece.material = &material;
    vec3 place = vec3(pose[3]) - view.eye;
    auto exact = [](float part) {  // a quarter turn leaves traces where 0 and 1 should be
        float whole = std::round(part);
        return std::abs(part - whole) < 1e-6f ? whole : part;
    };
    for (int row = 0; row < 3; ++row)
        piece.instance.rows[row] = {exact(pose[0][row]), exact(pose[1][row]), exact(pose[2][row]), place[row]};
    piece.instance.colour = material.colour;
    int palette = textures.paletteRow(material.texture);
    piece.instance.emissionAndPalette = vec4(material.emission, static_cast<float>(palette));
    piece.mirrored = glm::determinant(glm::mat3(pose)) < 0;
    piece.distance = glm::dot(place, view.ahead);

    vec3 middle = vec3(pose * vec4(mesh->bounds.centre(), 1)) - view.eye, towards = view.flat ? -view.ahead : -middle;
    glm::mat3 axes(pose);
    vec3 local(glm::dot(axes[0], towards), glm::dot(axes[1], towards), glm::dot(axes[2], towards));
    float size = glm::dot(axes[1], axes[1]);  // `local` has grown by it
    piece.side = sideOf(local, view.flat ? 1e-3f : mesh->radius * size);

    bool isClear = material.surface != Surface::solid;
    bool pictured = material.texture && !material.texture->isPalette();
    uint32_t texture = pictured || material.emissionTexture || !material.lit ? textures.get(material.texture) : 0;
    // The tall first: they hide what is lower, which then costs only what is seen of it.
    uint64_t lowness = 255 - static_cast<uint64_t>(std::clamp(mesh->bounds.size().y * 16, 0.0f, 255.0f));
    piece.order = (lowness << 56) | (static_cast<uint64_t>(texture & 0xFFFFFF) << 32) |
                  (static_cast<uint64_t>(piece.mesh->number & 0xFFFFFF) << 8) |
                  (static_cast<uint64_t>(piece.side) << 1) | piece.mirrored;
    (isClear ? clearOrder : solidOrder).push_back(static_cast<uint32_t>(pieces.size() - 1));
}

void Renderer::State::collect(const View& view) {
    pieces.clear();
    solidOrder.clear();
    clearOrder.clear();
    Frustum frustum = view.camera->frustum();
    for (const MeshRenderer* renderer : stage.meshes) {
        if (!renderer->mesh || !(view.camera->layers >> renderer->object().layer() & 1)) continue;
        vec4 sphere = renderer->sphere();
        if (!frustum.touches(vec3(sphere), sphere.w)) continue;
        mat4 pose = renderer->object().matrix();
        if (renderer->facesCamera) {
            vec3 scale = renderer->object().localScale();
            pose = glm::translate(mat4(1), vec3(pose[3])) *
                   glm::mat4_cast(view.camera->object().rotation() * yawRotation(180)) * glm::scale(mat4(1), scale);
        }
        add(view, renderer->mesh, renderer->look(), pose);
    }
    collectParticles(view);

    std::sort(solidOrder.begin(), solidOrder.end(), [&](uint32_t a, uint32_t b) {
        return pieces[a].order < pieces[b].order || (pieces[a].order == pieces[b].order && a < b);
    });
    std::stable_sort(clearOrder.begin(), clearOrder.end(),
                     [&](uint32_t a, uint32_t b) { return pieces[a].distance > pieces[b].distance; });
    counts.pieces += static_cast<int>(pieces.size());
}

void Renderer::State::collectParticles(const View& view) {
    static const Material solidLook, clearLook = [] {
        Material m;
        m.surface = Surface::transparent;
        return m;
    }();
    for (const ParticleSystem* system : stage.particles) {
        if (!(view.camera->layers >> system->object().layer() & 1)) continue;
        const auto& mesh = system->mesh ? system->mesh : block;
        for (const ParticleSystem::Particle& particle : system->particles()) {
            mat4 pose = glm::translate(mat4(1), particle.position) * glm::mat4_cast(particle.rotation) *
                        glm::scale(mat4(1), vec3(system->sizeOf(particle)));
            if (!system->inWorld) pose = system->object().matrix() * pose;
            add(view, mesh, system->transparent ? clearLook : solidLook, pose);
            Instance& instance = pieces.back().instance;
            instance.colour = system->colourOf(particle);
            if (system->glows) instance.emissionAndPalette = vec4(vec3(instance.colour) * 0.8f, 0);
        }
    }
}

const Program& Renderer::State::programFor(const Material& material) const {
    if (material.surface == Surface::water) return lit->water;
    if (!material.lit) return unlit;
    bool pictured = (material.texture && !material.texture->isPalette()) || material.emissionTexture;
    if (pictured || material.surface != Surface::solid) return lit->textured;
    return lamps.count ? lit->solidLamps : lit->solid;
}

/// Tells the bound meshes where the instances begin.
void Renderer::State::pointAtInstances(size_t first, bool shadow) {
    glBindBuffer(GL_ARRAY_BUFFER, instanceBuffer);
    for (int i = 0; i < (shadow ? 3 : 5); ++i)
        glVertexAttribPointer(4 + i, 4, GL_FLOAT, GL_FALSE, sizeof(Instance),
                              offset(first * sizeof(Instance) + i * sizeof(vec4)));
}

/// Software graphics fills in nothing before it is told to, so it is told to now and then: its other threads then work
/// while this one goes on.
void Renderer::State::handOver(long triangles) {
    constexpr long portion = 10000;
    waiting += triangles;
    if (!isSoftware || waiting < portion) return;
    waiting = 0;
    glFlush();
}

/// Draws pieces in the given order; neighbours that are alike share a call. Their instances lie in the buffer in the
/// same order, the clear ones after the solid ones.
void Renderer::State::drawPieces(const std::vector<uint32_t>& order, bool isSolid, const Program* only) {
    if (order.empty()) return;
    size_t firstInstance = isSolid ? 0 : solidOrder.size();
    meshes.bind(only != nullptr);
    pointAtInstances(0, only != nullptr);
    const Program* used = nullptr;
    const Material* prepared = nullptr;
    for (size_t begin = 0, end; begin < order.size(); begin = end) {
        const Piece& piece = pieces[order[begin]];
        const Program& program = only ? *only : programFor(*piece.material);
        auto alike = [&](const Piece& other) {
            return other.order == piece.order && (only || other.material == piece.material ||
                                                  (isSolid && &programFor(*other.material) == &program &&
                                                   &program != &lit->textured && &program != &unlit));
        };
        for (end = begin + 1; end < order.size() && alike(pieces[order[end]]); ++end) {
        }
        if (&program != used) program.use();
        if (!only && (&program != used || piece.material != prepared) &&
            (&program == &lit->textured || &program == &unlit)) {
            const Material& material = *piece.material;
            bool palette = material.texture && material.texture->isPalette();
            GLuint main = textures.get(palette ? nullptr : material.texture),
                   shine = textures.get(material.emissionTexture);
            glActiveTexture(GL_TEXTURE0 + mainUnit);
            glBindTexture(GL_TEXTURE_2D, main);
            glActiveTexture(GL_TEXTURE0 + emissionUnit);
            glBindTexture(GL_TEXTURE_2D, shine);
            program.set("textureScaleAndOffset", vec4(material.textureScale, material.textureOffset));
            program.set("cutOut", isSolid ? 0.5f : 0.004f);
        }
        if (!isSolid) blend(piece.material->surface == Surface::glowing ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
        used = &program;
        prepared = piece.material;

        size_t instance = firstInstance + begin;
        if (!hasBaseInstance) pointAtInstances(instance, only != nullptr);
        glFrontFace(piece.mirrored != flipped ? GL_CCW : GL_CW);
        const StoredMesh::Form& form = only ? piece.mesh->shadow : piece.mesh->full;
        const StoredMesh::Range& range = form.seenFrom[piece.side];
        GLsizei count = static_cast<GLsizei>(end - begin);
        if (hasBaseInstance)
            glDrawElementsInstancedBaseVertexBaseInstance(GL_TRIANGLES, range.count, GL_UNSIGNED_INT,
                                                          offset(range.offset), count, form.firstVertex,
                                                          static_cast<GLuint>(instance));
        else
            glDrawElementsInstancedBaseVertex(GL_TRIANGLES, range.count, GL_UNSIGNED_INT, offset(range.offset), count,
                                              form.firstVertex);
        ++counts.calls;
        counts.triangles += static_cast<long>(range.count) / 3 * count;
        handOver(static_cast<long>(range.count) / 3 * count);
    }
}

void Renderer::State::setLight(const Program& program, const View& view) {
    program.use();
    program.set("toScreen", view.toScreen);
    program.set("toShadow", toShadow);
    program.set("shadowTexel", 1.0f / std::max(shadowSize, 1));
    program.set("towardsSun", sun ? -sun->object().forward() : vec3(0, 1, 0));
    vec3 sunlight = sun ? squared(sun->colour) * sun->intensity : vec3(0);
    program.set("sunlight", sunlight);
    program.set("ambient", squared(stage.ambient));
    program.set("haze", squared(stage.haze) * (squared(stage.ambient) + sunlight * 0.6f));  // dark at night
    const Camera& camera = *view.camera;
    float middle = view.ahead.y < -0.05f ? view.eye.y / -view.ahead.y : 0;  // distance of the ground that it looks at
    bool hazy = camera.hazeEnd > camera.hazeBegin;
    program.set("viewAxis", view.ahead);
    program.set("hazeRange", hazy ? vec2(middle + camera.hazeBegin, 1 / (camera.hazeEnd - camera.hazeBegin)) : vec2(0));
    if (&program == &lit->water) {
        program.set("origin", vec2(std::fmod(view.eye.x, 32.0f), std::fmod(view.eye.z, 32.0f)));
        program.set("time", static_cast<float>(std::fmod(stage.engine().clock.now(), 4000.0)));
    }
    if (&program == &lit->solidLamps)
        for (int i = 0; i < 8; ++i) {
            std::string index = "[" + std::to_string(i) + "]";
            program.set(("lampPlaces" + index).c_str(), lamps.places[i]);
            program.set(("lampColours" + index).c_str(), lamps.colours[i]);
        }
}

Lamps Renderer::State::lampsNear(const View& view) const {
    std::vector<std::pair<float, const Light*>> near;
    Frustum frustum = view.camera->frustum();
    vec3 middle = view.eye + view.ahead * (view.ahead.y < -0.05f ? view.eye.y / -view.ahead.y : 0.0f);
    for (const Light* light : stage.lights)
        if (light->kind == Light::Kind::lamp && light->intensity > 0 &&
            frustum.touches(light->object().position(), light->range))
            near.emplace_back(glm::distance(light->object().position(), middle), light);
    Lamps lamps;
    lamps.count = std::min<int>(8, static_cast<int>(near.size()));
    std::partial_sort(near.begin(), near.begin() + lamps.count, near.end());
    for (int i = 0; i < 8; ++i) {
        const Light* light = i < lamps.count ? near[i].second : nullptr;
        lamps.places[i] =
            light ? vec4(light->object().position() - view.eye, 1 / std::max(light->range, 0.01f)) : vec4(0, 0, 0, 1);
        lamps.colours[i] = light ? squared(light->colour) * light->intensity : vec3(0);
    }
    return lamps;
}

// --- shadows

/// Draws what the sun sees of the part of the land that the camera sees.
void Renderer::State::drawShadows(const View& view) {
    int wanted = fine() ? 1536 : 768;
    if (shadowSize != wanted) {
        shadowSize = wanted;
        shadowMap = TextureName::make();
        glActiveTexture(GL_TEXTURE0 + shadowUnit);
        glBindTexture(GL_TEXTURE_2D, shadowMap);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, wanted, wanted, 0, GL_DEPTH_COMPONENT, GL_FLOAT, nullptr);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_BORDER);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_BORDER);
        const float lit[] = {1, 1, 1, 1};
        glTexParameterfv(GL_TEXTURE_2D, GL_TEXTURE_BORDER_COLOR, lit);
        shadowFrame = Framebuffer::make();
        glBindFramebuffer(GL_FRAMEBUFFER, shadowFrame);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, shadowMap, 0);
        glDrawBuffer(GL_NONE);
        glReadBuffer(GL_NONE);
    }
    glActiveTexture(GL_TEXTURE0 + shadowUnit);
    glBindTexture(GL_TEXTURE_2D, shadowMap);
    glBindFramebuffer(GL_FRAMEBUFFER, shadowFrame);
    glViewport(0, 0, shadowSize, shadowSize);
    glClear(GL_DEPTH_BUFFER_BIT);
    if (!sun || !view.camera->shadows) return;

    // The corners of the picture, followed down to the ground.
    constexpr float low = -1.5f, high = 6, reach = 150;
    mat4 fromScreen = glm::inverse(view.toScreen);
    vec3 sunAhead = sun->object().forward();
    vec3 right = normalized(glm::cross(view.camera->object().up() + vec3(0, 0.001f, 0), sunAhead));
    glm::mat3 axes(right, glm::cross(sunAhead, right), sunAhead);
    vec3 least(1e9f), most(-1e9f);
    for (int corner = 0; corner < 4; ++corner) {
        auto point = [&](float depth) {
            vec4 p = fromScreen * vec4(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, depth, 1);
            return vec3(p) / p.w;
        };
        vec3 begin = point(-1), way = point(1) - begin;
        for (float height : {low, high}) {
            float along = way.y < 0 ? std::clamp((height - view.eye.y - begin.y) / way.y, 0.0f, 1.0f) : 1;
            vec3 place = begin + way * std::min(along, reach / glm::length(way) +
                                                           std::max(0.0f, (high - view.eye.y - begin.y) / way.y));
            vec3 seen(glm::dot(place, axes[0]), glm::dot(place, axes[1]), glm::dot(place, axes[2]));
            least = glm::min(least, seen);
            most = glm::max(most, seen);
        }
    }
    // Whole steps in size and place, so that shadows stand still while the camera moves.
    vec2 size = glm::ceil((vec2(most) - vec2(least)) / 4.0f + 0.25f) * 4.0f;
    vec2 texel = size / static_cast<float>(shadowSize), middle;
    for (int i = 0; i < 2; ++i) {
        double eye = glm::dot(glm::dvec3(view.eye), glm::dvec3(axes[i]));
        double wantedMiddle = eye + (least[i] + most[i]) / 2;
        middle[i] = static_cast<float>(std::round(wantedMiddle / texel[i]) * texel[i] - eye);
    }
    mat4 toSun = mat4(glm::transpose(axes));
    mat4 window = glm::orthoLH_NO(middle.x - size.x / 2, middle.x + size.x / 2, middle.y - size.y / 2,
                                  middle.y + size.y / 2, least.z - 60, most.z + 2);
    mat4 sunView = window * toSun;
    toShadow = glm::translate(mat4(1), vec3(0.5f)) * glm::scale(mat4(1), vec3(0.5f)) * sunView;

    pieces.clear();
    solidOrder.clear();
    clearOrder.clear();
    Frustum frustum(sunView), seen = view.camera->frustum();
    View fromSun{view.camera, view.eye, sunAhead, sunView, true};
    for (const MeshRenderer* renderer : stage.meshes) {
        if (!renderer->castsShadow || !renderer->mesh || renderer->look().surface != Surface::solid) continue;
        if (!(view.camera->layers >> renderer->object().layer() & 1)) continue;
        vec4 sphere = renderer->sphere();
        if (!frustum.touches(vec3(sphere) - view.eye, sphere.w)) continue;
        // Its shadow may fall beside the picture.
        vec3 shadow = sunAhead * ((sphere.y + sphere.w - low) / std::max(-sunAhead.y, 0.05f));
        if (!seen.touchesAlong(vec3(sphere), sphere.w, shadow)) continue;
        const mat4& pose = renderer->object().matrix();
        if (renderer->mesh->bounds.size().y * glm::length(vec3(pose[1])) < 0.12f) continue;  // flat on the ground
        add(fromSun, renderer->mesh, renderer->look(), pose);
    }
    std::sort(solidOrder.begin(), solidOrder.end(),
              [&](uint32_t a, uint32_t b) { return pieces[a].order < pieces[b].order; });
    instances.clear();
    for (uint32_t i : solidOrder) instances.push_back(pieces[i].instance);
    glBindBuffer(GL_ARRAY_BUFFER, instanceBuffer);
    glBufferData(GL_ARRAY_BUFFER, instances.size() * sizeof(Instance), instances.data(), GL_STREAM_DRAW);
    depth.use();
    depth.set("toScreen", sunView);

    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2);
    bool wasFlipped = std::exchange(flipped, false);
    drawPieces(solidOrder, true, &depth);
    flipped = wasFlipped;
    glDisable(GL_POLYGON_OFFSET_FILL);
}

// --- lines and canvases

void Renderer::State::drawFlat(const std::vector<FlatVertex>& vertices, const std::vector<uint32_t>& indices) {
    glBindVertexArray(flatArray);
    glBindBuffer(GL_ARRAY_BUFFER, flatVertices);
    glBufferData(GL_ARRAY_BUFFER, vertices.size() * sizeof(FlatVertex), vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof(uint32_t), indices.data(), GL_STREAM_DRAW);
    blend(GL_ONE_MINUS_SRC_ALPHA);
}

void Renderer::State::drawLines(const View& view) {
    auto colourOf = [](const vec4& colour) {
        auto byte = [](float part) { return static_cast<uint8_t>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
        return Colour{byte(colour.r), byte(colour.g), byte(colour.b), byte(colour.a)};
    };
    for (const LineRenderer* line : stage.lines) {
        size_t count = line->points.size();
        if (count < 2 || !(view.camera->layers >> line->object().layer() & 1)) continue;
        std::vector<vec3> points;
        for (const vec3& point : line->points)
            points.push_back((line->inWorld ? point : line->object().toWorld(point)) - view.eye);
        std::vector<FlatVertex> vertices;
        std::vector<uint32_t> indices;
        float length = 0;
        for (size_t i = 0; i < count; ++i) {
            vec3 before = points[i] - points[i ? i - 1 : 0], after = points[std::min(i + 1, count - 1)] - points[i];
            vec3 along = normalized(normalized(before) + normalized(after));
            vec3 across = normalized(glm::cross(along, view.flat ? view.ahead : points[i]));
            float part = static_cast<float>(i) / static_cast<float>(count - 1);
            across *= lerp(line->startWidth, line->endWidth, part) / 2;
            length += glm::length(before);
            Colour colour = colourOf(line->startColour + (line->endColour - line->startColour) * part);
            float place = length * line->textureScale;
            vertices.push_back({points[i] + across, {place, 0}, colour});
            vertices.push_back({points[i] - across, {place, 1}, colour});
            uint32_t first = static_cast<uint32_t>(i) * 2;
            if (i + 1 < count)
                indices.insert(indices.end(), {first, first + 1, first + 2, first + 2, first + 1, first + 3});
        }
        GLuint texture = textures.get(line->texture);
        flat.use();
        flat.set("toScreen", view.toScreen);
        glActiveTexture(GL_TEXTURE0 + mainUnit);
        glBindTexture(GL_TEXTURE_2D, texture);
        drawFlat(vertices, indices);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(indices.size()), GL_UNSIGNED_INT, nullptr);
        ++counts.calls;
    }
}

void Renderer::State::drawWorldCanvases(const View& view) {
    for (const CanvasRenderer* canvas : stage.canvases) {
        if (!canvas->visible || !canvas->worldPose || !(view.camera->layers >> canvas->layer & 1)) continue;
        drawCanvas(*canvas, view.toScreen * glm::translate(mat4(1), -view.eye) * *canvas->worldPose, true);
    }
}

void Renderer::State::drawCanvas(const CanvasRenderer& canvas, const mat4& toScreen, bool inWorld) {
    if (canvas.batches().empty()) return;
    std::vector<FlatVertex> vertices;
    vertices.reserve(canvas.vertices().size());
    for (const CanvasVertex& vertex : canvas.vertices())
        vertices.push_back({vec3(vertex.position, 0), vertex.texture, vertex.colour});
    for (const auto& batch : canvas.batches()) textures.get(batch.texture);  // sends them while no state depends on it
    if (!inWorld) glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    flat.use();
    flat.set("toScreen", toScreen);
    drawFlat(vertices, canvas.indices());
    for (const auto& batch : canvas.batches()) {
        if (batch.clip && !inWorld) {
            glEnable(GL_SCISSOR_TEST);
            GLint left = std::lround(batch.clip->x), bottom = std::lround(batch.clip->y);
            glScissor(left, bottom, std::max(0l, std::lround(batch.clip->x + batch.clip->width) - left),
                      std::max(0l, std::lround(batch.clip->y + batch.clip->height) - bottom));
        }
        GLuint texture = textures.get(batch.texture);
        glActiveTexture(GL_TEXTURE0 + mainUnit);
        glBindTexture(GL_TEXTURE_2D, texture);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.indexCount), GL_UNSIGNED_INT,
                       offset(batch.firstIndex * sizeof(uint32_t)));
        glDisable(GL_SCISSOR_TEST);
        ++counts.calls;
    }
}

// --- outside

Renderer::Renderer(Stage& stage) : state_(std::make_unique<State>(stage)) {}
Renderer::~Renderer() = default;
void Renderer::draw() {
    state_->stage.engine().interface.draw();
    state_->draw();
}
const Renderer::Counts& Renderer::counts() const {
    return state_->counts;
}

Image Renderer::picture() const {
    const Target& screen = state_->screen;
    Image image(screen.width(), screen.height());
    std::vector<Colour> rows(image.pixels.size());
    glBindFramebuffer(GL_READ_FRAMEBUFFER, screen.frame());
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x) {
            image.at(x, y) = rows[static_cast<size_t>(image.height - 1 - y) * image.width + x];
            image.at(x, y).alpha = 255;
        }
    return image;
}

}  // namespace platform
