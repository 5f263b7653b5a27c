#pragma once

#include <deque>
#include <functional>

#include "platform/render/model.h"

namespace platform {

enum class Axis { x, y, z };

/// Builds a model from blocks, in the model's own space: x right, y up, z forward (a model faces +z), in units.
///
///     ModelBuilder m;
///     m.box(paint, {0, 0.35f, 0}, {1.6f, 0.5f, 4}).bevel(0.06f);
///     m.cylinder(tyre, {0.7f, 0, 1.3f}, 0.35f, 0.25f, Axis::x).ends(rim).both();
///     m.part("leftDoor", {-0.8f, 0.4f, 0.5f}, [&] { m.box(paint, {-0.8f, 0.4f, 0}, {0.05f, 0.6f, 1}); });
///     return m.build();
///
/// Every shape is placed by its `foot`: the middle of the underside of the space that it fills. Colours are slots of
/// the palette. Faces that are hidden inside other shapes are left out, and joints are darkened, by `build`.
class ModelBuilder {
public:
    class Shape {
    public:
        Shape& bevel(float size);        ///< cuts the edges of a box; costs four times the triangles
        Shape& taper(float x, float z);  ///< size of the far end: 1 as wide as the near one, 0 a ridge
        Shape& lean(float x, float z);   ///< shifts the far end, in units
        Shape& turn(float yaw, float pitch = 0, float roll = 0);  ///< about the middle, in degrees
        Shape& ends(int slot);  ///< colour of top and underside, or of a lying shape's ends
        Shape& both();          ///< the same once more, mirrored to the other side (-x)

    private:
        friend class ModelBuilder;
        enum class Kind { box, cylinder, ball, profile, patch, panel };

        Kind kind_ = Kind::box;
        int slot_ = 0, endSlot_ = 0;
        vec3 foot_{0}, size_{1};  // the space it fills before it is turned
        Axis axis_ = Axis::y;
        int sides_ = 4;
        float bevelSize_ = 0;
        vec2 farScale_{1}, farShift_{0};
        quat turned_{1, 0, 0, 0};
        std::vector<vec2> outline_;  // of a profile: (z, y), seen from its middle
        mat4 place_{1};
        bool onBothSides_ = false;
        int part_ = 0;

        friend struct ShapeGeometry;
    };

    /// `onGround`: the model stands on the ground for ever, so nobody sees its underside.
    enum class Stands { free, onGround };
    explicit ModelBuilder(Stands stands = Stands::free);

    Shape& box(int slot, vec3 foot, vec3 size);
    /// A ramp that rises towards +z.
    Shape& wedge(int slot, vec3 foot, vec3 size);
    /// A gable whose ridge runs along z.
    Shape& gable(int slot, vec3 foot, vec3 size);
    /// Standing (y) or lying (x, z); `taper` makes a cone.
    Shape& cylinder(int slot, vec3 foot, float radius, float length, Axis axis = Axis::y, int sides = 10);
    Shape& ball(int slot, vec3 foot, vec3 size, int sides = 7);
    /// A side view, given as points (z, y) in either order round, made `width` wide and centred on `x`: the quickest
    /// way to a car's body. `taper` narrows it towards the top of the side view.
    Shape& profile(int slot, std::vector<vec2> outline, float width, float x = 0);
    /// A flat patch of colour that lies on top of something: lines on a road, stones in a path.
    Shape& patch(int slot, vec3 at, vec2 size);
    /// An upright flat board that faces +z: the cheapest window or sign. Where the main texture is no palette, it shows
    /// the whole of it (posters, screens, number plates).
    Shape& panel(vec3 foot, vec2 size, int slot = 0);

    /// What `shapes` adds is repeated at -x.
    void mirrored(const std::function<void()>& shapes);
    /// Moves, turns (yaw, degrees) and scales what `shapes` adds.
    void place(vec3 at, float yaw, float scale, const std::function<void()>& shapes);
    void place(vec3 at, float yaw, const std::function<void()>& shapes) { place(at, yaw, 1, shapes); }
    /// Where a point lies in the model, seen from inside `place`.
    vec3 placed(const vec3& point) const { return vec3(place_ * vec4(point, 1)); }

    /// A part that moves about its pivot. All places inside `shapes` stay places in the model. The tag is the name
    /// unless given.
    ModelPart& part(std::string name, vec3 pivot, const std::function<void()>& shapes);
    /// A part that rules find, colour or hide, and that stays where it is.
    ModelPart& part(std::string name, const std::function<void()>& shapes);
    /// An empty part that marks a place and a direction.
    ModelPart& marker(std::string name, vec3 at, float yaw = 0);

    Model build() const;

private:
    struct Part {
        ModelPart description;
        mat4 pose{1};  // in the model
        bool moves = true;
    };

    Shape& add(Shape::Kind kind, int slot, vec3 foot, vec3 size);
    Part& open(std::string name, const mat4& pose, bool moves, const std::function<void()>& shapes);
    bool isFixedTo(int part, int other) const;

    Stands stands_;
    std::deque<Part> parts_;
    std::deque<Shape> shapes_;
    int openPart_ = 0;
    mat4 place_{1};
};

}  // namespace platform
