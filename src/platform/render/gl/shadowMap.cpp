/*
 * Renders the depth of shadow casters as the sun sees them, for the surface programs to compare
 * against. Each picture, the map's size is settled first, then a window is fitted around the
 * ground in view, casters are gathered for it, and their depth is drawn. The matrix kept from this
 * leads from places relative to the eye to the map, so it holds only for the view it was drawn
 * with. Without a sun, it is set so that everything counts as lit.
 */
#include "platform/render/gl/shadowMap.h"

#include <algorithm>
#include <cmath>
#include <glm/ext/matrix_clip_space.hpp>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

#include "platform/engine.h"
#include "platform/render/gl/pieces.h"
#include "platform/render/gl/shaders.h"
#include "platform/render/light.h"
#include "platform/render/meshRenderer.h"

namespace platform::gl {

namespace {

// These are heights in the world, so the eye's height is taken off before they are compared with
// places relative to it.
constexpr float low = -1.5f, high = 6;  // units: between these heights shadows are seen

}

ShadowMap::ShadowMap() : depth_(shaders::depthVertex, shaders::depthFragment) {}

// Binds the new framebuffer and leaves it bound, but only when the size changes.
void ShadowMap::setSize(int size) {
    if (size_ == size) return;
    size_ = size;
    map_ = TextureName::make();
    bindTexture(shadowUnit, map_);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, size, size, 0, GL_DEPTH_COMPONENT, GL_FLOAT, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_BORDER);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_BORDER);
    // Beyond its edge the map reads as depth 1, the farthest, so places outside it are lit instead
    // of smeared with the shadows at the rim.
    const float lit[] = {1, 1, 1, 1};
    glTexParameterfv(GL_TEXTURE_2D, GL_TEXTURE_BORDER_COLOR, lit);
    frame_ = Framebuffer::make();
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, map_, 0);
    // There is no colour picture to draw to or read from, and without these two calls some drivers
    // count the frame as incomplete.
    glDrawBuffer(GL_NONE);
    glReadBuffer(GL_NONE);
}

void ShadowMap::draw(const Stage& stage, const View& view, Pieces& pieces, bool fine) {
    // Must come before fromSun, which divides by the size to find the width of a texel.
    setSize(fine ? 1536 : 768);
    const Light* sun = view.camera->shadows ? stage.sun() : nullptr;
    const View sunView = sun ? fromSun(*sun, view) : View{};
    if (sun) gather(stage, view, sunView, pieces);

    // Bound even without a sun, since the lit programs look into it all the same.
    bindTexture(shadowUnit, map_);
    if (!sun) {
        fromWorld_ = mat4(0);  // everybody looks at one point, which nothing can hide
        return;
    }
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    glViewport(0, 0, size_, size_);
    glClear(GL_DEPTH_BUFFER_BIT);
    // Brings -1..1 to 0..1, as texture places and stored depths count: -1 is halved to -0.5, then
    // moved to 0.
    fromWorld_ = glm::translate(mat4(1), vec3(0.5f)) * glm::scale(mat4(1), vec3(0.5f)) * sunView.toScreen;
    depth_.use();
    depth_.set("toScreen", sunView.toScreen);
    glEnable(GL_POLYGON_OFFSET_FILL);
    // Pushes stored depths away from the sun, more so on slopes, or lit faces would throw shadows
    // on themselves.
    glPolygonOffset(1.5f, 2);
    pieces.drawShadows(sunView);
    glDisable(GL_POLYGON_OFFSET_FILL);
}

View ShadowMap::fromSun(const Light& sun, const View& view) const {
    constexpr float reach = 150;  // units: no shadows further away
    mat4 fromScreen = glm::inverse(view.toScreen);
    vec3 ahead = sun.object().forward();
    // The small nudge keeps the cross product from vanishing when the camera's up runs along
    // slanting sunlight.
    vec3 right = normalized(glm::cross(view.camera->object().up() + vec3(0, 0.001f, 0), ahead));
    glm::mat3 axes(right, glm::cross(ahead, right), ahead);
    // The corners of the picture, followed down to the ground.
    vec3 least(1e9f), most(-1e9f);
    for (int corner = 0; corner < 4; ++corner) {
        auto point = [&](float depth) {
            vec4 p = fromScreen * vec4(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, depth, 1);
            return vec3(p) / p.w;
        };
        vec3 begin = point(-1), way = point(1) - begin;
        for (float height : {low, high}) {
            // A share of the way from near to far. From a height of 10 down to -90, height 6 lies
            // at 0.04 and -1.5 at 0.115. Lines that don't descend go on to the end.
            float along = way.y < 0 ? std::clamp((height - view.eye.y - begin.y) / way.y, 0.0f, 1.0f) : 1;
            // The reach counts from where the line comes down to the upper height, so a high
            // camera doesn't spend it on empty air.
            vec3 place = begin + way * std::min(along, reach / glm::length(way) +
                                                           std::max(0.0f, (high - view.eye.y - begin.y) / way.y));
            vec3 seen(glm::dot(place, axes[0]), glm::dot(place, axes[1]), glm::dot(place, axes[2]));
            least = glm::min(least, seen);
            most = glm::max(most, seen);
        }
    }
    // Whole steps in size and place, so that shadows stand still while the camera moves.
    vec2 size = glm::ceil((vec2(most) - vec2(least)) / 4.0f + 0.25f) * 4.0f;
    // The size has at least one unit to spare, which makes room for the rounding below: a span of
    // 30 becomes 32.
    vec2 texel = size / static_cast<float>(size_), middle;
    for (int i = 0; i < 2; ++i) {
        // Rounded in the world's own places, not the eye's, or the grid would travel along with
        // the camera. Doubles keep fractions of a texel far from the origin.
        double eye = glm::dot(glm::dvec3(view.eye), glm::dvec3(axes[i]));
        double wanted = eye + (least[i] + most[i]) / 2;
        middle[i] = static_cast<float>(std::round(wanted / texel[i]) * texel[i] - eye);
    }
    // Begins 60 units nearer to the sun, to catch what stands outside the picture but throws its
    // shadow in.
    mat4 window = glm::orthoLH_NO(middle.x - size.x / 2, middle.x + size.x / 2, middle.y - size.y / 2,
                                  middle.y + size.y / 2, least.z - 60, most.z + 2);
    return {view.camera, view.eye, ahead, window * mat4(glm::transpose(axes))};
}

void ShadowMap::gather(const Stage& stage, const View& view, const View& fromSun, Pieces& pieces) {
    pieces.clear();
    // The two count differently: the map's places from the eye, the picture's from the world's
    // origin.
    Frustum map(fromSun.toScreen), picture = view.camera->frustum();
    for (const MeshRenderer* renderer : stage.meshes) {
        if (!renderer->castsShadow || !renderer->mesh || renderer->look().surface != Surface::solid) continue;
        if (!(view.camera->layers >> renderer->object().layer() & 1)) continue;
        vec4 sphere = renderer->sphere();
        // From the top of the thing down to the lowest height along the light. A top at 3.5 and a
        // slope of -0.5 give 5 / 0.5 = 10 units; the 0.05 bounds it when the sun is low.
        vec3 shadow = fromSun.ahead * ((sphere.y + sphere.w - low) / std::max(-fromSun.ahead.y, 0.05f));
        if (!map.touches(vec3(sphere) - view.eye, sphere.w)) continue;
        if (!picture.touchesAlong(vec3(sphere), sphere.w, shadow)) continue;
        const mat4& pose = renderer->object().matrix();
        if (renderer->mesh->bounds.size().y * glm::length(vec3(pose[1])) < 0.12f) continue;  // flat on the ground
        pieces.add(fromSun, renderer->mesh, renderer->look(), pose);
    }
    pieces.prepare();
}

}  // namespace platform::gl
