/*
 * Paints the light of lamps near the view into one small texture of the ground, seen from above.
 * `draw` first lets `frame` choose the square of ground, then collects quads in `corners_` from
 * meshes, lights, flashing particles and the camera's subject, and finally draws them into the
 * map. Lamps of a mesh are found once by `lampsOf` and kept in `known_` until the mesh is gone and
 * `forgetUnused` runs. Quads are placed relative to the eye, while heights of lamps are judged in
 * the world.
 */
#include "platform/render/gl/lightMap.h"

#include <algorithm>
#include <cmath>
#include <glm/matrix.hpp>

#include "platform/engine.h"
#include "platform/render/gl/shaders.h"
#include "platform/render/light.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/particleSystem.h"

namespace platform::gl {

namespace {

constexpr int size = 256;         // pixels
constexpr float widest = 10;      // units: as far as any lamp of a model shines
constexpr float oneLamp = 2;      // units: shining surfaces within this space are one lamp
constexpr float faintest = 0.2f;  // glow of marks and coins, which light nothing
constexpr float sunken = -1;      // units: lamps that are so low lie in the water

vec3 colourOf(Colour colour) {
    return vec3(colour.red, colour.green, colour.blue) / 255.0f;
}

vec2 onGround(const vec3& v) {
    return {v.x, v.z};
}

}  // namespace

LightMap::LightMap() : program_(shaders::lampVertex, shaders::lampFragment) {
    bindTexture(lightUnit, map_);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, size, size, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, map_, 0);
    glBindVertexArray(array_);
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    const std::pair<int, size_t> parts[] = {
        {2, offsetof(Corner, place)}, {2, offsetof(Corner, within)}, {4, offsetof(Corner, colour)}};
    for (GLuint i = 0; i < 3; ++i) {
        glVertexAttribPointer(i, parts[i].first, GL_FLOAT, GL_FALSE, sizeof(Corner), offset(parts[i].second));
        glEnableVertexAttribArray(i);
    }
}

void LightMap::draw(const Stage& stage, const View& view) {
    // Emptied before the early return, so that `isLit` turns false by day, though the old map and
    // area remain.
    corners_.clear();
    const LampLights& lights = stage.engine().tables.get<LampLights>();
    if (stage.lampsOn <= 0) return;
    frame(view);
    const Frustum picture = view.camera->frustum();
    for (const MeshRenderer* renderer : stage.meshes) {
        // The camera's layers are bits: layer 3 is seen if bit 3 is set.
        if (!renderer->mesh || !(view.camera->layers >> renderer->object().layer() & 1)) continue;
        const vec4 sphere = renderer->sphere();
        // The sphere is widened because a lamp outside the picture can still light ground inside
        // it.
        if (picture.touches(vec3(sphere), sphere.w + widest)) addLamps(*renderer, view, lights, stage.lampsOn);
    }
    for (const Light* light : stage.lights)
        if (light->kind == Light::Kind::lamp && light->intensity > 0)
            addGlow(light->object().position() - view.eye, light->range,
                    light->colour * (light->intensity * stage.lampsOn));
    for (const ParticleSystem* system : stage.particles)
        if (const float left = system->flashing(); left > 0)
            addGlow(system->object().position() - view.eye, system->light.reach,
                    system->light.colour * (left * stage.lampsOn));
    if (const SceneObject* subject = view.camera->subject)
        addGlow(subject->position() - view.eye, lights.player.reach, lights.player.colour * stage.lampsOn);

    // The frame and viewport of the map stay set afterwards, so whoever draws next has to set its
    // own.
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    glViewport(0, 0, size, size);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendEquation(GL_MAX);  // sums would burn out where lamps stand close
    program_.use();
    program_.set("area", area_);
    glBindVertexArray(array_);
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners_.size() * sizeof(Corner)), corners_.data(),
                 GL_STREAM_DRAW);
    glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(corners_.size()));
    // `blend` sets only factors, so the equation has to be put back here.
    glBlendEquation(GL_FUNC_ADD);
    glDisable(GL_BLEND);
    glEnable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
    bindTexture(lightUnit, map_);
}

void LightMap::forgetUnused() {
    std::erase_if(known_, [](const auto& entry) { return entry.second.owner.expired(); });
}

/// The square of ground that the view sees, in whole steps, so that pools of light stand still while it moves.
void LightMap::frame(const View& view) {
    const mat4 fromScreen = glm::inverse(view.toScreen);
    vec2 least(1e9f), most(-1e9f);
    for (int corner = 0; corner < 4; ++corner) {
        // The bits of `corner` pick the edges of the screen; depth -1 is the near end of the sight
        // line, 1 the far end.
        auto point = [&](float depth) {
            const vec4 p = fromScreen * vec4(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, depth, 1);
            return vec3(p) / p.w;
        };
        const vec3 begin = point(-1), way = point(1) - begin;
        // Follows the sight line down to height 0, which is -eye.y as counted from the eye: from
        // -1 with way -50 and the eye at 20 that is 19 / 50 = 0.38. Lines that do not fall, or
        // meet the ground too late, end at the far plane.
        const float along = way.y < 0 ? std::clamp((-view.eye.y - begin.y) / way.y, 0.0f, 1.0f) : 1;
        const vec2 place = onGround(begin + way * along);
        least = glm::min(least, place);
        most = glm::max(most, place);
    }
    // Whole multiples of 16 keep the pixel size steady while the view changes a little: 40 units
    // give ceil(41 / 16) * 16 = 48, so 48 / 256 = 0.1875 units a pixel.
    const float extent = std::ceil((std::max(most.x - least.x, most.y - least.y) + 1) / 16) * 16;
    const float step = extent / size;
    const vec2 eye = onGround(view.eye), middle = eye + (least + most) / 2.0f;
    // Rounded as a place in the world and only then made relative to the eye; rounding after that
    // would let the map slide with the eye.
    const vec2 begin = glm::floor((middle - extent / 2) / step) * step - eye;
    area_ = {begin, 1 / extent, view.eye.y};
}

const std::vector<LightMap::Lamp>& LightMap::lampsOf(const std::shared_ptr<const Mesh>& mesh,
                                                     const LampLights& lights) {
    // The address may have belonged to a mesh that is gone and be used again by a new one. `owner`
    // tells: it has expired then, as it has in a fresh entry, and the lamps are gathered anew.
    Lamps& lamps = known_[mesh.get()];
    if (!lamps.owner.expired()) return lamps.all;
    lamps = {mesh, {}};
    for (const MeshVertex& vertex : mesh->vertices) {
        if (lights[vertex.slot].reach <= 0) continue;
        // A vertex joins the first lamp of its slot whose box stays below 2 units each way: a box
        // from x 0 to 1.5 takes in 1.9, but not 2.
        auto joins = [&](const Lamp& lamp) {
            const vec3 extent = glm::max(lamp.bounds.max, vertex.position) - glm::min(lamp.bounds.min, vertex.position);
            return lamp.slot == vertex.slot && std::max({extent.x, extent.y, extent.z}) < oneLamp;
        };
        auto lamp = std::find_if(lamps.all.begin(), lamps.all.end(), joins);
        if (lamp == lamps.all.end())
            lamp = lamps.all.insert(lamp, {vertex.slot, {vertex.position, vertex.position}, vec3(0)});
        lamp->bounds = {glm::min(lamp->bounds.min, vertex.position), glm::max(lamp->bounds.max, vertex.position)};
        // The summed normals tell `addBeam` which way the lamp faces.
        lamp->ahead += vertex.normal;
    }
    return lamps.all;
}

void LightMap::addLamps(const MeshRenderer& renderer, const View& view, const LampLights& lights, float lampsOn) {
    const auto& palette = renderer.look().texture;
    if (!palette || !palette->isPalette()) return;
    for (const Lamp& lamp : lampsOf(renderer.mesh, lights)) {
        const LampLight& light = lights[lamp.slot];
        const Colour paint = palette->image().at(lamp.slot, 0);
        const vec3 place = renderer.object().toWorld(lamp.bounds.centre());
        if (glowOf(paint, 1) < faintest) continue;  // wrecks stay dark
        if (place.y > light.highest || place.y < sunken) continue;
        const vec3 colour = light.colour * (light.takesPaint ? colourOf(paint) : vec3(1)) * lampsOn;
        // A glow depends on the height above 0: at 2 a lamp with reach 10 glows min(10, 2 + 3) = 5
        // units far, at 0 only 2.
        if (light.beamWidth > 0)
            addBeam(place - view.eye, renderer.object().rotation() * lamp.ahead, light, colour);
        else  // lower ones reach less far, down to lamps that lie on the ground
            addGlow(place - view.eye, std::min(light.reach, 2 + std::max(place.y, 0.0f) * 1.5f), colour);
    }
}

void LightMap::addGlow(const vec3& place, float reach, const vec3& colour) {
    if (reach > 0) addQuad(onGround(place), {reach, 0}, {0, reach}, colour, false);
}

void LightMap::addBeam(const vec3& place, const vec3& ahead, const LampLight& light, const vec3& colour) {
    const vec2 along = onGround(level(ahead)) * light.reach;
    // `along` turned by a right angle and shortened to half the beam's width: with along (8, 0),
    // reach 8 and width 4 it is (0, -8) * 0.25 = (0, -2).
    const vec2 across = vec2(along.y, -along.x) * (light.beamWidth / 2 / light.reach);
    addQuad(onGround(place), along, across, colour, true);
}

void LightMap::addQuad(const vec2& middle, const vec2& along, const vec2& across, const vec3& colour, bool isBeam) {
    // A glow spreads around `middle`, a beam starts there. The six corners are two triangles with
    // a common edge; their winding does not matter, as `draw` turns culling off.
    const float begin = isBeam ? 0.0f : -1.0f;
    for (const vec2& within : {vec2(begin, -1), vec2(begin, 1), vec2(1, -1), vec2(1, -1), vec2(begin, 1), vec2(1, 1)})
        corners_.push_back({middle + along * within.x + across * within.y, within, colour, isBeam ? 1.0f : 0.0f});
}

}  // namespace platform::gl
