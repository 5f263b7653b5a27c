#pragma once

#include "content/screens/elements.h"

/// Pictures of keys beside what they do, for who plays without touching the screen.
namespace content {

Element keyCap(const Place& place, const char* text);

/// The first for the keyboard; the second takes its place while a gamepad is in use. Who touches the screen sees
/// neither.
Element forDevice(Element keys, Element buttons);

/// Drives, brakes and steers: 450 units wide, 46 high.
Element drivingKeys(const std::string& name, const Place& place);

}  // namespace content
