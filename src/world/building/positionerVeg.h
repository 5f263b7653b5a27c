#pragma once

#include "core/game.h"

namespace game {

/// Puts a plant or a thing a little elsewhere each time it is laid, so that no two places look alike.
class positionerVeg : public Component {
public:
    /// On one axis: whether it varies at all, and by how much from where the template has it.
    struct Range {
        bool can = false;
        float min = 0, max = 0;
    };
    Range x, y, z;                 ///< units
    Range scaleX, scaleY, scaleZ;  ///< added to the scale
    bool canRandomRotate = false;  ///< by quarter turns

    /// Its piece of the map is taken up. What was knocked far from there, into view, stays.
    void leaveRemains();

    void onCreate() override;
    void onEnable() override;

private:
    void copyLook(SceneObject& left);
    void copyBody(SceneObject& left);
    bool isScaled() const { return scaleX.can || scaleY.can || scaleZ.can; }

    vec3 reference_{0}, referenceScale_{1};
    float referenceYaw_ = 0;
};

/// What is left of a thing whose place is gone, for as long as somebody looks at it.
class remains : public Component {
public:
    void onFrame() override;
};

}  // namespace game
