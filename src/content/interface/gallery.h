#pragma once

#include "platform/scene/scene.h"

namespace content {

enum class GalleryPage { widgets, looks, icons };

/// Every widget on one screen, for looking at and for trying out by keys or by mouse alone.
platform::SceneObject& addGallery(platform::Scene& scene, GalleryPage page = GalleryPage::widgets);

}  // namespace content
