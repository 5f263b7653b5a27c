#pragma once

#include <functional>
#include <vector>

#include "content/models/slots.h"
#include "content/world/themes.h"
#include "platform/random.h"
#include "platform/render/modelBuilder.h"
#include "platform/scene/sceneObject.h"

namespace content {

using platform::Axis;
using platform::SceneObject;
using platform::vec2;
using platform::vec3;

/// Something that stands on the map's pieces, in the making: a block of a building, a tree, a bench.
class PropBuilder : public platform::ModelBuilder {
public:
    PropBuilder(int theme, int region, int variant)
        : ModelBuilder(Stands::onGround),
          theme(theme),
          region(region),
          variant(variant),
          random(variant * 97 + theme * 7 + 5) {}

    const int theme;          ///< content::Theme
    const int region;         ///< game::Region
    const int variant;        ///< of several looks that are drawn at random
    platform::Random random;  ///< the same at every start

    /// What bodies touch: a box by its foot, like the shapes. The tag gives the sound of an impact.
    void solid(vec3 foot, vec3 size, const char* tag = "");
    /// The same round, so that cars glance off.
    void pillar(vec3 foot, float radius, float height, const char* tag = "");
    /// A part of its own that cars send flying; it stands in its place again when the thing is put up anew. People step
    /// over what lies there if it is no thicker than 0.35 units.
    void loose(const char* tag, float mass, vec3 foot, vec3 size, const std::function<void()>& shapes);

    /// The same for a tree, or whatever else topples like one.
    void tree(vec3 foot, const std::function<void()>& shapes);
    /// The same for a cactus, which bursts.
    void cactus(vec3 foot, const std::function<void()>& shapes);

    /// A part that breaks and hardly slows a car down: hedges, fences. Its splinters have the colour of a slot.
    void breakable(int slot, vec3 foot, vec3 size, const std::function<void()>& shapes);

    /// Components that the thing's object gets.
    void with(std::function<void(SceneObject& thing)> add) { additions_.push_back(std::move(add)); }
    const std::vector<std::function<void(SceneObject&)>>& additions() const { return additions_; }

private:
    void addSolid(const char* tag, std::function<void(SceneObject& bearer)> addShape);
    void addLoose(const char* tag, vec3 foot, const std::function<void()>& shapes,
                  std::function<void(SceneObject& part)> letGo);

    std::vector<std::function<void(SceneObject&)>> additions_;
    int partsOfTheirOwn_ = 0;
};

}  // namespace content
