#include "platform/render/gl/seeThrough.h"

#include <algorithm>
#include <cmath>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>

#include "platform/render/gl/pieces.h"
#include "platform/render/gl/shaders.h"
#include "platform/render/gl/surfaces.h"
#include "platform/render/meshRenderer.h"

namespace platform::gl {

namespace {

constexpr float touching = 1.6f;  // units: a bumper that is no further before the subject doesn't count

/// The view with all depths moved towards the viewer; what it draws stays where it is on the screen.
mat4 nearer(const View& view) {
    const mat4 moved = glm::translate(view.toScreen, -view.ahead * touching);
    mat4 result = view.toScreen;
    for (int column = 0; column < 4; ++column) result[column][2] = moved[column][2];
    return result;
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

}  // namespace

SeeThrough::SeeThrough() : form_(shaders::depthVertex, shaders::plainFragment) {}

void SeeThrough::begin(const View& view) {
    subject_ = view.camera->subject;
    isHidden_ = false;
    if (!subject_) return;
    const vec3 place = subject_->position();
    float radius = 0;
    for (const MeshRenderer* renderer : subject_->allInChildren<MeshRenderer>()) {
        const vec4 sphere = renderer->sphere();
        radius = std::max(radius, glm::distance(vec3(sphere), place) + sphere.w);
    }
    sphere_ = vec4(place, radius);
}

bool SeeThrough::isSubject(const MeshRenderer& renderer) const {
    const SceneObject* object = subject_ ? &renderer.object() : nullptr;
    while (object && object != subject_) object = object->parent();
    return object;
}

void SeeThrough::mind(const View& view, const MeshRenderer& renderer) {
    if (!subject_ || isHidden_) return;
    const vec3 place(sphere_), towards = view.flat ? -view.ahead : normalized(view.eye - place);
    const vec4 sphere = renderer.sphere();
    const vec3 off = vec3(sphere) - place;
    const float along = glm::dot(off, towards);
    if (along + sphere.w < touching || glm::length(off - towards * along) > sphere.w + sphere_.w) return;
    const SceneObject& object = renderer.object();
    const vec3 from = object.toLocal(place + towards * touching);
    isHidden_ = crosses(from, object.toLocal(place + towards * (touching + 1)) - from, renderer.mesh->bounds,
                        sphere_.w / std::max(std::abs(object.localScale().x), 0.01f));
}

void SeeThrough::draw(const View& view, Pieces& pieces, Surfaces& surfaces, const Area& screen) const {
    if (!isHidden_) return pieces.drawSubject(view, surfaces);
    drawHidden(view, pieces, screen);
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(GL_EQUAL, 0, 0xFF);
    pieces.drawSubject(view, surfaces);
    glStencilFunc(GL_EQUAL, 1, 0xFF);
    surfaces.brighten(true);
    pieces.drawSubject(view, surfaces);
    surfaces.brighten(false);
    glDisable(GL_STENCIL_TEST);
}

/// The lines around what is hidden; marks it in the stencil, and clears the depth there for the subject itself.
void SeeThrough::drawHidden(const View& view, Pieces& pieces, const Area& screen) const {
    const struct {
        vec3 colour;
        float width;  // pixels of a picture 720 high
    } lines[] = {{{0.07f, 0.09f, 0.2f}, 4.5f}, {{1, 0.98f, 0.92f}, 2.5f}};
    const mat4 toScreen = nearer(view);
    const float pixel = static_cast<float>(screen.height) / 720.0f;
    form_.use();
    glDepthFunc(GL_GREATER);
    glDepthMask(GL_FALSE);
    for (const auto& line : lines) {
        form_.set("colour", line.colour);
        for (const vec2& way : {vec2(1, 0), vec2(-1, 0), vec2(0, 1), vec2(0, -1)}) {
            const vec2 shift = way * line.width * pixel * 2.0f / vec2(screen.width, screen.height);
            form_.set("toScreen", glm::translate(mat4(1), vec3(shift, 0)) * toScreen);
            pieces.drawSubjectForm(view);
        }
    }
    form_.set("toScreen", toScreen);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(GL_ALWAYS, 1, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    pieces.drawSubjectForm(view);
    glStencilFunc(GL_EQUAL, 1, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
    glDepthFunc(GL_ALWAYS);
    glDepthMask(GL_TRUE);
    glDepthRange(1, 1);
    pieces.drawSubjectForm(view);
    glDepthRange(0, 1);
    glDepthFunc(GL_LESS);
    glDisable(GL_STENCIL_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}

}  // namespace platform::gl
