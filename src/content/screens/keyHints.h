#pragma once

#include "content/screens/elements.h"

/// Pictures of keys beside what they do, for who plays without touching the screen.
namespace content {

Element keyCap(const Place& place, const char* text);

/// The first for the keyboard; the second takes its place while a gamepad is in use. Who touches the screen sees
/// neither.
Element forDevice(Element keys, Element buttons);

/// The key, or a gamepad's button, that does the same as the button of the screen which has this at its corner.
Element namedKey(vec2 corner, const char* key, const char* button);

/// Drives, brakes and steers: 450 units wide, 46 high.
Element drivingKeys(const std::string& name, const Place& place);

/// The same size for whatever flies: it rises by itself, so that one only has to know how it comes down.
Element flyingKeys(const std::string& name, const Place& place);

/// And for boats, which sail by themselves.
Element sailingKeys(const std::string& name, const Place& place);

}  // namespace content
