#pragma once

#include <vector>

#include "core/game.h"

namespace platform {
class Canvas;
}

namespace game {

/// Takes all screens that lie below another one away for a while. Nothing on them can be seen or touched, but all of it
/// goes on. Whoever covers them lifts the cover when he is removed: some screens outlive his scene.
class screenCover {
public:
    void put(const platform::Canvas& over);
    void lift();

private:
    std::vector<Ref<platform::Canvas>> covered_;
};

}  // namespace game
