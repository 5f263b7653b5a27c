#pragma once

#include <functional>

#include "platform/scene/sceneObject.h"

/// The movements that screens share, as set-up steps of elements.
namespace content {

using SetUp = std::function<void(platform::SceneObject&)>;

SetUp cover();                 ///< hides a fresh scene; "fadeOut" uncovers it, "fadeIn" covers it again
SetUp sway();                  ///< leans a little from side to side
SetUp spin();                  ///< turns like a wheel
SetUp turnSlowly();            ///< like light behind a thing
SetUp breathe();               ///< grows and shrinks a little, to be noticed
SetUp popIn(float delay = 0);  ///< comes with a bounce whenever it is shown
SetUp appearOn(std::vector<std::string> triggers, float stays);             ///< comes at a trigger and goes again
SetUp waveWhile(std::string flag);                                          ///< shakes again and again
SetUp popOn(std::string trigger);                                           ///< jumps a little at a trigger
SetUp makeWayOn(std::string trigger, std::string old, std::string next);    ///< one part rises, another takes its place
SetUp burstOn(std::string trigger, const std::vector<std::string>& parts);  ///< they fly apart and vanish
SetUp sparkle(const std::vector<std::string>& parts);  ///< they rise from one point, again and again
SetUp brightAfter(std::string on, std::string off);    ///< dim and small until one trigger, and again after the other

}  // namespace content
