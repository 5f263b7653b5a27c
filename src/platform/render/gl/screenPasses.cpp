/*
 * Runs programs over a finished picture, reading one target and writing the other, since a picture
 * can't be read while it is drawn to. Work on the whole picture ends by exchanging `screen` and
 * `spare_`, so both must have the same size and a caller must ask `screen` anew for its frame or
 * texture afterwards. Work on a part ends in `screen` itself.
 */
#include "platform/render/gl/screenPasses.h"

#include <utility>

#include "platform/render/gl/shaders.h"

namespace platform::gl {

namespace {

constexpr vec4 everything{0, 0, 1, 1};

}  // namespace

ScreenPasses::ScreenPasses(Renderer::Counts& counts)
    : counts_(counts),
      smoothing_(shaders::pictureVertex, shaders::smoothFragment),
      blurring_(shaders::pictureVertex, shaders::blurFragment),
      effects_(shaders::pictureVertex, shaders::effectsFragment) {}

/// With the program in use.
void ScreenPasses::pass(const Program& program, const Target& from, const Target& to, const vec4& part) {
    to.bind();
    const Area area = to.part(part);
    glViewport(area.left, area.bottom, area.width, area.height);
    // These three stay off afterwards, and the viewport stays as set; whoever draws next sets what
    // it needs.
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_BLEND);
    glDisable(GL_CULL_FACE);
    bindTexture(mainUnit, from.colour());
    program.set("part", part);
    // The four corners come without vertex data, but a core profile still wants a vertex array
    // bound.
    glBindVertexArray(noArray_);
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    ++counts_.calls;
}

void ScreenPasses::smooth(Target& screen) {
    smoothing_.use();
    smoothing_.set("pixel", vec2(1.0f / screen.width(), 1.0f / screen.height()));
    pass(smoothing_, screen, spare_, everything);
    std::swap(screen, spare_);
}

/// `reach` in pixels. The part must come out of the last pass in `screen`, so there are two passes a round.
void ScreenPasses::blur(Target& screen, const vec4& part, float reach) {
    blurring_.use();
    const vec2 size(screen.width(), screen.height());
    // Each round blurs across, then upwards. A reach of 6 gives steps of 2 pixels, then of 1.
    for (float scale : {1.0f, 0.5f}) {
        blurring_.set("pixel", vec2(scale * reach / 3.0f, 0) / size);
        pass(blurring_, screen, spare_, part);
        blurring_.set("pixel", vec2(0, scale * reach / 3.0f) / size);
        pass(blurring_, spare_, screen, part);
    }
}

void ScreenPasses::addEffects(const Camera& camera, Target& screen, float time) {
    const vec4& part = camera.viewport;
    const ScreenEffects& all = camera.effects;
    // Intensity is meant for a height of 720, so 4 becomes 6 pixels at 1080 and looks alike at any
    // size.
    if (all.blur.on) blur(screen, part, all.blur.intensity * static_cast<float>(screen.height()) / 720.0f);
    auto strength = [](const ScreenEffect& effect) { return effect.on ? effect.intensity : 0.0f; };
    vec4 strengths(strength(all.vignette), strength(all.grade), strength(all.hurt), strength(all.oldFilm));
    if (strengths == vec4(0)) return;
    effects_.use();
    effects_.set("strengths", strengths);
    effects_.set("time", time);
    pass(effects_, screen, spare_, part);
    // Only a pass over the whole picture fills all of `spare_`; otherwise old content would come
    // along with the exchange.
    if (part == everything) return std::swap(screen, spare_);
    // The rest of the picture stays as it was.
    const Area area = screen.part(part);
    const GLint right = area.left + area.width, top = area.bottom + area.height;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, spare_.frame());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, screen.frame());
    // Both rectangles are equal, so pixels are copied one to one.
    glBlitFramebuffer(area.left, area.bottom, right, top, area.left, area.bottom, right, top, GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
}

}  // namespace platform::gl
