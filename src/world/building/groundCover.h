#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/game.h"
#include "platform/render/model.h"
#include "world/generation/worldMap.h"

namespace platform {
class BoxCollider;
}

namespace game {

/// What lies and grows on open land. It follows from the place alone, so that neighbouring cells make up one field,
/// wood or square, which is the same at every visit.
class groundCover : public Component {
public:
    struct Place {
        int theme = 0;  ///< level theme
        int i = 0, j = 0;
        bool isOpen = true;  ///< nothing else stands here, so that trees may
        Cell road = {0, 0};  ///< where a country road passes: the way to it, which is the piece's own +x; or nowhere
    };
    struct Tree {
        std::shared_ptr<const platform::Mesh> mesh;
        vec2 at{0};  ///< x and z
        float size = 1;
        void (*makeLoose)(SceneObject& tree) = nullptr;  ///< lets it fall or burst when it is hit
    };
    struct Look {
        std::shared_ptr<const platform::Mesh> mesh;
        std::shared_ptr<const platform::Mesh> fence{};    ///< stands at the road until somebody runs into it; or none
        std::vector<Tree> trees{};                        ///< what a car knocks over, drawn as part of the mesh
        std::shared_ptr<const platform::Mesh> cleared{};  ///< the mesh without its trees
        bool hasLandmark = false;                         ///< something large in the middle that stops a car
    };
    std::function<const Look&(const Place&)> look;              ///< scene value
    std::function<SceneObject&(SceneObject& piece)> makeFence;  ///< scene value; needed where a look has one

    void lay(const Place& place);
    void onTrigger(Collider& other) override;

private:
    void layTrees(const Look& shown);
    void layLandmark(const Look& shown);
    void layFence(const Look& shown);
    void loosenTrees();

    const Look* shown_ = nullptr;
    std::vector<Ref<SceneObject>> trunks_;  // made when they are first needed, like all below
    std::vector<Ref<SceneObject>> looseTrees_;
    Ref<platform::BoxCollider> surroundings_;  // of the trees
    Ref<SceneObject> landmark_, fence_;
};

}  // namespace game
