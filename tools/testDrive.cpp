/// Drives a car on the test ground and shows the way, one picture after each step:
///     testDrive FILE.png RARITY NUMBER STEP...
/// A step is the keys to hold and for how long: "up=1.5", "up+right=0.8", "=1" for hands off. "x,z,yaw" first places
/// the car. Without a vehicle it drives them all and tells how each feels:
///     testDrive
#include <cstdio>
#include <cstdlib>
#include <sstream>
#include <vector>

#include "../tests/vehicles/testDrives.h"
#include "content/vehicles/vehicleRow.h"
#include "keyNames.h"
#include "platform/device/window.h"
#include "platform/render/renderer.h"
#include "sheet.h"

namespace {

using platform::Key;

// "up+right" gives both keys. A name that keyNamed doesn't know is left out silently, and an empty
// text gives no keys, which is how "=1" means hands off.
std::vector<Key> keysOf(const std::string& names) {
    std::vector<Key> keys;
    std::istringstream stream(names);
    for (std::string name; std::getline(stream, name, '+');)
        if (auto key = keyNamed(name)) keys.push_back(*key);
    return keys;
}

// The top speed is read from the table, while the other columns are measured by a test drive of
// each vehicle. The two indices are the same RARITY and NUMBER that the command line takes.
int compareAll() {
    const auto& table = content::vehicleTable();
    std::printf("%-14s %6s %6s %6s %6s %6s %6s\n", "", "top", "launch", "stops", "turns", "drifts", "rams");
    for (size_t rarity = 0; rarity < table.size(); ++rarity)
        for (size_t number = 0; number < table[rarity].size(); ++number) {
            const game::VehicleStats& stats = table[rarity][number];
            const game::Feel feel = game::testDrive(static_cast<int>(rarity), static_cast<int>(number));
            std::printf("%-14s %6.0f %6.2f %6.1f %6.2f %6.0f %6.1f\n", stats.name.c_str(), stats.maxSpeed, feel.launch,
                        feel.stopping, feel.turn, feel.drift, feel.ram);
        }
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    if (count == 1) return compareAll();
    if (count < 5) return std::fprintf(stderr, "testDrive FILE.png RARITY NUMBER [X,Z,YAW] STEP...\n"), 2;
    game::TestGround ground(std::atoi(arguments[2]), std::atoi(arguments[3]), true);
    auto window = platform::Window::open({.visible = false}, ground.engine.device, ground.engine.log);
    if (!window) return 1;
    ground.engine.device.qualityLevel = 1;
    platform::Renderer renderer(ground.engine.stage);
    ground.addObstacles();
    ground.run(0.5f);

    Sheet sheet(2);
    for (int i = 4; i < count; ++i) {
        float x, z, yaw;
        // Only three numbers make a placement: "up=1.5" reads none and goes on as a step. A
        // placement adds no picture and prints no line.
        if (std::sscanf(arguments[i], "%f,%f,%f", &x, &z, &yaw) == 3) {
            ground.place({x, 0.05f, z}, yaw);
            ground.engine.scene.find<game::cameraScript>("MainCamera")->setPosition(*ground.car);
            continue;
        }
        std::string step = arguments[i];
        size_t middle = step.find('=');
        // Whatever is neither a placement nor has a "=" is passed over.
        if (middle == std::string::npos) continue;
        std::vector<Key> keys = keysOf(step.substr(0, middle));
        // The keys of a step go down together and come up together, so one that is wanted in two
        // steps must be named in both. Nothing here resets the car in between: "up=1.5" and then
        // "=1" shows how it rolls on from the speed it had reached.
        for (Key key : keys) ground.press(key);
        ground.run(static_cast<float>(std::atof(step.c_str() + middle + 1)));
        for (Key key : keys) ground.release(key);
        renderer.draw();
        sheet.add(renderer.picture());
        const platform::vec3 place = ground.car->position();
        std::printf("%-16s x %6.1f  y %5.2f  z %6.1f  yaw %5.1f  speed %5.1f\n", arguments[i], place.x, place.y,
                    place.z, ground.car->angles().y, ground.speed());
    }
    // Without a single step the sheet is empty and save() returns false, so a call with placements
    // alone ends with 1.
    return sheet.save(arguments[1]) ? 0 : 1;
}
