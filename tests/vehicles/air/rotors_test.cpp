/*
 * Sets a helicopter's rotors to zero, full and zero speed, and checks each time that the blades
 * turn and their sound plays exactly while the speed isn't zero.
 */
#include "vehicles/air/rotors.h"

#include "platform/audio/audioSource.h"
#include "vehicles/air/propScript.h"
#include "vehicles/testGround.h"

namespace game {

TEST(Rotors, TurnAndAreHeardFromTheStartToTheStop) {
    TestGround ground;
    SceneObject& craft = *ground.engine.scene.spawn(ground.engine.resources.load("aircraft/heli"), {60, 1.4f, 40});
    auto& blades = *craft.get<rotors>();
    const SceneObject& prop = craft.getInChildren<propScript>()->object();
    const auto turns = [&] {
        const quat before = prop.localRotation();
        ground.run(0.02f);
        // Compared exactly, so the slightest turn within this fiftieth of a second counts.
        return prop.localRotation() != before;
    };
    for (const bool isOn : {false, true, false}) {
        blades.setSpeed(isOn ? blades.full : 0);
        EXPECT_EQ(turns(), isOn);
        EXPECT_EQ(blades.propSound->isPlaying(), isOn);
    }
}

}  // namespace game
