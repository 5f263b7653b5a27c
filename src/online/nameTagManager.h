#pragma once

#include <array>
#include <vector>

#include "core/game.h"

namespace platform {
class Camera;
}

namespace game {

/// A tag above each player of a match: his name, his rank, his side, and a crown for whoever leads. What they show
/// follows from the match alone, whatever has happened.
class nameTagManager : public Component {
public:
    std::vector<Ref<SceneObject>> nameTags;  ///< scene value: one for each place in the lobby
    Ref<platform::Camera> mainCamera;        ///< scene value

    void onLateFrame() override;

private:
    void dress(SceneObject& tag, int slot) const;
    void place(SceneObject& tag, const SceneObject* player, bool isOwn) const;
};

}  // namespace game
