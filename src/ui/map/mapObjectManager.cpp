#include "ui/map/mapObjectManager.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "core/quests.h"
#include "platform/render/camera.h"
#include "platform/render/lineRenderer.h"
#include "platform/render/meshRenderer.h"
#include "run/gameManager.h"
#include "ui/pijlScript.h"
#include "world/Grid.h"

namespace game {

namespace {

constexpr float unitsOnScreen = 60;  // half the height of the picture, in units of the marks; upright it is more
constexpr float lowest = 2;          // units: height of the first mark over the map
constexpr float apart = 0.05f;       // units between one mark and the next, so that none flickers through another
constexpr float snaps = 150;         // units around a mission that a tap moves onto it
constexpr float takesAway = 250;     // units around the pointer in which a tap removes it
constexpr float arrival = 30;        // units to a mission
constexpr float largest = 1.2f;      // the player's mark breathes up to this
constexpr float markRadius = 6;      // of it, with some room
constexpr float markRoom = 10.5f;    // from the middle of his mark to that of a mission
constexpr float lineWidth = 2.2f;

vec2 flat(const vec3& place) {
    return {place.x, place.z};
}

/// Where the picture of a mark lies: beside its place, when the player stands on that.
vec2 shownPlace(const SceneObject& mark) {
    return flat(mark.child(0) ? mark.child(0)->position() : mark.position());
}

/// His mark would hide a mission that he stands on, so the mission's picture moves aside.
void keepClear(SceneObject& mark, const SceneObject& player) {
    const vec2 way = flat(mark.position() - player.position()) / mark.localScale().x;
    const float distance = glm::length(way);
    const vec2 aside = distance > 0.1f ? way / distance : vec2(0, 1);
    const vec2 shift = aside * std::max(markRoom - distance, 0.0f);
    for (SceneObject* part : mark.children()) part->setLocalPosition({shift.x, part->localPosition().y, shift.y});
}

void show(SceneObject& mark, const mapObjectManager::Picture& picture) {
    if (auto* look = mark.child(0) ? mark.child(0)->getInChildren<platform::MeshRenderer>(true) : nullptr)
        look->material().texture = picture;
}

}  // namespace

/// Which icon a mission wears, once the player has earned the prize of its quest.
struct mapObjectManager::Mission {
    bool notInCity;
    int id;
    Picture mapObjectManager::*icon;
    int quest;
};

void mapObjectManager::onStart() {
    gameManager_ = find<game::gameManager>("gameManager");
    makePointers();
}

/// They come first in both lists, also when the world hands its missions over early.
void mapObjectManager::makePointers() {
    if (!stickObjMaxi.empty()) return;
    for (auto* list : {&stickObjMaxi, &stickObjMaxi2}) {
        SceneObject* pointer = scene().spawn(navPointerPrefab);
        if (!pointer) continue;
        pointer->setParent(&object(), false);
        pointer->setActive(false);
        list->emplace_back(pointer);
    }
    if (pijlScript* arrow = gameManager_ ? gameManager_->arrow : nullptr)
        arrow->navigatePointer = stickObjMaxi.empty() ? nullptr : stickObjMaxi.front().get();
}

/// Units from a place to the same one on the second copy.
float mapObjectManager::widthOfCopy() const {
    const Grid* world = gameManager_ ? gameManager_->levelGenerator : nullptr;
    if (!world) return 0;
    const int margin = world->mapDivFactor ? world->gridSizeY / world->mapDivFactor : 0;
    return static_cast<float>(cellSize * (world->gridSizeX + 2 * margin));
}

/// The map goes on at its sides, so the shorter way may lead over its edge.
float mapObjectManager::distanceBetween(const vec2& one, const vec2& other) const {
    return glm::length(vec2(std::remainder(one.x - other.x, widthOfCopy()), one.y - other.y));
}

bool mapObjectManager::hasPointer() const {
    return !stickObjMaxi.empty() && stickObjMaxi.front() && stickObjMaxi.front()->isActive();
}

int mapObjectManager::questAhead() const {
    return isTowardMission && hasPointer() ? questAhead_ : -1;
}

// --- missions

void mapObjectManager::addQuestionMark(int i, int j, int missionID, bool notInCity) {
    makePointers();
    int quest = -1;
    for (auto* list : {&stickObjMaxi, &stickObjMaxi2}) {
        SceneObject* mark = scene().spawn(questionmarkPrefab);
        if (!mark) return;
        mark->setParent(&object(), false);
        quest = changeTextureIfNeeded(*mark, missionID, notInCity);
        list->emplace_back(mark);
    }
    quests_.push_back(quest);
    placeOnBoth(stickObjMaxi.size() - 1, vec2(i * cellSize, j * cellSize));
}

int mapObjectManager::changeTextureIfNeeded(SceneObject& mark, int missionID, bool notInCity) const {
    static const Mission missions[] = {{true, 1, &mapObjectManager::raceSprite, mainQuests::numberOne},
                                       {true, 2, &mapObjectManager::firefighterSprite, mainQuests::fireFighter},
                                       {false, 1, &mapObjectManager::zombieSprite, mainQuests::zombieSmasher},
                                       {false, 2, &mapObjectManager::armyBaseSprite, mainQuests::thatsATank},
                                       {false, 3, &mapObjectManager::airportSprite, mainQuests::pilot},
                                       {false, 4, &mapObjectManager::clownSprite, mainQuests::keyToSuccess},
                                       {false, 5, &mapObjectManager::bankSprite, mainQuests::bankRobbery}};
    for (const Mission& mission : missions) {
        if (mission.notInCity != notInCity || mission.id != missionID) continue;
        if (engine().store.getInt(keys::mainQuestClaimed(mission.quest)) == 1) show(mark, this->*mission.icon);
        return mission.quest;
    }
    engine().log.information("faulty ID");
    return -1;
}

void mapObjectManager::showMissions() {
    isTowardMission = false;
    for (const auto* list : {&stickObjMaxi, &stickObjMaxi2})
        for (size_t k = 1; k < list->size(); ++k) (*list)[k]->setActive(true);
}

int mapObjectManager::nearestMission(const vec2& place) const {
    int nearest = 0;
    float closest = snaps;
    for (size_t k = 1; k < stickObjMaxi.size(); ++k) {
        const SceneObject& mark = *stickObjMaxi[k];
        const float distance =
            std::min(distanceBetween(flat(mark.position()), place), distanceBetween(shownPlace(mark), place));
        if (distance < closest) closest = distance, nearest = static_cast<int>(k);
    }
    return nearest;
}

// --- the pointer

void mapObjectManager::setPointer(const vec2& touchPosition) {
    if (!mapCamera || stickObjMaxi.empty()) return;
    showMissions();
    vec2 place = flat(mapCamera->toWorld(touchPosition, 0));
    if (place.x > widthOfCopy()) place.x -= widthOfCopy();

    if (hasPointer() && distanceBetween(flat(stickObjMaxi.front()->position()), place) < takesAway)
        return showPointer(false);
    if (const int mission = nearestMission(place)) {
        isTowardMission = true;
        questAhead_ = quests_[mission - 1];
        place = flat(stickObjMaxi[mission]->position());
        stickObjMaxi[mission]->setActive(false);
        stickObjMaxi2[mission]->setActive(false);
    }
    colourPointer(isTowardMission ? purpleColor : redColor, isTowardMission ? purplePointer : redPointer);
    showPointer(true);
    placeOnBoth(0, place);
    if (realPointer) realPointer->setPosition({place.x, 0, place.y});
    resetLijnBegin();
}

void mapObjectManager::showPointer(bool on) {
    for (SceneObject* part : {stickObjMaxi.front().get(), stickObjMaxi2.front().get(), realPointer.get()})
        if (part) part->setActive(on);
    for (const auto& line : lijnObj)
        if (line) line->object().setActive(on);
}

void mapObjectManager::colourPointer(const vec4& colour, const Picture& picture) {
    for (const auto& line : lijnObj)
        if (line) line->startColour = line->endColour = colour;
    for (const auto* list : {&stickObjMaxi, &stickObjMaxi2}) show(*list->front(), picture);
}

void mapObjectManager::placeOnBoth(size_t index, const vec2& place) {
    const float height = lowest + apart * static_cast<float>(index);
    stickObjMaxi[index]->setPosition({place.x, height, place.y});
    stickObjMaxi2[index]->setPosition({place.x + widthOfCopy(), height, place.y});
}

void mapObjectManager::resetLijnBegin() {
    for (size_t copy = 0; copy < 2; ++copy) {
        const auto& pointers = copy == 0 ? stickObjMaxi : stickObjMaxi2;
        if (!lijnObj[copy] || !navObj[copy] || pointers.empty()) continue;
        const vec3 from = pointers.front()->position(), way = navObj[copy]->position() - from;
        const float length = glm::length(flat(way)), room = markRadius * navObj[copy]->localScale().x;
        const vec3 to = from + way * std::max(1 - room / std::max(length, 1.0f), 0.0f);
        lijnObj[copy]->points = {{from.x, 1, from.z}, {to.x, 1, to.z}};
    }
}

// --- each frame

void mapObjectManager::onFrame() {
    const SceneObject* player = gameManager_ ? gameManager_->controlled() : nullptr;
    if (stopMap || !mapCamera) return;
    if (!player) return engine().log.once(platform::Log::Level::information, "no gameobject main");

    // On the map he may still ask what waits where he stands.
    const bool hasArrived = !mapCamera->isLive() && isTowardMission && hasPointer() &&
                            glm::distance(flat(stickObjMaxi.front()->position()), flat(player->position())) < arrival;
    if (hasArrived) {
        showMissions();
        showPointer(false);
    }
    if (!mapCamera->isLive()) return;
    // Marks keep their size on the screen, however far the map is away.
    const float unit = mapCamera->size * std::min(mapCamera->currentAspect() * 1.2f, 1.0f) / unitsOnScreen;
    placePlayer(*player, unit);
    for (size_t copy = 0; copy < 2; ++copy) {
        const auto& marks = copy == 0 ? stickObjMaxi : stickObjMaxi2;
        for (size_t k = 0; k < marks.size(); ++k) {
            marks[k]->setLocalScale(vec3(unit));
            if (k > 0 && navObj[copy]) keepClear(*marks[k], *navObj[copy]);
        }
    }
    for (const auto& line : lijnObj) {
        if (!line) continue;
        line->startWidth = line->endWidth = lineWidth * unit;
        line->textureScale = 0.5f / line->startWidth;  // the picture is a dot and as much room
    }
    resetLijnBegin();
}

/// His mark breathes, also while time stands still.
void mapObjectManager::placePlayer(const SceneObject& player, float unit) {
    const float target = breathDirection ? largest : 1;
    breathFloat = platform::lerp(breathFloat, target, 4 * engine().clock.realFrameTime());
    if (std::abs(breathFloat - target) < 0.02f) breathDirection = !breathDirection;
    const float heading = player.angles().y + (player.hasTag("yacht") ? 180 : 0);  // boats face their stern
    for (size_t copy = 0; copy < navObj.size(); ++copy) {
        if (!navObj[copy]) continue;
        const vec3 place = player.position() + vec3(static_cast<float>(copy) * widthOfCopy(), 0, 0);
        navObj[copy]->setPose({place.x, 20 + apart * static_cast<float>(copy), place.z},
                              platform::yawRotation(heading));
        navObj[copy]->setLocalScale(vec3(unit * breathFloat));
    }
}

void mapObjectManager::onMap(const Grid& map) {
    for (const QuestionMark& mark : map.questionMarks)
        addQuestionMark(mark.cell.i, mark.cell.j, mark.missionID, mark.notInCity);
}

}  // namespace game
