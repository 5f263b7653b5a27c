#include <glm/geometric.hpp>

#include "avatar/characterInput.h"
#include "avatar/setupPerson.h"
#include "core/match.h"
#include "core/onlinePart.h"
#include "core/run.h"
#include "platform/animation/animator.h"
#include "platform/network/networkView.h"
#include "platform/render/meshRenderer.h"
#include "services/cameraScript.h"
#include "services/sounds.h"

/// The player's character falls, and gets up unless the run is over.
namespace game {

namespace {

constexpr float strongestHit = 12000;  // of what throws the player's own character

}  // namespace

/// The camera goes with the body, since the character stays where he fell.
void characterInput::lookAt(SceneObject* target) {
    auto* camera = platform::isMine(object()) ? find<cameraScript>("MainCamera") : nullptr;
    if (camera) camera->mainCar = target;
}

/// Once he is up again he goes on flying, or on his way to a vehicle. What ends a move now may not cut his getting up.
void characterInput::fall(const vec3& push) {
    closeParachute();
    letFall(push);
    if (auto* moves = animator())
        for (const char* ending : {"swimErrorCancel", "land"}) moves->resetTrigger(ending);
    lookAt(pelvis);
}

void characterInput::getHitByObject(bool byMine) {
    const bool isOwn = platform::isMine(object()), isMatch = scene().isMatch;
    if (invulnerable || isAtDoor() || isInWater || isJumpingWater || (isOwn && characterDisabled)) return;
    const auto* skin = object().getInChildren<platform::MeshRenderer>();
    if (isMatch && skin && !skin->isSeen()) return;

    if (isOwn) {
        if (glm::length(impactForce) > strongestHit) impactForce = platform::normalized(impactForce) * strongestHit;
        playSoundAt(object(), "hitChar");
        if (gameManager && (!isMatch || !isCop)) gameManager->removeHearth(false, true);
        if (auto* match = isMatch ? onlinePart<Match>(scene()) : nullptr) match->makeMeRagdoll();
    }
    // A vehicle throws him up too.
    const vec3 up(0, 0.25f * glm::length(impactForce), 0);
    fall(byMine ? impactForce : 0.5f * impactForce + up);
    const auto* person = get<setupPerson>();
    if (!isOwn && person && person->royaleHealth < 1) return;
    cancelDelayed(&characterInput::restoreChar);
    delay(&characterInput::restoreChar, !isOwn ? 2 : byMine ? 1.5f : 1);
}

void characterInput::makeRagdoll(bool canDrop) {
    cancelDelayed(&characterInput::restoreChar);
    cancelEntering();
    isInWater ? drown() : fall(vec3(0));
    const auto* me = engine().network.rooms.me();
    if (auto* match = canDrop && me && platform::isMine(object()) ? onlinePart<Match>(scene()) : nullptr)
        match->dropWanted(me->userID, object().position());
    delay(&characterInput::comeToRest, 2);
}

/// Loose limbs would sink to the bed and under the quay, where nobody sees him.
void characterInput::drown() {
    leaveWater();
    characterDisabled = true;
    auto* moves = animator();
    if (!moves) return;
    moves->setFloat("Speed", 0);  // whoever still swims on would run there
    moves->setTrigger("drown");
}

void characterInput::comeToRest() {
    body.setDrag(25, 25);
}

void characterInput::restoreChar() {
    const auto* health = get<setupPerson>();
    const bool isOver =
        platform::isMine(object()) ? gameManager && gameManager->isGameOver : health && health->royaleHealth < 1;
    if (!isOver) person::restoreChar();
}

void characterInput::getMoving() {
    person::getMoving();
    if (hasJetPack) showFlight();
    lookAt(&object());
}

/// He is hidden already, which has ended what he did in the water, in the air and at walls.
void characterInput::setRespawnValues() {
    cancelDelayed();
    cancelEntering();
    invulnerable = false;
    getMoving();
}

void characterInput::triggerWater() {
    if (isInWater || exitWater || hasJetPack || !platform::isMine(object())) return;
    playSoundAt(object(), "diveWater");
    if (auto* moves = animator()) moves->resetTrigger("carExit");  // he has left a boat
    swimmer::triggerWater();
}

}  // namespace game
