#pragma once

#include "weapons/shot.h"

namespace game {

/// A present, or a bottle, that blows up shortly after it was thrown.
class presentExploder : public shot {
public:
    bool isFlesje = false;  ///< scene value: a bottle, which hurts the police alone

    void onStart() override;

private:
    void Explode();
};

}  // namespace game
