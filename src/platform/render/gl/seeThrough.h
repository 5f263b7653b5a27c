#pragma once

#include "platform/render/gl/gl.h"
#include "platform/render/gl/view.h"

namespace platform {
class MeshRenderer;
}

namespace platform::gl {

class Pieces;
class Surfaces;

/// Lets the camera's subject show through whatever stands before it: brighter, with a white line in a dark one.
class SeeThrough {
public:
    SeeThrough();

    /// Looks for what to show through; before the pieces are gathered.
    void begin(const View& view);
    bool isSubject(const MeshRenderer& renderer) const;
    /// Tells of a thing in view that isn't the subject.
    void mind(const View& view, const MeshRenderer& renderer);

    /// The subject, after all other solid things, into a part of the screen of this size.
    void draw(const View& view, Pieces& pieces, Surfaces& surfaces, const Area& screen) const;

private:
    void drawHidden(const View& view, Pieces& pieces, const Area& screen) const;

    Program form_;
    const SceneObject* subject_ = nullptr;
    vec4 sphere_{0};  // around it
    bool isHidden_ = false;
};

}  // namespace platform::gl
