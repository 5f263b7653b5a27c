#pragma once

#include <vector>

#include "core/game.h"

namespace game {

class Run;

/// A road block: officers, cars and barriers across a street. Placed, it stands as its template does; it goes when the
/// player has left all of it behind.
class setupRoadBlock : public Component {
public:
    std::vector<Ref<SceneObject>> characters, cars, blocks;  ///< scene values: its children

    void setupBlock();  ///< right after it has been placed and switched on

    void onCreate() override;
    void onFrame() override;
    void onDisable() override;

private:
    struct Piece {
        Ref<SceneObject> object;
        vec3 position;  // in the block
        quat rotation;
        bool isCar;
    };
    bool isPlayers(const Piece& piece) const;
    bool nonInsight() const;

    std::vector<Piece> pieces_;
    Ref<Run> gameManager_;
};

}  // namespace game
