#include "traffic/trafficManager.h"

// Stands in until the bodies are written: does nothing yet.
namespace game {

void trafficManager::loadInitial() {}
void trafficManager::switchToLevel(int) {}
void trafficManager::placeTrafficCarWithChance(int, int, int, int, int) {}
void trafficManager::placeParkedCar(int, int, int, int) {}
void trafficManager::placeOther(std::string_view, int, int, int, int, int) {}
void trafficManager::placeGebiedItem(int, int, int, std::string_view, int) {}
void trafficManager::setupTrain(int, int, int, int, int) {}

}  // namespace game
