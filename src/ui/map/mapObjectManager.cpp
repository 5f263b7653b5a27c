#include "ui/map/mapObjectManager.h"

#include <cmath>
#include <glm/geometric.hpp>

#include "core/quests.h"
#include "platform/render/camera.h"
#include "platform/render/meshRenderer.h"
#include "run/gameManager.h"
#include "ui/pijlScript.h"
#include "world/Grid.h"

namespace game {

namespace {

constexpr float unitsOnScreen = 60;  // half the height of the picture, in units of the marks
constexpr float snaps = 150;         // units around a mission that a tap moves onto it
constexpr float takesAway = 250;     // units around the pointer in which a tap removes it
constexpr float takesTwinAway = 300;
constexpr float arrival = 30;    // units to a mission
constexpr float largest = 1.2f;  // the player's mark breathes up to this

// Units over the map.
constexpr float wayHeight = 1, playerHeight = 1.5f, lowest = 2, miniHeight = 40;
constexpr float apart = 0.05f;  // between one mark and the next, so that none flickers through another

vec2 flat(const vec3& place) {
    return {place.x, place.z};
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
    if (auto* arrow = find<pijlScript>("targetArrow"))
        arrow->navigatePointer = stickObjMaxi.empty() ? nullptr : stickObjMaxi.front().get();
}

/// Units from a place to the same one on the second copy.
float mapObjectManager::widthOfCopy() const {
    const auto* world = find<Grid>("gridManager");
    return world ? static_cast<float>(world->mapSizeX()) : 0;
}

bool mapObjectManager::hasPointer() const {
    return !stickObjMaxi.empty() && stickObjMaxi.front() && stickObjMaxi.front()->isActive();
}

// --- missions

void mapObjectManager::addQuestionMark(int i, int j, int missionID, bool notInCity) {
    makePointers();
    for (auto* list : {&stickObjMaxi, &stickObjMaxi2}) {
        SceneObject* mark = scene().spawn(questionmarkPrefab);
        if (!mark) return;
        mark->setParent(&object(), false);
        changeTextureIfNeeded(*mark, missionID, notInCity);
        list->emplace_back(mark);
    }
    placeOnBoth(stickObjMaxi.size() - 1, vec2(i * cellSize, j * cellSize));
}

void mapObjectManager::changeTextureIfNeeded(SceneObject& mark, int missionID, bool notInCity) const {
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
        return;
    }
    engine().log.information("faulty ID");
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
        const float distance = glm::distance(flat(stickObjMaxi[k]->position()), place);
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

    const auto isNear = [&](const SceneObject& pointer, float reach) {
        return glm::distance(flat(pointer.position()), place) < reach;
    };
    if (hasPointer() && (isNear(*stickObjMaxi.front(), takesAway) || isNear(*stickObjMaxi2.front(), takesTwinAway)))
        return showPointer(false);
    if (const int mission = nearestMission(place)) {
        isTowardMission = true;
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
        if (line) line->material().colour = colour;
    for (const auto* list : {&stickObjMaxi, &stickObjMaxi2}) show(*list->front(), picture);
}

void mapObjectManager::placeOnBoth(size_t index, const vec2& place) {
    const float height = lowest + apart * static_cast<float>(index);
    stickObjMaxi[index]->setPosition({place.x, height, place.y});
    stickObjMaxi2[index]->setPosition({place.x + widthOfCopy(), height, place.y});
}

/// Both are as wide as a unit of the marks, and a row of dots, however far they lead.
void mapObjectManager::resetLijnBegin() {
    for (size_t copy = 0; copy < 2; ++copy) {
        const auto& pointers = copy == 0 ? stickObjMaxi : stickObjMaxi2;
        if (!lijnObj[copy] || !navObj[copy] || pointers.empty()) continue;
        const vec2 from = flat(pointers.front()->position()), to = flat(navObj[copy]->position());
        const vec2 middle = (from + to) / 2.0f;
        const float length = glm::distance(from, to), width = pointers.front()->localScale().x;
        lijnObj[copy]->object().setPose({middle.x, wayHeight, middle.y},
                                        platform::lookRotation({to.x - from.x, 0, to.y - from.y}));
        lijnObj[copy]->object().setLocalScale({width, 1, length});
        lijnObj[copy]->material().textureScale = {1, length / (2 * width)};  // the picture is a dot and as much room
    }
}

// --- each frame

void mapObjectManager::onFrame() {
    const SceneObject* player = gameManager_ ? gameManager_->controlled() : nullptr;
    if (!mapCamera) return;
    if (!player) return engine().log.once(platform::Log::Level::information, "no gameobject main");

    const vec3 place = player->position();
    if (isTowardMission && hasPointer() &&
        glm::distance(flat(stickObjMaxi.front()->position()), flat(place)) < arrival) {
        showMissions();
        showPointer(false);
    }
    const float yaw = player->angles().y + (player->hasTag("yacht") ? 180 : 0);  // boats face their stern
    const quat heading = platform::yawRotation(yaw);
    if (miniMapObj) miniMapObj->setPose({place.x, miniHeight, place.z}, heading);
    if (!mapCamera->isLive()) return;

    // Marks keep their size on the screen, however far the map is away. They lie flat, or one would reach into the
    // next.
    const float unit = mapCamera->size / unitsOnScreen;
    for (const auto* list : {&stickObjMaxi, &stickObjMaxi2})
        for (const auto& mark : *list) mark->setLocalScale({unit, 1, unit});
    breathe();
    for (size_t copy = 0; copy < navObj.size(); ++copy) {
        if (!navObj[copy]) continue;
        navObj[copy]->setPose({place.x + static_cast<float>(copy) * widthOfCopy(), playerHeight, place.z}, heading);
        navObj[copy]->setLocalScale(vec3(unit * breathFloat_));
    }
    resetLijnBegin();
}

/// The player's mark does, also while time stands still.
void mapObjectManager::breathe() {
    const float target = breathDirection_ ? largest : 1;
    breathFloat_ = platform::lerp(breathFloat_, target, 4 * engine().clock.realFrameTime());
    if (std::abs(breathFloat_ - target) < 0.02f) breathDirection_ = !breathDirection_;
}

void mapObjectManager::onMap(const Grid& map) {
    for (const QuestionMark& mark : map.questionMarks)
        addQuestionMark(mark.cell.i, mark.cell.j, mark.missionID, mark.notInCity);
}

}  // namespace game
