#pragma once

#include <functional>
#include <initializer_list>

#include "content/models/slots.h"
#include "platform/render/modelBuilder.h"

namespace content {

using platform::vec2;
using platform::vec3;

/// Draws a boat with its bow at +z and its waterline at y 0.
class BoatKit : public platform::ModelBuilder {
public:
    BoatKit(float length, float width, float deck) : length(length), width(width), deck(deck) {}

    const float length, width;
    const float deck;  ///< height above the waterline
    float stern() const { return -length / 2; }

    void hull(int band, int floor = wood);  ///< with a line in one colour along its side, and its deck in another
    void cabin(float z, float length, float height, int slot);
    void engines(std::initializer_list<float> places);  ///< outboard ones
    void lights(vec3 foot, float width);                ///< of the police
    void floats();                                      ///< marks the points that the water carries

private:
    void slab(int slot, float share, float foot, float height);
};

/// The finished boat, turned round: the game's boats face their stern.
platform::Model boat(float length, float width, float deck, const std::function<void(BoatKit&)>& draw);

}  // namespace content
