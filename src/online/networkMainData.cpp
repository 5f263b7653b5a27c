#include "managers/networkMainData.h"

// Stands in until the online mode is written: nobody is online, nobody is wanted, messages go nowhere.
namespace game {

bool networkMainData::isCurrentlyWanted() const {
    return false;
}
bool networkMainData::isPlayerCurrentlyWanted(std::string_view) const {
    return false;
}
bool networkMainData::isCurrentlyWantedByViewID(int) const {
    return false;
}
bool networkMainData::isNearWantedPickup() const {
    return false;
}
SceneObject* networkMainData::getCharacterWithUserID(std::string_view) const {
    return nullptr;
}
SceneObject* networkMainData::getObjectByViewID(int) const {
    return nullptr;
}
void networkMainData::ready() {}
void networkMainData::allReady() {}
void networkMainData::startGame() {}
void networkMainData::resetValues() {}
void networkMainData::setScoreValues() {}
void networkMainData::stopSireneSound() {}
void networkMainData::unlinkObjects() {}
void networkMainData::enableMyChar(bool) {}
void networkMainData::inCar(bool, int) {}
void networkMainData::setMyHealth(int, int) {}
void networkMainData::setMyCharHealth(int) {}
void networkMainData::disableInstap(int) {}
void networkMainData::makeMeRagdoll() {}
void networkMainData::shootBulletFrom() {}
void networkMainData::shootHeli(int, SceneObject*) {}
void networkMainData::dropWanted(std::string_view, const vec3&) {}
void networkMainData::addScore(int) {}
void networkMainData::setHeliTexture(bool, SceneObject*) {}

}  // namespace game
