#pragma once

#include <array>

#include "core/layoutFields.h"
#include "core/screenCover.h"
#include "ui/adsManager.h"

namespace game {

/// A short film of the game itself, over everything else. Whoever sees it to the end is paid.
class gameClip : public Component, public LayoutFields {
public:
    /// From where a part of it is filmed, seen from the stage.
    struct Shot {
        vec3 from{0}, to{0}, lookAt{0};  ///< the camera moves on its way
    };

    // --- scene values
    float length = 12;        ///< s
    float speed = 17;         ///< units/s with which the land passes
    float landLength = 48;    ///< units, until it repeats
    std::vector<Shot> shots;  ///< one after the other, all as long
    Ref<SceneObject> eye;     ///< films it
    Ref<SceneObject> land;    ///< its children pass by
    Ref<SceneObject> cars;    ///< its children drive

    void begin(const VideoPay& pay, std::function<void(bool earned)> closed);
    void stop();  ///< asks once whether the player means it

    gameClip();
    void onFrame() override;
    void onRemove() override { end(false); }  ///< with its scene

private:
    void film();
    void end(bool earned);

    std::function<void(bool)> closed_;
    screenCover cover_;
    float time_ = 0;      // s of real time
    float warnedAt_ = 0;  // s: that leaving now pays nothing

    LayoutField clipScreen{this, "clipScreen"};
    LayoutField clipPays{this, "clipPays"};
    LayoutField clipPayIcon{this, "clipPayIcon"};
    LayoutField clipRing{this, "clipRing"};        // empties with the time
    LayoutField clipSeconds{this, "clipSeconds"};  // that are left
    LayoutField clipClose{this, "clipClose"};
    LayoutField clipWarning{this, "clipWarning"};  // nothing is paid to those who leave
};

/// Offers that film, where no other videos are to be had.
class clipProvider : public videoProvider {
public:
    void load(bool) override {}
    bool isLoaded() const override { return true; }
    void show(const VideoPay& pay, std::function<void(bool earned)> closed) override;
    bool usesGameSound() const override { return true; }
};

}  // namespace game
