#pragma once

#include "core/game.h"

namespace game {

/// A square button that can grow sideways, to say in words what waits behind it. The edge that its pivot lies on stays
/// where it is; the words are its child "words".
class growingButton : public Component {
public:
    void grow() { isWide_ = !staysSmall_; }
    void shrink();     ///< nothing waits any more
    void staySmall();  ///< for good: who plays by keys has no use for it

    void onFrame() override;

private:
    bool isWide_ = false, staysSmall_ = false;
};

}  // namespace game
