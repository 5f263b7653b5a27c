#pragma once

#include "platform/engine.h"
#include "platform/image/image.h"
#include "platform/math.h"
#include "platform/ref.h"
#include "platform/scene/component.h"

/// What every component of the game's rules is written with.
namespace game {

using platform::Collider;
using platform::Colour;
using platform::Component;
using platform::Contact;
using platform::Engine;
using platform::mat4;
using platform::quat;
using platform::Ref;
using platform::Routine;
using platform::Scene;
using platform::SceneObject;
using platform::Template;
using platform::vec2;
using platform::vec3;
using platform::vec4;

using platform::endOfFrame;
using platform::nextFrame;
using platform::nextPhysicsStep;
using platform::realSeconds;
using platform::seconds;

}  // namespace game
