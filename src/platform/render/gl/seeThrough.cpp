#include "platform/render/gl/seeThrough.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <glm/geometric.hpp>

#include "platform/clock.h"
#include "platform/engine.h"
#include "platform/render/gl/surfaces.h"
#include "platform/render/meshRenderer.h"

namespace platform::gl {

namespace {

constexpr float touching = 1.6f;  // units: a bumper that is no further before the subject doesn't count
constexpr float beside = 0.8f;    // the same to the subject's breadth, of what is taller: one walks close to a shelter
constexpr float wall = 2;         // radius, to the subject's, of what hides it even so
constexpr float house = 4;        // radius: what is smaller and hides nothing itself stays solid, as a car beside it
constexpr float window = 2.2f;    // radius of the window to that of the subject
constexpr float feet = 0.35f;     // units above the subject's place: lower things hide nothing of it
constexpr float opens = 0.17f;    // s until it is wholly open
constexpr float waits = 0.12f;    // s: what hides the subject no longer, as a post that it passes, stays solid
constexpr float lingers = 0.3f;   // s that it stays open in view, or it would flicker between the flowers of a field
constexpr float low = 1.1f;       // height, to the subject's breadth, of what stays solid: cars beside a car, not buses

/// Where one looks for it, in parts of its radius: both sides, and from nose to tail. With two of them hidden nobody
/// sees any more which way it stands. Who goes on foot has no nose: of him the middle must be hidden, too.
constexpr vec3 middle(0, 0.3f, 0);
constexpr vec3 points[] = {middle,          {0.3f, 0.3f, 0},  {-0.3f, 0.3f, 0}, {0, 0.3f, 0.6f},
                           {0, 0.3f, 0.3f}, {0, 0.3f, -0.3f}, {0, 0.3f, -0.6f}};
constexpr int enough = 2;
constexpr unsigned middleIsHidden = 1;  // the first of the points
constexpr float person = 1;             // units: half the breadth of whoever goes on foot is less, even when he swims

/// Whether a ray meets a triangle, from either side.
bool meets(const vec3& from, const vec3& way, const vec3& a, const vec3& b, const vec3& c) {
    const vec3 ab = b - a, ac = c - a, across = glm::cross(way, ac);
    const float volume = glm::dot(ab, across);
    if (std::abs(volume) < 1e-9f) return false;
    const vec3 off = from - a, turned = glm::cross(off, ab);
    const float u = glm::dot(off, across) / volume, v = glm::dot(way, turned) / volume;
    return u >= 0 && v >= 0 && u + v <= 1 && glm::dot(ac, turned) / volume > 0;
}

bool meets(const vec3& from, const vec3& way, const Mesh& mesh) {
    const auto& corners = mesh.shadowIndices.empty() ? mesh.indices : mesh.shadowIndices;
    const auto at = [&](size_t i) { return mesh.vertices[corners[i]].position; };
    for (size_t i = 0; i + 2 < corners.size(); i += 3)
        if (meets(from, way, at(i), at(i + 1), at(i + 2))) return true;
    return false;
}

/// Whether the way from `from` along `direction` leads through a box that is `margin` wider to each side.
bool crosses(const vec3& from, const vec3& direction, const Bounds& box, float margin) {
    float begin = 0, end = 1e6f;
    for (int axis = 0; axis < 3; ++axis) {
        const float more = axis == 1 ? 0 : margin;  // the ground beside it hides nothing
        const float low = box.min[axis] - more - from[axis], high = box.max[axis] + more - from[axis];
        if (std::abs(direction[axis]) < 1e-6f) {
            if (low > 0 || high < 0) return false;
            continue;
        }
        begin = std::max(begin, std::min(low / direction[axis], high / direction[axis]));
        end = std::min(end, std::max(low / direction[axis], high / direction[axis]));
    }
    return begin < end;
}

/// Whoever is thrown through the air lies beside his object until he gets up.
vec3 placeOf(const SceneObject& subject, const std::vector<MeshRenderer*>& parts) {
    const vec3 place = subject.position();
    vec4 body(place, 0);
    for (const MeshRenderer* part : parts)
        if (const vec4 sphere = part->sphere(); sphere.w > body.w) body = sphere;
    const vec3 off(body.x - place.x, 0, body.z - place.z);
    return glm::length(off) > body.w ? place + off : place;
}

/// Within the opening.
void copyDepth(const Target& from, const Target& to, const vec3& opening) {
    const auto left = static_cast<GLint>(opening.x - opening.z), right = static_cast<GLint>(opening.x + opening.z) + 1;
    const auto bottom = static_cast<GLint>(opening.y - opening.z), top = static_cast<GLint>(opening.y + opening.z) + 1;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from.frame());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to.frame());
    glBlitFramebuffer(left, bottom, right, top, left, bottom, right, top, GL_DEPTH_BUFFER_BIT, GL_NEAREST);
}

}  // namespace

void SeeThrough::begin(const View& view) {
    subject_ = view.camera->subject;
    hidden_ = 0;
    if (!subject_) return;
    const double now = subject_->engine().clock.realNow();
    passed_ = static_cast<float>(std::min(now - drawnAt_, 1.0));
    drawnAt_ = now;
    const auto parts = subject_->allInChildren<MeshRenderer>();
    place_ = placeOf(*subject_, parts);
    radius_ = breadth_ = 0;
    for (const MeshRenderer* renderer : parts) {
        const vec4 sphere = renderer->sphere();
        radius_ = std::max(radius_, glm::distance(vec3(sphere), place_) + sphere.w);
        breadth_ = std::max(breadth_, glm::distance(vec2(sphere.x, sphere.z), vec2(place_.x, place_.z)) + sphere.w);
    }
}

bool SeeThrough::isSubject(const MeshRenderer& renderer) const {
    const SceneObject* object = &renderer.object();
    while (object && object != subject_) object = object->parent();
    return object;
}

Kind SeeThrough::kindOf(const View& view, const MeshRenderer& renderer) {
    if (!subject_) return Kind::usual;
    if (isSubject(renderer)) return Kind::subject;
    const vec3 towards = view.flat ? -view.ahead : normalized(view.eye - place_);
    const vec4 sphere = renderer.sphere();
    const vec3 off = vec3(sphere) - place_;
    const float along = glm::dot(off, towards);
    if (glm::length(off - towards * along) > sphere.w + window * radius_) return Kind::usual;
    const SceneObject& object = renderer.object();
    const Bounds& box = renderer.mesh->bounds;
    const float top = object.toWorld(vec3(0, box.max.y, 0)).y;
    float skipped = skippedFor(sphere.w, top);
    if (along + sphere.w < skipped) return Kind::usual;
    if (top < place_.y + low * breadth_) {
        if (!buries(renderer)) return Kind::usual;
        skipped = 0;
    }
    const vec3 from = object.toLocal(place_ + towards * skipped);
    const vec3 way = object.toLocal(place_ + towards * (skipped + 1)) - from;
    const float scale = std::max(std::abs(object.localScale().x), 0.01f);
    if (!crosses(from, way, box, window * radius_ / scale)) return Kind::usual;
    const unsigned hides =
        crosses(from, way, box, 0.5f * radius_ / scale) ? pointsBehind(renderer, towards, skipped) : 0;
    hidden_ |= hides;
    return hides || sphere.w > house ? Kind::cover : Kind::usual;
}

/// Units before the subject in which a thing of that size (its radius) and height doesn't count.
float SeeThrough::skippedFor(float size, float top) const {
    if (size >= wall * radius_) return 0;
    return top > place_.y + radius_ ? std::min(touching, beside * breadth_) : touching;
}

/// Whether the subject stands in it, as one can in a heap of sand. What sinks has only the water above it.
bool SeeThrough::buries(const MeshRenderer& renderer) const {
    if (place_.y < -feet) return false;
    const SceneObject& object = renderer.object();
    const vec3 place = object.toLocal(place_ + middle * radius_);
    const auto& [least, most] = renderer.mesh->bounds;
    for (int axis = 0; axis < 3; ++axis)
        if (place[axis] < least[axis] || place[axis] > most[axis]) return false;
    return meets(place, vec3(0, 1, 0), *renderer.mesh);
}

/// Which points of the subject it hides, a bit for each. A roof that is only near, or a yard in a ring of houses, hides
/// none. Nor does a wall that it stands before and touches: some of the points may lie inside, but not the middle.
unsigned SeeThrough::pointsBehind(const MeshRenderer& renderer, const vec3& towards, float skipped) const {
    const SceneObject& object = renderer.object();
    const auto isHidden = [&](const vec3& point) {
        const vec3 place = place_ + subject_->rotation() * point * radius_ + towards * skipped;
        const vec3 from = object.toLocal(place);
        return meets(from, object.toLocal(place + towards) - from, *renderer.mesh);
    };
    if (skipped < touching && !isHidden(middle)) skipped = touching;
    unsigned hidden = 0;
    for (size_t i = 0; i < std::size(points); ++i)
        if (isHidden(points[i])) hidden |= 1u << i;
    return hidden;
}

void SeeThrough::draw(const View& view, Pieces& pieces, Surfaces& surfaces, const Target& target, const Target& spare) {
    if (subject_) openOrClose();
    if (openness_ == 0 || !subject_) {  // a map beside the picture has none, and leaves the window as it is
        pieces.drawSubject(view, surfaces);
        pieces.drawCovers(view, surfaces);
        return pieces.drawWater(view, surfaces);
    }
    surfaces.brighten(openness_);  // it stands in their shadow
    pieces.drawSubject(view, surfaces);
    surfaces.brighten(0);
    const vec3 opening = this->opening(view, target.part(view.camera->viewport));
    const float height = std::max(place_.y, 0.0f) + feet;  // the ground is whole where it sinks
    const vec3 foot = vec3(place_.x, height, place_.z) - view.eye;
    surfaces.open(opening, foot, false);
    pieces.drawCovers(view, surfaces);
    pieces.drawWater(view, surfaces);  // or it would wash over the glass
    surfaces.open(opening, foot, true);
    copyDepth(target, spare, opening);
    target.bind();
    drawGlass(view, pieces, surfaces);
    copyDepth(spare, target, opening);  // smoke and lines behind the glass show too
    target.bind();
    surfaces.close();
}

void SeeThrough::openOrClose() {
    const bool isHidden = std::popcount(hidden_) >= enough && (breadth_ > person || hidden_ & middleIsHidden);
    need_ = std::clamp(need_ + (isHidden ? passed_ / waits : -passed_ / lingers), 0.0f, 1.0f);
    if (need_ == 0 || need_ == 1) isOpening_ = need_ == 1;
    openness_ = std::clamp(openness_ + (isOpening_ ? passed_ : -passed_) / opens, 0.0f, 1.0f);
}

/// Of several walls only the nearest tints what is behind, or the subject would be lost in murk.
void SeeThrough::drawGlass(const View& view, Pieces& pieces, const Surfaces& surfaces) {
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    pieces.drawCovers(view, surfaces);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glDepthFunc(GL_EQUAL);
    glEnable(GL_BLEND);
    blend(GL_ONE_MINUS_SRC_ALPHA);
    pieces.drawCovers(view, surfaces);
    glDisable(GL_BLEND);
    glDepthFunc(GL_LESS);
}

/// Middle and radius, in pixels.
vec3 SeeThrough::opening(const View& view, const Area& screen) const {
    const auto pixel = [&](const vec3& place) {
        const vec4 seen = view.toScreen * vec4(place - view.eye, 1);
        return (vec2(seen) / seen.w * 0.5f + 0.5f) * vec2(screen.width, screen.height) +
               vec2(screen.left, screen.bottom);
    };
    const vec2 middle = pixel(place_);
    const vec3 aside = view.camera->object().right() * (window * radius_ * openness_);
    return {middle, std::max(glm::distance(middle, pixel(place_ + aside)), 1.0f)};
}

}  // namespace platform::gl
