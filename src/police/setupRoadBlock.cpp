#include "police/setupRoadBlock.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "core/run.h"
#include "platform/physics/rigidBody.h"
#include "police/driveCopCar.h"

namespace game {

namespace {
constexpr float goesBeyond = 100;  // units from the player to its middle
constexpr float staysWithin = 60;  // units from the player to any piece
}  // namespace

void setupRoadBlock::onCreate() {
    gameManager_ = find<Run>("gameManager");
    for (const auto* group : {&characters, &cars, &blocks})
        for (const auto& part : *group)
            pieces_.push_back({part, part->localPosition(), part->localRotation(), group == &cars});
}

bool setupRoadBlock::isPlayers(const Piece& piece) const {
    return gameManager_ && piece.object == gameManager_->controlled();
}

void setupRoadBlock::setupBlock() {
    for (const Piece& piece : pieces_) {
        if (!piece.object || isPlayers(piece)) continue;
        piece.object->setActive(false);  // officers begin their watch anew
        piece.object->setParent(&object(), false);
        piece.object->setLocal(piece.position, piece.rotation);
        if (auto* body = piece.object->get<platform::RigidBody>()) {
            body->setVelocity(vec3(0));
            body->setAngularVelocity(vec3(0));
        }
        if (piece.isCar) {
            if (auto* driver = piece.object->get<driveCopCar>()) driver->roadBlockItem = true;
            piece.object->setParent(nullptr);  // so that the player can take it
        }
        piece.object->setActive(true);
    }
}

void setupRoadBlock::onFrame() {
    const SceneObject* player = gameManager_ ? gameManager_->controlled() : nullptr;
    if (player && glm::distance(player->position(), object().position()) > goesBeyond && nonInsight())
        object().setActive(false);
}

/// No piece is near the player or the vehicle that he has left.
bool setupRoadBlock::nonInsight() const {
    return std::ranges::none_of(pieces_, [&](const Piece& piece) {
        if (!piece.object) return false;
        auto isNear = [&](const SceneObject* other) {
            return other && glm::distance(other->position(), piece.object->position()) < staysWithin;
        };
        return isPlayers(piece) || isNear(gameManager_->controlled()) || isNear(gameManager_->carPlayer);
    });
}

/// Officers who have left their post go too. Its cars stay where they are until it is placed again.
void setupRoadBlock::onDisable() {
    for (const auto& officer : characters)
        if (officer && officer->parent() != &object()) officer->setActive(false);
}

}  // namespace game
