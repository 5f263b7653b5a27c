#pragma once

#include <memory>
#include <string>

#include "core/game.h"
#include "platform/render/material.h"

namespace game {

class networkMainData;

/// On every vehicle of a match. It makes a player's own vehicle what he has chosen, and gives each the looks and the
/// speed of whoever drives it: police or wanted.
class networkCarValues : public Component {
public:
    bool isMainCar = false;                                   ///< scene value: a player's own; else the room's
    std::shared_ptr<platform::Material> copLook, wantedLook;  ///< scene values of a helicopter

    void onCreate() override;
    void onEnable() override { onFrame(); }  // or a new one would flash in its own paint
    void onFrame() override;

private:
    networkMainData* match() const;
    void showDriver();

    std::string driver_;  // user id of whom it was dressed for
    bool isCop_ = false;  // and as what
};

}  // namespace game
