#pragma once

namespace platform {
class Resources;
class SceneObject;
}  // namespace platform

namespace content {

/// Lets a heap of bulk goods be driven through, and the crane find it.
void addDumpSpot(platform::SceneObject& heap);
/// A crane that carries goods from heap to heap.
void addGrabCrane(platform::SceneObject& foundation);
void addSandEffect(platform::Resources& resources);

}  // namespace content
