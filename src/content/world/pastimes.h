#pragma once

#include <vector>

#include "platform/math.h"
#include "traffic/pastime.h"

namespace content {

/// Where somebody spends his time beside a thing, and how: the name of a pedestrian's move.
struct Spot {
    const char* manner;
    platform::vec3 at;  ///< his feet; for "sit", in front of the seat
    float yaw;          ///< degrees: where he looks
    int crowd = game::Crowd::locals;
};

inline void addSpots(platform::SceneObject& thing, const std::vector<Spot>& spots) {
    for (const Spot& spot : spots) {
        platform::SceneObject& place = thing.scene().make("spot", &thing);
        place.setLocal(spot.at, platform::yawRotation(spot.yaw));
        auto& pastime = place.add<game::pastime>();
        pastime.manner = spot.manner;
        pastime.crowd = spot.crowd;
    }
}

/// The same for a piece or a prop in the making.
template <class Builder>
void invite(Builder& m, std::vector<Spot> spots) {
    m.with([spots = std::move(spots)](platform::SceneObject& thing) { addSpots(thing, spots); });
}

}  // namespace content
