#pragma once

#include "core/game.h"

namespace game {

/// The crate of a care package: breaks where it lands, and leaves a power-up. It slides off roofs.
class kratjeCollission : public Component {
public:
    kratjeCollission() { offer("triggerWater", &kratjeCollission::triggerWater); }

    Template particlesKratje = nullptr;  ///< scene value: its splinters

    void triggerWater() { breakUp("vehWater"); }  ///< fell in

    void onEnable() override;
    void onFrame() override;
    void onContact(const Contact& contact) override;

private:
    void breakUp(std::string_view sound);
    void enableMove() { canMove_ = true; }

    bool canMove_ = false;  // it has been lying for long enough
};

}  // namespace game
