#include "managers/networkMainData.h"

namespace game {

bool networkMainData::isCurrentlyWanted() const {
    notBuilt(*this);
    return false;
}
bool networkMainData::isPlayerCurrentlyWanted(std::string_view) const {
    notBuilt(*this);
    return false;
}
bool networkMainData::isCurrentlyWantedByViewID(int) const {
    notBuilt(*this);
    return false;
}
bool networkMainData::isNearWantedPickup() const {
    notBuilt(*this);
    return false;
}
SceneObject* networkMainData::getCharacterWithUserID(std::string_view) const {
    notBuilt(*this);
    return nullptr;
}
SceneObject* networkMainData::getObjectByViewID(int) const {
    notBuilt(*this);
    return nullptr;
}
void networkMainData::ready() {
    notBuilt(*this);
}
void networkMainData::allReady() {
    notBuilt(*this);
}
void networkMainData::startGame() {
    notBuilt(*this);
}
void networkMainData::resetValues() {
    notBuilt(*this);
}
void networkMainData::setScoreValues() {
    notBuilt(*this);
}
void networkMainData::stopSireneSound() {
    notBuilt(*this);
}
void networkMainData::unlinkObjects() {
    notBuilt(*this);
}
void networkMainData::enableMyChar(bool) {
    notBuilt(*this);
}
void networkMainData::inCar(bool, int) {
    notBuilt(*this);
}
void networkMainData::setMyHealth(int, int) {
    notBuilt(*this);
}
void networkMainData::setMyCharHealth(int) {
    notBuilt(*this);
}
void networkMainData::disableInstap(int) {
    notBuilt(*this);
}
void networkMainData::makeMeRagdoll() {
    notBuilt(*this);
}
void networkMainData::shootBulletFrom() {
    notBuilt(*this);
}
void networkMainData::shootHeli(int, SceneObject*) {
    notBuilt(*this);
}
void networkMainData::dropWanted(std::string_view, const vec3&) {
    notBuilt(*this);
}
void networkMainData::addScore(int) {
    notBuilt(*this);
}
void networkMainData::setHeliTexture(bool, SceneObject*) {
    notBuilt(*this);
}

}  // namespace game
