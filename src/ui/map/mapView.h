#pragma once

#include <vector>

#include "core/game.h"

namespace platform {
class Camera;
class MeshRenderer;
}  // namespace platform

namespace game {

class Grid;
class gameGUI;

/// What the pause shows: the whole world as a map, and from further away as a globe. Above it hang two cameras, which
/// take over from the one in the street.
///
/// The map shows two worlds side by side: whoever moves over the edge of the first goes on in the second, and is set
/// back unseen.
class mapView : public Component {
public:
    // --- scene values
    Ref<platform::Camera> mapCamera;                      ///< sees the map and all that lies on it
    Ref<platform::Camera> copyCamera;                     ///< sees the streets on the way up and down, and the globe
    Ref<SceneObject> realMap;                             ///< the ground of the whole world, for the way up
    Ref<SceneObject> globeParent;                         ///< the globe with its light
    Ref<SceneObject> globe;                               ///< its poles lie on its y
    std::vector<Ref<platform::MeshRenderer>> globeLight;  ///< what appears around it from far away
    Ref<SceneObject> lightManager;                        ///< the sun of the streets; off while the globe has its own
    Ref<platform::MeshRenderer> ground;                   ///< the map itself, without what lies on it
    uint32_t normalMask = ~0u;                            ///< layers that copyCamera sees: the streets
    uint32_t globeMask = 0;                               ///< the globe
    vec3 planetColor{0.16f, 0.18f, 0.3f};                 ///< light from all sides out there
    vec4 skyColor{0.68f, 0.88f, 0.96f, 1}, spaceColor{0.03f, 0.04f, 0.1f, 1};  ///< behind the globe, near and far

    int switchSize = 6000;  ///< units: from further away the world is a globe; half the height of the picture
    int maxCamSize = 0;     ///< units: the furthest

    void takeOver(const platform::Camera& street);  ///< begins where that camera is
    void giveBack();                                ///< the street has the screen again
    /// Both cameras: looking down by `pitch` and `yaw`, `size` units from the middle of the picture to its top.
    void fly(const vec3& place, float pitch, float yaw, float size);
    /// Where the view hangs over the streets. It may show them on either copy of the world; this picks the nearer one.
    vec3 placeNear(const vec3& street);
    /// The nearest place to this one from where no picture of that size reaches over the map's upper or lower end.
    float inside(float z, float size) const;
    void setOpacity(float alpha);  ///< of the map; what copyCamera sees shines through

    float size() const;
    vec3 place() const;
    bool showsGlobe() const;
    float unitsPerPixel() const;  ///< of a finger that drags the map

    void moveMapNew(const vec2& units);  ///< moves the map's camera, or turns the globe
    void turnGlobe(const vec2& degrees);
    void zoomMapNew(float i, float speed);  ///< nearer by so many pixels of two fingers' distance
    void fitScreen();  ///< after the window has changed its shape the map is still a map, and the globe a globe

private:
    void measure();  // the limits, for the screen's present shape
    void keepInside();
    void checkCam();
    void blendIntoGlobe(float nearness);

    Ref<gameGUI> gui_;
    Ref<const Grid> map_;
    vec3 streetLight_{0};  // from all sides, before the globe changed it
    float alpha_ = 1;
    float copy_ = 0;     // units from the streets to the copy of the world that the map shows them on
    vec2 globeTurn_{0};  // degrees: about its axis, and tilted towards the viewer
};

}  // namespace game
