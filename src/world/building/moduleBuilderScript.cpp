#include "world/building/moduleBuilderScript.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void moduleBuilderScript::loadInitial() {}
void moduleBuilderScript::switchToLevel(int) {}
SceneObject* moduleBuilderScript::getGlobalItem(int, int, std::string_view, bool, int, int) {
    return nullptr;
}
SceneObject* moduleBuilderScript::getGebiedItem(std::string_view) {
    return nullptr;
}
SceneObject* moduleBuilderScript::getObjectFromList(int, std::string_view) {
    return nullptr;
}
SceneObject* moduleBuilderScript::build2x2AtLocation(int, int, int, const vec3&) {
    return nullptr;
}
SceneObject* moduleBuilderScript::buildSimpleBuildingAtLocation(int, int, int, const vec3&) {
    return nullptr;
}

}  // namespace game
