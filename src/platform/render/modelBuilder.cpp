/*
 * Turns blocks, described by chained calls, into the meshes of a model. Each call records a Shape
 * together with the placement and the part that are open at that moment; nothing is built until
 * build. There ShapeGeometry makes the faces in model space, Surroundings drops the hidden ones
 * and darkens corners, and one MeshWriter for each part collects the rest. Only at the end are the
 * vertices moved into the space of their part, so blocks of different parts can be compared
 * directly before that.
 */
#include "platform/render/modelBuilder.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/matrix.hpp>
#include <unordered_map>

namespace platform {

namespace {

constexpr float pi = 3.14159265358979f;

struct Corner {
    vec3 position{0};
    vec3 normal{0};  // zero: that of the face
    vec2 texture{0};
};

/// A flat polygon; `triangles` is filled only where a fan from the first corner would not do.
struct Face {
    // Their order decides where the face looks: directionOf follows it, and so do the triangles.
    std::vector<Corner> corners;
    int slot = 0;
    std::vector<uint32_t> triangles;
};

// The sum is twice the area long and points to where the face looks: the unit square (0, 0), (1,
// 0), (1, 1), (0, 1) in x and y gives (0, 0, 2), hence +z. A face without area gives zero, which
// build takes as the sign to leave it out.
vec3 directionOf(const Face& face) {
    vec3 sum(0);  // Newell's sum: also right for faces that are not convex
    for (size_t i = 0; i < face.corners.size(); ++i) {
        const vec3 &a = face.corners[i].position, &b = face.corners[(i + 1) % face.corners.size()].position;
        sum += vec3((a.y - b.y) * (a.z + b.z), (a.z - b.z) * (a.x + b.x), (a.x - b.x) * (a.y + b.y));
    }
    float length = glm::length(sum);
    return length > 1e-12f ? sum / length : vec3(0);
}

// Above zero when b turns counter-clockwise from a, zero when both run along one line.
float cross(vec2 a, vec2 b) {
    return a.x * b.y - a.y * b.x;
}

// Positive for a counter-clockwise outline, negative for a clockwise one; profile relies on the
// sign to put outlines in order.
float areaOf(const std::vector<vec2>& outline) {
    float sum = 0;
    for (size_t i = 0; i < outline.size(); ++i) sum += cross(outline[i], outline[(i + 1) % outline.size()]);
    return sum / 2;
}

bool inside(const std::vector<vec2>& outline, vec2 p) {
    bool in = false;
    // Counts the edges that a ray from p towards +x crosses; an odd number means inside. An edge
    // of constant y fails the first test, so the division by b.y - a.y never meets zero.
    for (size_t i = 0, j = outline.size() - 1; i < outline.size(); j = i++) {
        vec2 a = outline[i], b = outline[j];
        if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x) in = !in;
    }
    return in;
}

/// Cuts a simple polygon (counter-clockwise) into triangles by clipping its ears.
std::vector<uint32_t> triangulate(const std::vector<vec2>& outline) {
    // `left` holds the indices of the corners not yet cut off. An outline of n corners yields n -
    // 2 triangles, one for each ear and one for the last three corners; fewer than three corners
    // yield none.
    std::vector<uint32_t> left(outline.size()), triangles;
    for (size_t i = 0; i < left.size(); ++i) left[i] = i;
    auto isEar = [&](size_t i) {
        size_t n = left.size();
        uint32_t a = left[(i + n - 1) % n], b = left[i], c = left[(i + 1) % n];
        // A corner that bends inwards or lies on a straight line cannot be cut off.
        if (cross(outline[b] - outline[a], outline[c] - outline[b]) <= 0) return false;
        return std::none_of(left.begin(), left.end(), [&](uint32_t p) {
            // Points on the border count as inside as well, so an ear that merely touches another
            // corner is refused.
            return p != a && p != b && p != c && cross(outline[b] - outline[a], outline[p] - outline[a]) >= 0 &&
                   cross(outline[c] - outline[b], outline[p] - outline[b]) >= 0 &&
                   cross(outline[a] - outline[c], outline[p] - outline[c]) >= 0;
        });
    };
    while (left.size() > 3) {
        size_t ear = 0;
        while (ear < left.size() && !isEar(ear)) ++ear;
        if (ear == left.size()) ear = 0;  // a crossed outline: any triangle is better than a hole
        size_t n = left.size();
        // Previous, ear, next: the triangle keeps the direction of the outline.
        triangles.insert(triangles.end(), {left[(ear + n - 1) % n], left[ear], left[(ear + 1) % n]});
        left.erase(left.begin() + static_cast<long>(ear));
    }
    if (left.size() == 3) triangles.insert(triangles.end(), left.begin(), left.end());
    return triangles;
}

/// The outline moved inwards by `distance` on every edge.
std::vector<vec2> shrunk(const std::vector<vec2>& outline, float distance) {
    size_t n = outline.size();
    std::vector<vec2> result(n);
    for (size_t i = 0; i < n; ++i) {
        // Needs a counter-clockwise outline, whose inner side is to the left of each edge, and no
        // two equal corners in a row, as an edge of no length has no direction.
        vec2 before = glm::normalize(outline[i] - outline[(i + n - 1) % n]);
        vec2 after = glm::normalize(outline[(i + 1) % n] - outline[i]);
        vec2 inwards = vec2(-before.y, before.x) + vec2(-after.y, after.x);
        // At a right angle the dot product is 0 and the corner moves by `distance` along both
        // normals, which is exact. The lower limit of 0.4 holds back sharp corners: at a dot
        // product of -0.9 the corner moves about 1.1 times the distance instead of 4.5 times.
        result[i] = outline[i] + inwards * (distance / std::max(0.4f, 1 + glm::dot(before, after)));
    }
    return result;
}

}  // namespace

/// What a shape looks like: its faces, and whether a point lies inside it. Blocks are made standing on their near end
/// around the origin; then the far end is scaled and shifted, and the whole is laid down, turned and placed.
struct ShapeGeometry {
    using Kind = ModelBuilder::Shape::Kind;

    // Only a reference, so the shape must outlive this geometry; in build it belongs to the
    // builder.
    const ModelBuilder::Shape& shape;
    vec3 size;  // standing
    mat4 toModel;
    mat4 fromModel;

    ShapeGeometry(const ModelBuilder::Shape& shape, bool otherSide) : shape(shape), size(shape.size_) {
        // The axes are exchanged in a circle, which turns the block without mirroring it. A size
        // of (4, 1, 2) along x stands as (2, 4, 1): its length of 4 becomes the height, and `lay`
        // brings that back to x.
        glm::mat3 lay(1);
        if (shape.axis_ == Axis::x) {
            size = {shape.size_.z, shape.size_.x, shape.size_.y};
            lay = glm::mat3({0, 0, 1}, {1, 0, 0}, {0, 1, 0});
        } else if (shape.axis_ == Axis::z) {
            size = {shape.size_.y, shape.size_.z, shape.size_.x};
            lay = glm::mat3({0, 1, 0}, {0, 0, 1}, {1, 0, 0});
        }
        // Read from the right: lay down, turn about the middle, then lift by half the height,
        // because `foot_` is the middle of the underside while the standing block lies around the
        // origin.
        toModel = glm::translate(mat4(1), shape.foot_ + vec3(0, shape.size_.y / 2, 0)) * glm::mat4_cast(shape.turned_) *
                  mat4(lay);
        // Mirrored before `place_` is applied, so the plane of the mirror is x = 0 of the
        // surrounding place and not of the whole model.
        if (otherSide) toModel = glm::scale(mat4(1), vec3(-1, 1, 1)) * toModel;
        toModel = shape.place_ * toModel;
        fromModel = glm::inverse(toModel);
    }

    vec3 deformed(vec3 p) const {
        // Runs from 0 at the near end to 1 at the far end. With a far scale of 0 in x, a point
        // halfway up has t = 0.5 and keeps half its x. A patch has no height, hence the guard
        // against dividing by zero.
        float t = size.y > 0 ? p.y / size.y + 0.5f : 0;
        vec2 scale = vec2(1) + (shape.farScale_ - vec2(1)) * t;
        return {p.x * scale.x + shape.farShift_.x * t, p.y, p.z * scale.y + shape.farShift_.y * t};
    }

    bool contains(vec3 point) const {
        // Takes the steps of faces() back in reverse order: first the placement, then lean, then
        // taper. What remains is a test against the plain standing form.
        vec3 p(fromModel * glm::vec4(point, 1));
        if (std::abs(p.y) > size.y / 2) return false;
        float t = p.y / size.y + 0.5f;
        vec2 scale = vec2(1) + (shape.farScale_ - vec2(1)) * t;
        // Where the taper has closed the block there is no inside, and the division below would
        // fail.
        if (scale.x <= 0 || scale.y <= 0) return false;
        p.x = (p.x - shape.farShift_.x * t) / scale.x;
        p.z = (p.z - shape.farShift_.y * t) / scale.y;
        // Each coordinate now runs from -1 to 1 across the block. Cylinders and balls are tested
        // as truly round, whatever their number of sides, and bevels are not taken off.
        vec3 part = p / (size * 0.5f);
        switch (shape.kind_) {
            case Kind::box:
                return std::abs(part.x) <= 1 && std::abs(part.z) <= 1;
            case Kind::cylinder:
                return part.x * part.x + part.z * part.z <= 1;
            case Kind::ball:
                return glm::dot(part, part) <= 1;
            case Kind::profile:
                return std::abs(part.x) <= 1 && inside(shape.outline_, {p.z, p.y});
            case Kind::patch:
            case Kind::panel:
                return false;
        }
        return false;
    }

    bool isPlainBox() const {
        // Judged by the shape's own taper, lean and turn. The limit on w, the cosine of half the
        // angle, lets turns of up to about 1.6 degrees pass.
        return shape.kind_ == Kind::box && shape.farScale_ == vec2(1) && shape.farShift_ == vec2(0) &&
               std::abs(shape.turned_.w) > 0.9999f;
    }

    std::vector<Face> faces() const {
        std::vector<Face> faces;
        switch (shape.kind_) {
            case Kind::box:
                shape.bevelSize_ > 0 ? addBevelledBox(faces) : addBox(faces);
                break;
            case Kind::cylinder:
                addCylinder(faces);
                break;
            case Kind::ball:
                addBall(faces);
                break;
            case Kind::profile:
                addProfile(faces);
                break;
            case Kind::patch:
                addPatch(faces);
                break;
            case Kind::panel:
                addPanel(faces);
                break;
        }
        // A mirroring matrix turns every face inside out, so the order of its corners has to be
        // reversed below.
        bool mirrored = glm::determinant(glm::mat3(toModel)) < 0;
        // The transposed inverse keeps normals upright on their surface when the scale differs
        // between axes.
        glm::mat3 turnNormals = glm::transpose(glm::mat3(fromModel));
        for (Face& face : faces) {
            for (Corner& corner : face.corners) {
                corner.position = vec3(toModel * glm::vec4(deformed(corner.position), 1));
                // A zero normal stays zero, since MeshWriter reads it as the wish for the
                // direction of the face.
                if (corner.normal != vec3(0)) corner.normal = glm::normalize(turnNormals * corner.normal);
            }
            if (mirrored) {
                std::reverse(face.corners.begin(), face.corners.end());
                // In a reversed list of 6 corners, number 1 has become number 4. This alone names
                // the same three points in the old order, so two of each triangle are swapped as
                // well.
                for (uint32_t& index : face.triangles) index = face.corners.size() - 1 - index;
                for (size_t i = 0; i < face.triangles.size(); i += 3)
                    std::swap(face.triangles[i], face.triangles[i + 1]);
            }
        }
        return faces;
    }

private:
    static Face polygon(int slot, std::initializer_list<vec3> points) {
        Face face{{}, slot, {}};
        for (vec3 point : points) face.corners.push_back({point, vec3(0), vec2(0)});
        return face;
    }

    /// A face whose corners may be given in either order: it is turned so that it looks away from the middle.
    static void addOutwards(std::vector<Face>& faces, Face face) {
        // The standing block surrounds the origin, so the sum of the corners points from its
        // middle towards the face. This holds only before the block is deformed and placed.
        vec3 middle(0);
        for (const Corner& corner : face.corners) middle += corner.position;
        if (glm::dot(directionOf(face), middle) < 0) std::reverse(face.corners.begin(), face.corners.end());
        faces.push_back(std::move(face));
    }

    void addBox(std::vector<Face>& faces) const {
        vec3 h = size * 0.5f;
        for (int axis = 0; axis < 3; ++axis)
            for (float side : {-1.0f, 1.0f}) {
                // The two axes that span the face: for axis 1, which is y, u is z and v is x.
                // Faces across y are the near and far end and take the slot of the ends.
                int u = (axis + 1) % 3, v = (axis + 2) % 3;
                auto corner = [&](float a, float b) {
                    vec3 p;
                    p[axis] = h[axis] * side, p[u] = h[u] * a, p[v] = h[v] * b;
                    return p;
                };
                addOutwards(faces, polygon(axis == 1 ? shape.endSlot_ : shape.slot_,
                                           {corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1)}));
            }
    }

    void addBevelledBox(std::vector<Face>& faces) const {
        vec3 h = size * 0.5f;
        // At most nine tenths of the smallest half size, so a strip of each flat face is left. A
        // bevel of 0.2 on a block 0.2 high becomes 0.09.
        float cut = std::min({shape.bevelSize_, h.x * 0.9f, h.y * 0.9f, h.z * 0.9f});
        // The corner `signs` of the box has one point on each of its three faces.
        auto point = [&](vec3 signs, int axis) {
            // All three coordinates are drawn in by the cut, then the one across the face is put
            // back on the surface.
            vec3 p = signs * (h - vec3(cut));
            p[axis] = signs[axis] * h[axis];
            return p;
        };
        for (int axis = 0; axis < 3; ++axis)
            for (float side : {-1.0f, 1.0f}) {
                int u = (axis + 1) % 3, v = (axis + 2) % 3;
                auto signs = [&](float a, float b) {
                    vec3 s;
                    s[axis] = side, s[u] = a, s[v] = b;
                    return s;
                };
                addOutwards(faces, polygon(axis == 1 ? shape.endSlot_ : shape.slot_,
                                           {point(signs(-1, -1), axis), point(signs(1, -1), axis),
                                            point(signs(1, 1), axis), point(signs(-1, 1), axis)}));
                // Each face makes only the edges towards u. Over three axes and two sides that is
                // 12, so each edge of the box appears once.
                for (float other : {-1.0f, 1.0f})  // the edge between this face and that at `other` on u
                    addOutwards(faces,
                                polygon(shape.slot_, {point(signs(other, -1), axis), point(signs(other, 1), axis),
                                                      point(signs(other, 1), u), point(signs(other, -1), u)}));
            }
        // The bits of i choose the signs: 5 stands for (1, -1, 1). Each corner is closed by the
        // triangle between its three points.
        for (int i = 0; i < 8; ++i) {
            vec3 signs(i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1);
            addOutwards(faces, polygon(shape.slot_, {point(signs, 0), point(signs, 1), point(signs, 2)}));
        }
    }

    void addCylinder(std::vector<Face>& faces) const {
        vec3 h = size * 0.5f;
        auto rim = [&](int i, float end) {
            // The half step makes a flat side, and not an edge, look along +z. With four sides the
            // corners lie at 45 degrees.
            float angle = (i + 0.5f) * 2 * pi / shape.sides_;
            // Dividing by the half sizes gives the normal of an ellipse when x and z differ. Its
            // length is put right in faces().
            return Corner{{std::sin(angle) * h.x, end * h.y, std::cos(angle) * h.z},
                          {std::sin(angle) / h.x, 0, std::cos(angle) / h.z},
                          vec2(0)};
        };
        Face top{{}, shape.endSlot_, {}}, underside{{}, shape.endSlot_, {}};
        for (int i = 0; i < shape.sides_; ++i) {
            Face side{{rim(i, -1), rim(i + 1, -1), rim(i + 1, 1), rim(i, 1)}, shape.slot_, {}};
            // Few sides are meant to show their edges: a zero normal makes each side flat. From 8
            // sides on, the shared normals make the surface look round.
            if (shape.sides_ < 8)
                for (Corner& corner : side.corners) corner.normal = vec3(0);
            faces.push_back(side);
            top.corners.push_back({rim(i, 1).position, vec3(0), vec2(0)});
            // Runs round the other way from the top, so that it looks down.
            underside.corners.push_back({rim(shape.sides_ - i, -1).position, vec3(0), vec2(0)});
        }
        faces.push_back(top);
        faces.push_back(underside);
    }

    void addBall(std::vector<Face>& faces) const {
        vec3 h = size * 0.5f;
        // The bands between the poles: 8 sides give 5, and there are at least 3.
        int rings = std::max(3, (shape.sides_ + 1) / 2 + 1);
        auto point = [&](int i, int ring) {
            // The first and last ring shrink to a point at the poles, whose angle around no longer
            // matters.
            float up = ring * pi / rings, around = (i + 0.5f * (ring % 2)) * 2 * pi / shape.sides_;
            return vec3(std::sin(up) * std::sin(around), -std::cos(up), std::sin(up) * std::cos(around)) * h;
        };
        for (int ring = 0; ring < rings; ++ring)
            for (int i = 0; i < shape.sides_; ++i) {
                // The tip of each triangle has to lie between the two corners of its base. From an
                // odd ring, which is half a side ahead, that is the next point of the other ring.
                int shift = ring % 2;  // rings are turned against each other by half a side
                vec3 low = point(i, ring), lowNext = point(i + 1, ring);
                vec3 high = point(i, ring + 1), highNext = point(i + 1, ring + 1);
                // At a pole the low or high pair falls together, so the triangle on that pair is
                // left out.
                if (ring > 0) addOutwards(faces, polygon(shape.slot_, {low, lowNext, shift ? highNext : high}));
                if (ring < rings - 1) addOutwards(faces, polygon(shape.slot_, {high, highNext, shift ? low : lowNext}));
            }
    }

    void addProfile(std::vector<Face>& faces) const {
        const std::vector<vec2>& outline = shape.outline_;  // (z, y), counter-clockwise with z to the right
        // The limit leaves at least a tenth of the width unbevelled, so the bands never meet or
        // cross.
        float half = size.x / 2, cut = std::min(shape.bevelSize_, half * 0.9f);
        std::vector<vec2> end = cut > 0 ? shrunk(outline, cut) : outline;
        // Cut once from the outline that is really used at the ends, and shared by both.
        std::vector<uint32_t> triangles = triangulate(end);
        // Joins two outlines of equal length point by point. With xa below xb and a
        // counter-clockwise outline, the faces look outwards, so they need no addOutwards, which
        // could misjudge an outline with hollows.
        auto band = [&](const std::vector<vec2>& a, float xa, const std::vector<vec2>& b, float xb) {
            for (size_t i = 0; i < a.size(); ++i) {
                size_t next = (i + 1) % a.size();
                faces.push_back(polygon(shape.slot_, {{xb, b[i].y, b[i].x},
                                                      {xb, b[next].y, b[next].x},
                                                      {xa, a[next].y, a[next].x},
                                                      {xa, a[i].y, a[i].x}}));
            }
        };
        if (cut > 0) band(end, -half, outline, cut - half);
        band(outline, cut - half, outline, half - cut);
        if (cut > 0) band(outline, half - cut, end, half);
        for (float side : {-1.0f, 1.0f}) {
            Face face{{}, shape.endSlot_, triangles};
            for (vec2 p : end) face.corners.push_back({{side * half, p.y, p.x}, vec3(0), vec2(0)});
            // As it comes, the outline looks along -x. For the end at +x both the corners and
            // their triangles are reversed, as for mirrored shapes in faces().
            if (side > 0) {
                std::reverse(face.corners.begin(), face.corners.end());
                for (uint32_t& index : face.triangles) index = end.size() - 1 - index;
                for (size_t i = 0; i < triangles.size(); i += 3) std::swap(face.triangles[i], face.triangles[i + 1]);
            }
            faces.push_back(face);
        }
    }

    void addPatch(std::vector<Face>& faces) const {
        constexpr float above = 0.004f;  // just enough to win against what it lies on
        vec3 h = size * 0.5f;
        // A single face that looks up; it has no underside and no thickness.
        faces.push_back(
            polygon(shape.slot_, {{-h.x, above, -h.z}, {-h.x, above, h.z}, {h.x, above, h.z}, {h.x, above, -h.z}}));
    }

    void addPanel(std::vector<Face>& faces) const {
        vec3 h = size * 0.5f;  // seen from the front, +x is on the left
        Face face{{{{h.x, -h.y, 0}, vec3(0), {0, 1}},
                   {{h.x, h.y, 0}, vec3(0), {0, 0}},
                   {{-h.x, h.y, 0}, vec3(0), {1, 0}},
                   {{-h.x, -h.y, 0}, vec3(0), {1, 1}}},
                  shape.slot_,
                  {}};
        faces.push_back(face);
    }
};

ModelBuilder::Shape& ModelBuilder::Shape::bevel(float size) {
    return bevelSize_ = size, *this;
}
// Both act on the far end only: 1 leaves it as wide as the near end, 0 draws it together to a line
// or, on both axes, to a point.
ModelBuilder::Shape& ModelBuilder::Shape::taper(float x, float z) {
    return farScale_ = {x, z}, *this;
}
// Units by which the far end is moved; what lies between follows in proportion.
ModelBuilder::Shape& ModelBuilder::Shape::lean(float x, float z) {
    return farShift_ = {x, z}, *this;
}
// For the two ends of the block along its own axis, so on a lying cylinder these are its sides and
// not its top. Without this call they have the slot of the rest.
ModelBuilder::Shape& ModelBuilder::Shape::ends(int slot) {
    return endSlot_ = slot, *this;
}
// build makes the second block from the same shape, so calls that follow in the chain count for
// both.
ModelBuilder::Shape& ModelBuilder::Shape::both() {
    return onBothSides_ = true, *this;
}

ModelBuilder::Shape& ModelBuilder::Shape::turn(float yaw, float pitch, float roll) {
    auto about = [](float degrees, vec3 axis) { return glm::angleAxis(degrees * pi / 180, axis); };
    // Rolls first, then pitches, then yaws. A second call replaces the first instead of adding to
    // it.
    turned_ = about(yaw, {0, 1, 0}) * about(pitch, {1, 0, 0}) * about(roll, {0, 0, 1});
    return *this;
}

ModelBuilder::ModelBuilder(Stands stands) : stands_(stands) {
    // The root, part 0, is there before any shape or part is added.
    parts_.emplace_back();
}

ModelBuilder::Shape& ModelBuilder::add(Shape::Kind kind, int slot, vec3 foot, vec3 size) {
    Shape& shape = shapes_.emplace_back();
    shape.kind_ = kind;
    shape.slot_ = shape.endSlot_ = slot;
    shape.foot_ = foot;
    shape.size_ = size;
    // Placement and part are fixed now; a later change of the open place or part does not reach
    // this shape.
    shape.place_ = place_;
    shape.part_ = openPart_;
    return shape;
}

ModelBuilder::Shape& ModelBuilder::box(int slot, vec3 foot, vec3 size) {
    return add(Shape::Kind::box, slot, foot, size);
}

ModelBuilder::Shape& ModelBuilder::wedge(int slot, vec3 foot, vec3 size) {
    // The far end becomes a line and is moved to the edge at +z. With a depth of 2, the upper
    // corners at z = -1 and 1 both end at 1, so the back is upright and the slope faces -z.
    return box(slot, foot, size).taper(1, 0).lean(0, size.z / 2);
}

ModelBuilder::Shape& ModelBuilder::gable(int slot, vec3 foot, vec3 size) {
    // Drawn together in x only, which leaves a ridge along z above the middle.
    return box(slot, foot, size).taper(0, 1);
}

ModelBuilder::Shape& ModelBuilder::cylinder(int slot, vec3 foot, float radius, float length, Axis axis, int sides) {
    vec3 size(radius * 2);
    // `foot` stays the middle of the underside even when it lies: radius 0.5 and length 3 along x
    // give the size (3, 1, 1), so its axis runs half a unit above the foot.
    size[static_cast<int>(axis)] = length;
    Shape& shape = add(Shape::Kind::cylinder, slot, foot, size);
    shape.axis_ = axis;
    shape.sides_ = sides;
    return shape;
}

ModelBuilder::Shape& ModelBuilder::ball(int slot, vec3 foot, vec3 size, int sides) {
    Shape& shape = add(Shape::Kind::ball, slot, foot, size);
    shape.sides_ = sides;
    return shape;
}

ModelBuilder::Shape& ModelBuilder::profile(int slot, std::vector<vec2> outline, float width, float x) {
    // Either direction may be given; triangulate, shrunk and the bands need it counter-clockwise.
    // The outline must hold at least one point, since the limits start from the first.
    if (areaOf(outline) < 0) std::reverse(outline.begin(), outline.end());
    vec2 low = outline[0], high = outline[0];
    for (vec2 point : outline) low = glm::min(low, point), high = glm::max(high, point);
    // The points are put around the middle of their limits, as ShapeGeometry expects, and the foot
    // makes up for it. An outline from z 1 to 3 and y 0 to 2 moves by (2, 1) and gets its foot at
    // y = 0, z = 2.
    for (vec2& point : outline) point -= (low + high) * 0.5f;
    Shape& shape =
        add(Shape::Kind::profile, slot, {x, low.y, (low.x + high.x) / 2}, {width, high.y - low.y, high.x - low.x});
    shape.outline_ = std::move(outline);
    return shape;
}

ModelBuilder::Shape& ModelBuilder::patch(int slot, vec3 at, vec2 size) {
    return add(Shape::Kind::patch, slot, at, {size.x, 0, size.y});
}

ModelBuilder::Shape& ModelBuilder::panel(vec3 foot, vec2 size, int slot) {
    return add(Shape::Kind::panel, slot, foot, {size.x, size.y, 0});
}

void ModelBuilder::mirrored(const std::function<void()>& shapes) {
    size_t first = shapes_.size();
    shapes();
    // Goes back to the local space of the open place, flips x there and returns, so the mirror
    // follows the place wherever it is turned.
    mat4 mirror = place_ * glm::scale(mat4(1), vec3(-1, 1, 1)) * glm::inverse(place_);
    // `last` is taken before the loop, or the copies would be copied in turn. The copies are made
    // after `shapes` has returned and so contain everything chained there. They stay in the part
    // of their original; no part is doubled.
    for (size_t i = first, last = shapes_.size(); i < last; ++i) {
        Shape copy = shapes_[i];
        copy.place_ = mirror * copy.place_;
        shapes_.push_back(std::move(copy));
    }
}

void ModelBuilder::place(vec3 at, float yaw, float scale, const std::function<void()>& shapes) {
    mat4 outer = place_;
    // Builds on the open place, so places can be nested. A point is scaled first, then turned,
    // then moved.
    place_ = glm::scale(glm::rotate(glm::translate(place_, at), yaw * pi / 180, vec3(0, 1, 0)), vec3(scale));
    shapes();
    place_ = outer;
}

ModelBuilder::Part& ModelBuilder::open(std::string name, const mat4& pose, bool moves,
                                       const std::function<void()>& shapes) {
    int outer = openPart_;
    // The part is open only while `shapes` runs: blocks added there go into it and parts opened
    // there become its children. As children are appended later, parents always stand before them,
    // as Model demands.
    openPart_ = static_cast<int>(parts_.size());
    Part& part = parts_.emplace_back();
    // The tag starts as the name; part and marker return the description, so the caller can change
    // it.
    part.description.tag = name;
    part.description.name = std::move(name);
    part.description.parent = outer;
    part.pose = pose;
    part.moves = moves;
    if (shapes) shapes();
    openPart_ = outer;
    return part;
}

ModelPart& ModelBuilder::part(std::string name, vec3 pivot, const std::function<void()>& shapes) {
    // Only the pivot goes through the open place. The part itself starts without a turn of its
    // own, whatever the place does.
    vec3 place(place_ * glm::vec4(pivot, 1));
    return open(std::move(name), glm::translate(mat4(1), place), true, shapes).description;
}

ModelPart& ModelBuilder::part(std::string name, const std::function<void()>& shapes) {
    // Has the pose of the part around it and does not move, so isFixedTo goes on through it to its
    // parent.
    return open(std::move(name), parts_[openPart_].pose, false, shapes).description;
}

ModelPart& ModelBuilder::marker(std::string name, vec3 at, float yaw) {
    mat4 pose = glm::rotate(glm::translate(place_, at), yaw * pi / 180, vec3(0, 1, 0));
    // Takes the scale of the open place out of the axes, because quat_cast in build needs a pure
    // rotation.
    for (int i = 0; i < 3; ++i) pose[i] = glm::normalize(pose[i]);
    return open(std::move(name), pose, true, nullptr).description;
}

namespace {

/// A shape with its faces, and the space around them for a quick answer.
struct Block {
    ShapeGeometry geometry;
    int part;
    std::vector<Face> faces;
    // Turned inside out, so the first corner sets both ends.
    Bounds bounds{vec3(1e9f), vec3(-1e9f)};

    Block(const ShapeGeometry& geometry, int part) : geometry(geometry), part(part), faces(geometry.faces()) {
        for (const Face& face : faces)
            for (const Corner& corner : face.corners) {
                bounds.min = glm::min(bounds.min, corner.position);
                bounds.max = glm::max(bounds.max, corner.position);
            }
    }

    float volume() const { return bounds.size().x * bounds.size().y * bounds.size().z; }

    float middleSize() const {
        // The sum less the largest and the smallest: (4, 1, 2) gives 2. Long or thin blocks are
        // thus measured neither by their length nor by their thickness.
        const vec3 size = bounds.size();
        return size.x + size.y + size.z - std::max({size.x, size.y, size.z}) - std::min({size.x, size.y, size.z});
    }

    bool contains(vec3 p) const {
        // The limits reject most points before the costlier way back through the matrix.
        return p.x >= bounds.min.x && p.y >= bounds.min.y && p.z >= bounds.min.z && p.x <= bounds.max.x &&
               p.y <= bounds.max.y && p.z <= bounds.max.z && geometry.contains(p);
    }
};

/// A block among those that may hide or darken it.
struct Surroundings {
    const Block& own;
    bool onGround;
    // A middle size of 1 gives 0.3; the upper limit takes over from about 1.7.
    float reach = std::clamp(own.middleSize() * 0.3f, 0.02f, 0.5f);  ///< how far off something still darkens it
    std::vector<const Block*> near = {};

    void add(const Block& other) {
        // Keeps a block whose limits overlap the own ones widened by the reach, so the tests for
        // each corner have few blocks to go through.
        if (glm::all(glm::lessThanEqual(other.bounds.min, own.bounds.max + reach)) &&
            glm::all(glm::greaterThanEqual(other.bounds.max, own.bounds.min - reach)))
            near.push_back(&other);
    }

    /// What clings to a larger box throws no shadow that anybody would miss.
    bool clings() const {
        // Units by which the smaller block may stick out on any side and still count as clinging.
        constexpr float close = 0.15f;
        return std::any_of(near.begin(), near.end(), [&](const Block* other) {
            return other->part == own.part && other->geometry.isPlainBox() && other->volume() > own.volume() &&
                   glm::all(glm::lessThanEqual(other->bounds.min, own.bounds.min + close)) &&
                   glm::all(glm::greaterThanEqual(other->bounds.max, own.bounds.max - close));
        });
    }

    bool hide(const Face& face, const vec3& direction) const {
        constexpr float skin = 0.003f;  // how far outside a face one looks for what hides it
        vec3 middle(0);
        for (const Corner& corner : face.corners) middle += corner.position / static_cast<float>(face.corners.size());
        // On the ground nobody sees an underside, so no other block is needed to hide it.
        if (onGround && direction.y < -0.9f && middle.y < skin) return true;
        return std::any_of(near.begin(), near.end(), [&](const Block* other) {
            // Only blocks of the same part hide a face, and one block must cover all its corners;
            // several that cover it together do not count.
            return other->part == own.part &&
                   std::all_of(face.corners.begin(), face.corners.end(), [&](const Corner& corner) {
                       // Each corner is drawn a hundredth towards the middle, so that a face that
                       // ends flush with the other block still counts as covered.
                       return other->contains(corner.position + (middle - corner.position) * 0.01f + direction * skin);
                   });
        });
    }

    /// 1 in the open, less for each of eight rays around the corner that ends in something.
    float shadeAt(const vec3& corner, const vec3& direction) const {
        // Any direction across the normal will do, but the cross product with a parallel vector
        // would be zero, so nearly upright normals use x instead of y.
        const vec3 side =
            glm::normalize(glm::cross(direction, std::abs(direction.y) < 0.9f ? vec3(0, 1, 0) : vec3(1, 0, 0)));
        const vec3 other = glm::cross(direction, side);
        int blocked = 0;
        for (int ray = 0; ray < 8; ++ray) {
            const float angle = (ray + 0.5f) * pi / 4;
            // The points form a ring around the corner, raised by 0.45 of the reach so that an
            // even surface does not darken itself.
            const vec3 point = corner + reach * (direction * 0.45f + side * std::cos(angle) + other * std::sin(angle));
            blocked += (onGround && point.y < 0) ||
                       std::any_of(near.begin(), near.end(), [&](const Block* b) { return b->contains(point); });
        }
        // Three blocked rays give 0.76, all eight 0.36, so nothing becomes quite black.
        return 1 - 0.08f * static_cast<float>(blocked);
    }
};

/// The highest first: seen from above it hides what comes later, which then costs no colour.
std::vector<const Block*> fromTheTop(const std::vector<Block>& blocks) {
    std::vector<const Block*> order;
    for (const Block& block : blocks) order.push_back(&block);
    // Blocks of equal height keep the order in which they were described, so the result does not
    // depend on chance.
    std::stable_sort(order.begin(), order.end(),
                     [](const Block* a, const Block* b) { return a->bounds.max.y > b->bounds.max.y; });
    return order;
}

/// The area that a side of a block must have for its shadow to be seen beside that of the whole.
float worthAShadow(const std::vector<Block>& blocks) {
    Bounds whole{vec3(1e9f), vec3(-1e9f)};
    for (const Block& block : blocks) {
        whole.min = glm::min(whole.min, block.bounds.min);
        whole.max = glm::max(whole.max, block.bounds.max);
    }
    // A model 1 high and 2 wide gives 0.04. The limits keep small models from losing all their
    // shadows and large ones from dropping clearly visible blocks.
    return std::clamp(0.02f * whole.size().y * std::max(whole.size().x, whole.size().z), 0.002f, 0.12f);
}

/// Joins equal corners, so that round shapes need few vertices.
class MeshWriter {
public:
    void add(const Face& face, const std::vector<float>& shades, bool throwsShadow) {
        // Marks where the triangles of this face begin, so that only they are copied to the shadow
        // below.
        size_t firstIndex = mesh_.indices.size();
        vec3 direction = directionOf(face);
        std::vector<uint32_t> indices;
        for (size_t i = 0; i < face.corners.size(); ++i) {
            const Corner& corner = face.corners[i];
            // Flat faces give all their corners one normal, so they share vertices only with faces
            // that look the same way.
            vec3 normal = corner.normal == vec3(0) ? direction : corner.normal;
            indices.push_back(
                indexOf({corner.position, normal, corner.texture, static_cast<uint8_t>(face.slot), shades[i]}));
        }
        // A fan around the first corner: 5 corners give the triangles 0 1 2, 0 2 3 and 0 3 4.
        if (face.triangles.empty())
            for (size_t i = 2; i < indices.size(); ++i) triangle(indices[0], indices[i - 1], indices[i]);
        for (size_t i = 0; i < face.triangles.size(); i += 3)
            triangle(indices[face.triangles[i]], indices[face.triangles[i + 1]], indices[face.triangles[i + 2]]);
        if (throwsShadow)
            mesh_.shadowIndices.insert(mesh_.shadowIndices.end(), mesh_.indices.begin() + firstIndex,
                                       mesh_.indices.end());
    }

    /// None when nothing was added. `toPart` leads from the model to the part that it belongs to.
    std::shared_ptr<const Mesh> finish(const mat4& toPart) {
        if (mesh_.indices.empty()) return nullptr;
        // The 0 as fourth number keeps the shift out of the normals. Poses consist of shifts and
        // turns alone, so normals keep their length.
        for (MeshVertex& vertex : mesh_.vertices) {
            vertex.position = vec3(toPart * glm::vec4(vertex.position, 1));
            vertex.normal = vec3(toPart * glm::vec4(vertex.normal, 0));
        }
        // Measured after the move, since bounds and radius count from the pivot.
        mesh_.measure();
        // The mesh is moved out, so each writer can finish only once.
        return std::make_shared<const Mesh>(std::move(mesh_));
    }

private:
    void triangle(uint32_t a, uint32_t b, uint32_t c) {
        const auto& v = mesh_.vertices;
        vec3 area = glm::cross(v[b].position - v[a].position, v[c].position - v[a].position);
        // Drops triangles without area. A tapered block has faces with two corners in one place,
        // and their fan contains such a triangle.
        if (glm::dot(area, area) > 1e-14f) mesh_.indices.insert(mesh_.indices.end(), {a, b, c});
    }

    uint32_t indexOf(const MeshVertex& vertex) {
        std::array<int, 10> key;
        const float numbers[] = {vertex.position.x, vertex.position.y, vertex.position.z,
                                 vertex.normal.x,   vertex.normal.y,   vertex.normal.z,
                                 vertex.texture.x,  vertex.texture.y,  vertex.shade};
        // Rounded to steps of 1/4096, so tiny differences from calculation do not split a vertex:
        // 0.5 becomes 2048. Normal, shade and slot belong to the key, so corners in one place stay
        // apart where these differ.
        for (int i = 0; i < 9; ++i) key[i] = static_cast<int>(std::lround(numbers[i] * 4096));
        key[9] = vertex.slot;
        std::string text(reinterpret_cast<const char*>(key.data()), sizeof key);
        // The size before adding is the index that the new vertex will get.
        auto [entry, isNew] = known_.try_emplace(text, mesh_.vertices.size());
        if (isNew) mesh_.vertices.push_back(vertex);
        return entry->second;
    }

    Mesh mesh_;
    std::unordered_map<std::string, uint32_t> known_;
};

}  // namespace

/// A part is darkened by itself and by what it is fixed to, not by parts that come and go or turn.
bool ModelBuilder::isFixedTo(int part, int other) const {
    while (part != other && !parts_[part].moves) part = parts_[part].description.parent;
    // Climbs from `part` towards the root and stops at the first part that moves. So a fixed child
    // is darkened by its parent, but the parent is not darkened by the child.
    return part == other;
}

Model ModelBuilder::build() const {
    std::vector<Block> blocks;
    for (const Shape& shape : shapes_) {
        // All blocks are made before any is compared, because fromTheTop and Surroundings keep
        // pointers into this list, which must not grow any more.
        blocks.emplace_back(ShapeGeometry(shape, false), shape.part_);
        if (shape.onBothSides_) blocks.emplace_back(ShapeGeometry(shape, true), shape.part_);
    }

    const float smallestShadow = worthAShadow(blocks);
    std::vector<MeshWriter> meshes(parts_.size());
    for (const Block* own : fromTheTop(blocks)) {
        Surroundings surroundings{*own, stands_ == Stands::onGround};
        for (const Block& other : blocks)
            if (&other != own && isFixedTo(own->part, other.part)) surroundings.add(other);

        const vec3 size = own->bounds.size();
        // The product of the two larger extents: (4, 1, 2) gives 2 * 4 = 8.
        const float largestSide = own->middleSize() * std::max({size.x, size.y, size.z});
        const bool throwsShadow = largestSide >= smallestShadow && !surroundings.clings();
        for (const Face& face : own->faces) {
            const vec3 direction = directionOf(face);
            const bool isLine = direction == vec3(0);  // as the top of a wedge
            if (isLine || surroundings.hide(face, direction)) continue;
            std::vector<float> shades;
            // One shade for each corner in the same order, as MeshWriter pairs them by index.
            for (const Corner& corner : face.corners)
                shades.push_back(surroundings.shadeAt(corner.position, direction));
            meshes[own->part].add(face, shades, throwsShadow);
        }
    }

    Model model;
    for (size_t i = 0; i < parts_.size(); ++i) {
        ModelPart part = parts_[i].description;
        // Poses lead from the part to the model. Going back through the parent's leaves the step
        // between the two pivots, which is what ModelPart stores.
        const mat4 toParent = (part.parent < 0 ? mat4(1) : glm::inverse(parts_[part.parent].pose)) * parts_[i].pose;
        part.position = vec3(toParent[3]);
        part.rotation = glm::quat_cast(toParent);
        part.mesh = meshes[i].finish(glm::inverse(parts_[i].pose));
        model.parts.push_back(std::move(part));
    }
    return model;
}

}  // namespace platform
