#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "core/game.h"

namespace platform {
struct Material;
class MeshRenderer;
}  // namespace platform

namespace game {

/// While this is on, only the outline of the object can be seen: a thing that the player has still to win.
class silhouette : public Component {
public:
    /// `shade` covers all of it; those of one shade are drawn together.
    explicit silhouette(std::shared_ptr<platform::Material> shade) : shade_(std::move(shade)) {}
    void onEnable() override;
    void onDisable() override;

private:
    std::shared_ptr<platform::Material> shade_;
    std::vector<std::pair<Ref<platform::MeshRenderer>, std::shared_ptr<platform::Material>>> own_;
};

}  // namespace game
