#pragma once

#include <array>
#include <memory>
#include <optional>

#include "platform/render/texture.h"
#include "platform/scene/component.h"

namespace platform {

/// What a camera can see: a point or sphere is tested against its six sides.
struct Frustum {
    std::array<vec4, 6> sides;  ///< each looks inwards
    explicit Frustum(const mat4& worldToScreen);
    bool touches(const vec3& centre, float radius) const;
    bool touchesAlong(const vec3& centre, float radius, const vec3& way) const;  ///< anywhere on its way
};

/// A change of the finished picture, with its strength.
struct ScreenEffect {
    bool on = false;
    float intensity = 1;
};

struct ScreenEffects {
    ScreenEffect vignette{false, 0.5f};  ///< dark corners, colours drifting apart towards them
    ScreenEffect grade;                  ///< faded colours and stronger contrast
    ScreenEffect hurt;                   ///< red corners
    ScreenEffect blur{false, 3};         ///< intensity in pixels of a picture 720 high
    ScreenEffect oldFilm;                ///< brown tones, grain and scratches

    bool any() const { return vignette.on || grade.on || hurt.on || blur.on || oldFilm.on; }
};

/// Films the scene from its object, along +z.
class Camera : public Component {
public:
    enum class Clear { colour, depth, nothing };

    bool orthographic = false;
    float size = 5;             ///< half the height that an orthographic camera shows, in units
    float fieldOfView = 60;     ///< degrees from bottom to top
    float nearPlane = 0.3f;     ///< units
    float farPlane = 1000;      ///< units
    float order = 0;            ///< cameras draw one over the other, the lowest first
    uint32_t layers = ~0u;      ///< bit n: sees layer n
    vec4 viewport{0, 0, 1, 1};  ///< left, bottom, width, height as parts of the screen
    float aspect = 0;           ///< width to height; 0: that of the viewport
    Clear clear = Clear::colour;
    vec4 background{0.53f, 0.75f, 0.87f, 1};
    bool shadows = true;
    bool inStudio = false;            ///< films by a light of its own beside it, whatever the hour
    bool countsAsEye = true;          ///< what it films counts as seen; the map's camera does not
    Ref<SceneObject> subject;         ///< shows through whatever stands before it
    std::shared_ptr<Texture> target;  ///< draws into this texture instead of the screen
    bool onRequest = false;           ///< draws only after `requestPicture`
    /// Haze grows from here to there, in units behind the place of the ground that it looks at; none if both are 0.
    float hazeBegin = 0, hazeEnd = 0;
    ScreenEffects effects;

    /// The next frame draws one picture.
    void requestPicture() { requested_ = true; }
    bool takesPicture() const { return !onRequest || requested_; }
    void pictureTaken() { requested_ = false; }

    /// The matrix of the present kind, or the one that was set in its place.
    mat4 projection() const;
    void setProjection(const mat4& matrix) { ownProjection_ = matrix; }
    void resetProjection() { ownProjection_.reset(); }

    mat4 view() const;  ///< world to camera; z grows away from it
    Frustum frustum() const;
    float currentAspect() const;
    float nearestEdge() const;                       ///< units from the middle of an orthographic picture
    vec3 toScreen(const vec3& point) const;          ///< pixels from the lower left, and the distance ahead
    vec3 toWorld(vec2 pixel, float distance) const;  ///< the point `distance` ahead that shows at this pixel

    void onEnable() override;
    void onDisable() override;

private:
    std::optional<mat4> ownProjection_;
    bool requested_ = false;
};

}  // namespace platform
