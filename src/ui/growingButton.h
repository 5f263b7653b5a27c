#pragma once

#include "core/game.h"

namespace game {

/// A square button that can grow sideways, to say in words what waits behind it. The edge that its pivot lies on stays
/// where it is; the words are its child "words".
class growingButton : public Component {
public:
    void grow() { isWide_ = true; }
    void shrink();

    void onFrame() override;

private:
    bool isWide_ = false;
};

}  // namespace game
