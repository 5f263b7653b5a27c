#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "content/models/slots.h"
#include "platform/render/modelBuilder.h"

namespace content {

using platform::Axis;
using platform::Model;
using platform::vec2;
using platform::vec3;

/// The measures of a car in units, seen from its side: z forward from its middle, y up from the road.
struct CarShape {
    float length = 3.7f, width = 1.7f;
    float sill = 0.28f;                                              ///< underside of the body
    float nose = 0.68f, bonnet = 0.82f, belt = 0.86f, tail = 0.82f;  ///< heights along the body, from the front
    float roof = 1.36f;                                              ///< height
    float screenFoot = 0.8f, roofFront = 0.2f, roofRear = -0.85f, backFoot = -1.35f;  ///< z of the cabin's corners
    float frontAxle = 1.15f, rearAxle = -1.15f;                                       ///< z
    float wheelRadius = 0.34f, wheelWidth = 0.26f;
    float inset = 0.13f;  ///< how far the cabin stands in from the sides
    float bed = 0;        ///< height of a pickup's floor behind the cabin; 0: no bed
};

enum class Lights { square, round, wide, slim, four };
enum class Rims { plain, spokes, disc, chrome };

/// Builds vehicles from parts that rules know by their names: wheels, doors, paint, upgrades. Draw each vehicle once,
/// facing +z, with its wheels on the ground at y 0.
class CarKit : public platform::ModelBuilder {
public:
    explicit CarKit(const CarShape& shape) : s(shape) {}

    CarShape s;
    bool arches = true;   ///< the body covers its wheels
    bool trails = false;  ///< its rear wheels leave a trail of fire

    // --- a closed car, from its parts
    void body();   ///< up to the shoulder, with arches and sills
    void cabin();  ///< windows all round under a painted roof
    /// A painted cabin with side windows from one z to another each.
    void solidCabin(std::initializer_list<vec2> windows, bool rearWindow = true);
    void lights(Lights front = Lights::square, Lights rear = Lights::square);
    void bumpers(int slot = trim);
    void grille(float width = 0.7f, int slot = trim);
    void mirrors();
    void doors(float front = 0.45f, float rear = -0.4f);  ///< z of a door's edges
    void wheels(Rims rims = Rims::plain);
    /// The two wheels at `z`, for cars whose front wheels differ from the rear ones.
    void axle(float z, Rims rims = Rims::plain);
    /// Two more wheels that roll along but carry nothing.
    void extraAxle(float z, Rims rims = Rims::plain);
    /// Places for the springs of something that floats, slides or rolls on tracks.
    void hiddenWheels();

    void noDoors(float z);             ///< one steps in from the side
    void rider(vec3 foot);             ///< who sits in an open vehicle, shown while it is driven
    void openSeats(float z, float y);  ///< two seats, a wheel and a low screen, and a rider
    void lightBar(vec3 foot);          ///< where police lights are put; the last one counts
    /// A band along both sides, `z` its middle, that runs on across the doors.
    Shape& band(int slot, float foot, float height, float z, float length);
    static constexpr float overDoors = 0.032f;  ///< what is so much wider than the car lies on its doors
    void wheelSpace(float z);                   ///< the dark space around the wheels under a bare frame
    /// A box on the back of a truck.
    Shape& cargo(int slot, float rear, float front, float top, float width = 0);

    // --- extras
    void spoiler(float height, float z, float width = 1.4f, int slot = paint);
    void scoop(float z, float height = 0.14f, float width = 0.5f);
    void exhausts(float x = 0.45f, float y = 0.3f, float radius = 0.05f);
    void sidePipes(float y = 0.25f);
    void roofRack(float z, float length);
    void stripes(float gap = 0.22f, float width = 0.16f, int slot = stripe);  ///< over bonnet, roof and boot
    void spareWheel(vec3 middle);
    void engineBlock(vec3 foot, float scale = 1);  ///< bare, with its pipes
    void seat(vec3 foot);
    void steeringWheel(vec3 middle);

    /// What the three upgrades add; each level shows its own parts only.
    void upgrades(bool bonnetIsFree = true);

    /// The vehicle with its painted surfaces as parts of their own, so that they can be tinted.
    Model finish() const;

    float front() const { return s.length / 2; }
    float side() const { return s.width / 2; }
    float bodyHeight(float z) const;  ///< of bonnet, shoulder or boot
    float topHeight(float z) const;   ///< the same with the cabin

    /// A disc or wheel that stands across the car.
    Shape& disc(int slot, vec3 middle, float radius, float width, int sides = 12) {
        return cylinder(slot, middle - vec3(0, radius, 0), radius, width, Axis::x, sides);
    }
    Shape& pipe(int slot, vec3 middle, float radius, float length, int sides = 6) {
        return cylinder(slot, middle - vec3(0, radius, 0), radius, length, Axis::z, sides);
    }

private:
    void arch(float z);
    void wheel(const std::string& tag, float x, float z, Rims rims);
    std::pair<float, float> betweenWheels() const;  ///< middle and length of the sides between front and rear wheels

    std::optional<float> foremostRearAxle_;  ///< of several
};

}  // namespace content
