#pragma once

#include <functional>

#include "platform/physics/collider.h"

namespace platform {

/// The ground of a whole map as one shape, so that nothing sliding on it meets a seam. Cell (i, j) is a square around
/// (i * size, j * size) on the object's height; `isDry` says whether it is land. It is asked again each time, so a
/// change of the map needs no message.
class Land : public Collider {
public:
    Land(int cellsX, int cellsZ, float cellSize, std::function<bool(int i, int j)> isDry);
    bool isDryAt(const vec3& point) const;  ///< a point of the world
    Collider& copyTo(SceneObject& object) const override;

private:
    std::unique_ptr<CollisionShape> makeShape(const vec3& scale) const override;
    vec3 localCentre() const override { return vec3(0); }

    int cellsX_, cellsZ_;
    float cellSize_;
    std::function<bool(int, int)> isDry_;
};

}  // namespace platform
