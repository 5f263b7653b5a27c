#pragma once

#include <vector>

#include "core/game.h"
#include "platform/random.h"

namespace game {

/// Copies of one kind of map piece, made ahead and switched off. A copy is free while it is not active in the
/// hierarchy, so switching off what it stands on frees it too.
class PiecePool {
public:
    std::vector<Template> templates;  ///< variants of the kind; each copy is one of them
    int amount = 0;                   ///< copies made ahead

    void fill(Scene& scene, platform::Random& random, int count);  ///< each a random variant
    void fillEach(Scene& scene, int copies = 1);                   ///< that many of every variant, in their order

    /// The first free copy from `start` on, then from the beginning; active, and hanging under nothing. None when all
    /// are in use.
    SceneObject* take(int start = 0);
    SceneObject* takeOnly(int number);  ///< that copy, if it is free
    /// The first free one from a random place on.
    SceneObject* takeAny(platform::Random& random);
    /// The same, but makes another copy when all are in use. None only without templates.
    SceneObject* takeOrGrow(Scene& scene, platform::Random& random);

    /// Destroys the free copies and hands out the others, which still stand in the world.
    std::vector<Ref<SceneObject>> dissolve();
    const std::vector<Ref<SceneObject>>& copies() const { return copies_; }
    int size() const { return static_cast<int>(copies_.size()); }

private:
    void add(Scene& scene, Template variant);

    std::vector<Ref<SceneObject>> copies_;
};

}  // namespace game
