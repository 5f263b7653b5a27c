#pragma once

#include "core/game.h"

namespace game {

/// The aiming mark of an attack helicopter: the first vehicle that it touches becomes the target.
class targetMarkTrigger : public Component {
public:
    Ref<SceneObject> currentTarget;  ///< who aims lets go of it
    Ref<SceneObject> visible;        ///< scene value: what one sees of it

    void show(bool on) { visible->setActive(on); }

    void onEnable() override { currentTarget = nullptr; }
    void onTrigger(Collider& other) override;

private:
    bool isPrey(SceneObject& vehicle) const;
};

}  // namespace game
