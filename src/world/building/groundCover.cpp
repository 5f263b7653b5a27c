/*
 * Dresses a piece of open land in the look chosen for its place. lay sets the mesh and passes the
 * look on to the trees, landmark and fence, whose objects are made at first need and switched on
 * or off afterwards. Trees start as part of the mesh, with only trunk colliders of their own. When
 * a heavy body enters the trigger around them, loosenTrees swaps in the cleared mesh and puts
 * separate trees in their places.
 */
#include "world/building/groundCover.h"

#include "platform/physics/collider.h"
#include "platform/physics/rigidBody.h"
#include "platform/render/meshRenderer.h"

namespace game {

void groundCover::lay(const Place& place) {
    auto* renderer = get<platform::MeshRenderer>();
    if (!renderer || !look) return;
    constexpr float tall = 0.3f;  // units
    const Look& shown = look(place);
    renderer->mesh = shown.mesh;
    renderer->castsShadow = shown.mesh->bounds.max.y > tall;
    // Only the address is kept and loosenTrees reads it later, so what look returns must live on
    // unchanged until the next lay.
    shown_ = &shown;
    layTrees(shown);
    layLandmark(shown);
    layFence(shown);
}

/// Whole woods of bodies would cost too much, so trees only get theirs when a vehicle comes near.
void groundCover::layTrees(const Look& shown) {
    constexpr float radius = 0.22f, height = 2;  // units, of a trunk
    constexpr vec3 surroundings(9.4f, 3, 9.4f);  // units; wide enough to notice the fastest before it is there
    for (const auto& tree : looseTrees_)
        if (tree) tree->destroy();
    // An empty list also tells loosenTrees that it may run again for the new look.
    looseTrees_.clear();
    // The pool grows but does not shrink: with 5 trunks and a look of 3 trees, trunks 3 and 4 are
    // switched off below.
    while (trunks_.size() < shown.trees.size()) {
        SceneObject& trunk = scene().make("trunk", &object());
        trunk.setTag("boom");
        trunk.add<platform::CapsuleCollider>(radius, height, vec3(0, height / 2, 0));
        trunks_.emplace_back(trunk);
    }
    for (size_t n = 0; n < trunks_.size(); ++n) {
        const bool isUsed = n < shown.trees.size();
        if (isUsed) trunks_[n]->setLocal(vec3(shown.trees[n].at.x, 0, shown.trees[n].at.y), platform::noRotation);
        trunks_[n]->setActive(isUsed);
    }
    // Land without trees needs no trigger, so it is taken away and added again with the next look
    // that has some.
    if (shown.trees.empty()) {
        if (surroundings_) object().remove(*surroundings_);
    } else if (!surroundings_) {
        surroundings_ = object().add<platform::BoxCollider>(surroundings, vec3(0, surroundings.y / 2, 0),
                                                            platform::Collider::Role::trigger);
    }
}

/// Round, so that cars glance off.
void groundCover::layLandmark(const Look& shown) {
    constexpr float radius = 1.7f, height = 3;  // units
    if (shown.hasLandmark && !landmark_) {
        landmark_ = scene().make("landmark", &object());
        landmark_->setTag("boom");
        landmark_->setLocal(vec3(0), platform::noRotation);
        landmark_->add<platform::CylinderCollider>(radius, height, vec3(0, height / 2, 0));
    }
    if (landmark_) landmark_->setActive(shown.hasLandmark);
}

void groundCover::onTrigger(Collider& other) {
    constexpr float lightestVehicle = 500;  // kg; other loose things weigh less
    if (!other.isTrigger() && other.body() && other.body()->mass() >= lightestVehicle) loosenTrees();
}

void groundCover::loosenTrees() {
    // Loose trees already there mean that an earlier vehicle set them free; a second one must not
    // double them.
    if (!shown_ || shown_->trees.empty() || !looseTrees_.empty()) return;
    auto* ground = get<platform::MeshRenderer>();
    ground->mesh = shown_->cleared;
    for (size_t n = 0; n < shown_->trees.size(); ++n) {
        const Tree& tree = shown_->trees[n];
        // The trunk's collider has to go, or it would stand inside the loose tree at the same
        // spot.
        trunks_[n]->setActive(false);
        SceneObject& loose = scene().make("tree", &object());
        loose.setTag("boom");
        loose.setLocal(vec3(tree.at.x, 0, tree.at.y), platform::noRotation, vec3(tree.size));
        auto& renderer = loose.add<platform::MeshRenderer>();
        renderer.mesh = tree.mesh;
        renderer.setSharedMaterial(ground->sharedMaterial());
        // Called unchecked, so each tree of a look must bring its makeLoose.
        tree.makeLoose(loose);
        looseTrees_.emplace_back(loose);
    }
}

void groundCover::layFence(const Look& shown) {
    // Made for the first look that has a fence; later looks only change its mesh or hide it.
    if (shown.fence && !fence_) fence_ = makeFence(object());
    if (!fence_) return;
    fence_->setActive(shown.fence != nullptr);
    auto* renderer = fence_->getInChildren<platform::MeshRenderer>();
    if (!shown.fence || !renderer) return;
    renderer->mesh = shown.fence;
    renderer->setSharedMaterial(get<platform::MeshRenderer>()->sharedMaterial());
}

}  // namespace game
