#pragma once

#include <initializer_list>
#include <memory>

#include "platform/render/model.h"

namespace content {

/// A mesh that is put together face by face, or from other meshes. Unlike a model builder it looks for nothing hidden,
/// so it is quick enough to be used while one drives.
class Facets {
public:
    /// A flat face. Its corners run clockwise as seen from outside.
    void add(int slot, std::initializer_list<platform::vec3> corners, float shade = 1);
    void add(const platform::Mesh& other, const platform::vec3& at = platform::vec3(0), float size = 1);
    std::shared_ptr<const platform::Mesh> finish();

private:
    std::shared_ptr<platform::Mesh> mesh_ = std::make_shared<platform::Mesh>();
};

}  // namespace content
