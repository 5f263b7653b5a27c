#pragma once

#include "core/game.h"

namespace game {

/// A harbour crane that carries bulk goods from one heap to another, for as long as its piece stands. Heaps carry the
/// tag "stortTrigger".
class havenStortGrijper : public Component {
public:
    Ref<SceneObject> rotatePivot;  ///< scene value: turns about its own vertical axis
    Ref<SceneObject> kabel;        ///< scene value: the cable, lengthened by scaling its y
    Ref<SceneObject> grijper;      ///< scene value: the grab at its end, with the particles of what it drops
    Ref<SceneObject> grijperCube;  ///< scene value: its load
    float rotateSpeed = 50;        ///< degrees/s
    float takelSpeed = 2;          ///< 1/s: lengths of the cable
    int richtingArm = 1;           ///< 1: turns to where it loads; -1: to where it dumps

    void onEnable() override;

private:
    Routine swing();
    Routine load();
    Routine dump();
    void hoist(int direction);
    bool isAboveHeap() const;
};

}  // namespace game
