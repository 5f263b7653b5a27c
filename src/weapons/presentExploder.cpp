/*
 * A random delay of 0.5 to 0.9 s, not a contact, sets it off: officers within 2 units turn into
 * ragdolls, then the blast follows and the object ends.
 */
#include "weapons/presentExploder.h"

#include <glm/geometric.hpp>

#include "people/person.h"

namespace game {

void presentExploder::onStart() {
    shot::onStart();
    delay(&presentExploder::Explode, engine().random.range(0.5f, 0.9f));
}

void presentExploder::Explode() {
    constexpr float knocksDown = 2;  // units
    for (SceneObject* officer : scene().allTagged("policeCharacter"))
        if (glm::distance(officer->position(), object().position()) < knocksDown)
            if (auto* victim = officer->get<person>()) victim->makeRagdoll(false);
    burst(isFlesje ? blasts::bottle : blasts::present);
}

}  // namespace game
