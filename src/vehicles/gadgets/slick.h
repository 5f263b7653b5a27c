#pragma once

#include "weapons/shot.h"

namespace game {

/// A patch of water or oil on the street: it spreads, dries, and police cars slip on it.
class slick : public Component {
public:
    float lasts = 3;    ///< scene value: s
    float grows = 0.5;  ///< scene value: of its size in a second

    void onStart() override { object().destroyAfter(lasts); }
    void onFrame() override;
    void onTrigger(Collider& other) override;
};

/// A ball of water, or a drop of oil, that leaves such a patch where it falls.
class slickDrop : public shot {
public:
    Template patch = nullptr;  ///< scene value
    std::string_view sound;    ///< scene value: of its end
    float lasts = 4;           ///< scene value: s, if it falls nowhere

    void onStart() override;
    void onContact(const Contact& contact) override;

private:
    bool hasCollided_ = false;
};

}  // namespace game
