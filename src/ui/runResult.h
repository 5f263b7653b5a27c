#pragma once

#include "core/layoutFields.h"

namespace game {

/// What the run has brought, shown at its end beside the `gameGUI`: its points and the coins that were earned on the
/// way. Those that come later, for a video or as a gift, are not the run's.
class runResult : public Component, public LayoutFields {
public:
    void show(int points);

    void onFrame() override;

private:
    int before_ = 0, after_ = 0;  // coins when it began, and when it was over

    LayoutField result{this, "result"};
    LayoutField resultScore{this, "resultScore"};
    LayoutField resultCoins{this, "resultCoins"};
};

}  // namespace game
