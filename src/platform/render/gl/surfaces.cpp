/*
 * Chooses the program for each material and tells the programs about sun, haze, lamps and shadows.
 * One set of lit programs exists for each quality, and light() picks the set that all later calls
 * work on. It must therefore run for a view before programFor, open or brighten, and after the
 * shadow map and lamps are drawn, as it copies their matrices and sizes. The sun and ambient light
 * are kept, so that brightening can start from them again. An opening stays in force for program
 * choice until it is closed.
 */
#include "platform/render/gl/surfaces.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <vector>

#include "platform/engine.h"
#include "platform/render/gl/shaders.h"
#include "platform/render/light.h"

namespace platform::gl {

namespace {

// Cut off at 0 first, or a negative colour would turn bright.
vec3 squared(const vec3& colour) {
    return glm::max(colour, vec3(0)) * glm::max(colour, vec3(0));
}

/// How far away the ground lies that a view looks at.
float distanceOfGround(const View& view) {
    // Measured along the view to height 0: an eye at 10 looking down with a slope of -0.5 gives
    // 20. A level or rising view has no such ground and gets 0.
    return view.ahead.y < -0.05f ? view.eye.y / -view.ahead.y : 0;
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
            // The remainder leads the last cell back to the first corner, so that opposite edges
            // meet.
            float low = lerp(corners[j][i], corners[j][(i + 1) % cells], u);
            float high = lerp(corners[(j + 1) % cells][i], corners[(j + 1) % cells][(i + 1) % cells], u);
            pixels.push_back(static_cast<uint8_t>(255 * lerp(low, high, v)));
        }
    TextureName noise = TextureName::make();
    glBindTexture(GL_TEXTURE_2D, noise);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, size, size, 0, GL_RED, GL_UNSIGNED_BYTE, pixels.data());
    // Without this GL expects smaller copies of the texture and would treat it as incomplete.
    // Wrapping stays at GL's default, which repeats.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    return noise;
}

// The lookup goes first, because GLSL must know sunAt before it is called.
Program meshProgram(const char* fragment, const std::string& switches) {
    return {shaders::meshVertex, (std::string(shaders::shadowLookup) + fragment).c_str(), switches};
}

}  // namespace

// Switches are parted by spaces, so a quality that isn't empty has to end in one, as "SOFT " does.
Surfaces::Lit::Lit(const std::string& quality)
    : solid(meshProgram(shaders::meshFragment, quality)),
      solidLamps(meshProgram(shaders::meshFragment, quality + "LAMPS")),
      open(meshProgram(shaders::meshFragment, quality + "OPENING")),
      openLamps(meshProgram(shaders::meshFragment, quality + "OPENING LAMPS")),
      textured(meshProgram(shaders::meshFragment, quality + "TEXTURED")),
      water(meshProgram(shaders::waterFragment, quality + "WATER")) {}

// One colour for all of a face, which is a fan of triangles around its first corner.
Surfaces::Surfaces() : unlit_(meshProgram(shaders::meshFragment, "UNLIT TEXTURED")), noise_(makeNoise()) {
    glProvokingVertex(GL_FIRST_VERTEX_CONVENTION);
}

bool Surfaces::drawsPictures(const Material& material) {
    return (material.texture && !material.texture->isPalette()) || material.emissionTexture || !material.lit;
}

// The order decides: water stays water even when unlit, and unlit comes before textured. Only
// solid, lit things without pictures can open or take lamplight.
const Program& Surfaces::programFor(const Material& material) const {
    if (material.surface == Surface::water) return lit_->water;
    if (!material.lit) return unlit_;
    if (drawsPictures(material) || material.surface != Surface::solid) return lit_->textured;
    if (isOpen_) return hasLamps_ ? lit_->openLamps : lit_->open;
    return hasLamps_ ? lit_->solidLamps : lit_->solid;
}

void Surfaces::light(const Stage& stage, const View& view, const ShadowMap& shadows, const LightMap& lamps, bool fine) {
    lit_ = fine ? &fineLit_ : &plainLit_;
    bindTexture(noiseUnit, noise_);

    const Camera& camera = *view.camera;
    const Light* sun = stage.sun();
    vec3 towardsSun = sun ? -sun->object().forward() : vec3(0, 1, 0);
    sunlight_ = sun ? squared(sun->colour) * sun->intensity : vec3(0);
    ambient_ = squared(stage.ambient);
    // Taken before the sun fades below, so haze keeps its colour while the sun sets. The fade is
    // half done at a height of 0.075 and complete at the horizon.
    const vec3 haze = squared(stage.haze) * (ambient_ + sunlight_ * 0.6f);  // dark at night
    // Fades while it sets, or all walls would change at once when the moon rises on the other side.
    sunlight_ *= std::clamp(towardsSun.y / 0.15f, 0.0f, 1.0f);
    // The studio's sun turns with the camera, so that its subject is lit from the same side
    // however the camera is turned.
    if (camera.inStudio) {
        towardsSun = camera.object().rotation() * glm::normalize(vec3(-0.5f, 0.8f, -0.7f));
        sunlight_ = vec3(0.95f, 0.9f, 0.8f);
        ambient_ = squared(vec3(0.56f, 0.58f, 0.68f));
    }
    // Haze counts from the ground looked at, so a camera that draws back doesn't drown it. With
    // ground at 20 and haze from 30 to 80, it begins at 50, and what lies at 75 is half lost.
    const float begin = distanceOfGround(view) + camera.hazeBegin, length = camera.hazeEnd - camera.hazeBegin;
    for (const Program* program : programs()) {
        program->use();
        program->set("toScreen", view.toScreen);
        program->set("toShadow", shadows.fromWorld());
        program->set("shadowTexel", shadows.texel());
        program->set("towardsSun", towardsSun);
        program->set("sunlight", sunlight_);
        program->set("ambient", ambient_);
        program->set("haze", haze);
        program->set("lampsOn", stage.lampsOn);
        program->set("viewAxis", view.ahead);
        // Zeros make the share of haze 0 everywhere, which also avoids dividing by an empty range.
        program->set("hazeRange", length > 0 ? vec2(begin, 1 / length) : vec2(0));
    }
    lit_->water.use();
    // The water reads its noise at 1/32 and 1/8 of a place, and both repeat within 32 units, so
    // the pattern stays on the ground without a jump.
    lit_->water.set("origin", vec2(std::fmod(view.eye.x, 32.0f), std::fmod(view.eye.z, 32.0f)));
    // After 4000 seconds the four drifts have moved by 40, 24, 84 and 68 whole periods, so
    // starting over doesn't show. Changed speeds must keep this.
    lit_->water.set("time", static_cast<float>(std::fmod(stage.engine().clock.now(), 4000.0)));

    hasLamps_ = lamps.isLit();
    for (const Program* program : {&lit_->solidLamps, &lit_->openLamps}) {
        program->use();
        program->set("lightArea", lamps.area());
    }
}

std::array<const Program*, 7> Surfaces::programs() const {
    return {&lit_->solid, &lit_->solidLamps, &lit_->open, &lit_->openLamps, &lit_->textured, &lit_->water, &unlit_};
}

// Call it after light(), and once for each part: only the program that the lamps call for now gets
// the numbers.
void Surfaces::open(const vec3& opening, const vec3& foot, bool within) {
    isOpen_ = true;
    const Program& program = hasLamps_ ? lit_->openLamps : lit_->open;
    program.use();
    program.set("opening", opening);
    program.set("foot", foot);
    program.set("within", within ? 1.0f : 0.0f);
}

// Mixes from the kept light, not from what was set last, so calls don't add up and a share of 0
// restores the usual light.
void Surfaces::brighten(float share) {
    for (const Program* program : programs()) {
        program->use();
        program->set("sunlight", glm::mix(sunlight_, vec3(0.4f), share));
        program->set("ambient", glm::mix(ambient_, vec3(1.3f), share));
    }
}

}  // namespace platform::gl
