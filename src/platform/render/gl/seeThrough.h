#pragma once

#include "platform/render/gl/pieces.h"

namespace platform {
class MeshRenderer;
}

namespace platform::gl {

/// Opens a round window in whatever hides the camera's subject. One sees it on its ground, with the walls around it and
/// the way out, and still what it is that stands before it.
class SeeThrough {
public:
    /// Looks for what to show; before the pieces are gathered.
    void begin(const View& view);
    /// What this thing in view is to the subject.
    Kind kindOf(const View& view, const MeshRenderer& renderer);

    /// The subject, what may hide it and water, after all other solid things. `spare` is as large as the target.
    void draw(const View& view, Pieces& pieces, Surfaces& surfaces, const Target& target, const Target& spare);

private:
    bool isSubject(const MeshRenderer& renderer) const;
    bool buries(const MeshRenderer& renderer) const;
    float skippedFor(float size, float top) const;
    unsigned pointsBehind(const MeshRenderer& renderer, const vec3& towards, float skipped) const;
    void openOrClose();
    static void drawGlass(const View& view, Pieces& pieces, const Surfaces& surfaces);
    vec3 opening(const View& view, const Area& screen) const;

    const SceneObject* subject_ = nullptr;
    vec3 place_{0};           // of its feet
    float radius_ = 0;        // from there to its farthest part
    float breadth_ = 0;       // half of it, however tall its hat is
    unsigned hidden_ = 0;     // which points of it, a bit for each
    float need_ = 0;          // 0..1: how long it has been hidden of late
    bool isOpening_ = false;  // or closes
    float openness_ = 0;      // 0..1
    float passed_ = 0;        // s since the picture before
    double drawnAt_ = -1;     // s: the picture before; at first it opens at once
};

}  // namespace platform::gl
