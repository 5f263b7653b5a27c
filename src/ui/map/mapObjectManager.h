#pragma once

#include <array>
#include <memory>
#include <vector>

#include "world/gridListener.h"

namespace platform {
class Camera;
class MeshRenderer;
class Texture;
}  // namespace platform

namespace game {

class gameManager;

/// What lies on the map of the pause: the missions, the player, and the pointer that he sets, joined to him by a line.
/// The map shows a second copy of the world beside the first, so everything is there twice.
class mapObjectManager : public GridListener {
public:
    using Picture = std::shared_ptr<platform::Texture>;

    // --- scene values
    Template questionmarkPrefab = nullptr;               ///< a mission; its first child shows the icon
    Template navPointerPrefab = nullptr;                 ///< the pointer; its first child shows the picture
    Ref<SceneObject> realPointer;                        ///< stands in the streets where the pointer is
    Ref<platform::Camera> mapCamera;                     ///< looks down on the map
    Ref<SceneObject> miniMapObj;                         ///< the player on the small map of a run
    std::array<Ref<SceneObject>, 2> navObj;              ///< and on either copy of the large one
    std::array<Ref<platform::MeshRenderer>, 2> lijnObj;  ///< from the pointer to him
    vec4 redColor{1, 0.3f, 0.25f, 1};                    ///< of the line to a free pointer
    vec4 purpleColor{0.7f, 0.45f, 1, 1};                 ///< of the line to a mission
    Picture redPointer, purplePointer;                   ///< the pointer itself
    Picture armyBaseSprite, airportSprite, firefighterSprite, zombieSprite, raceSprite, clownSprite, bankSprite;

    // --- read by others
    std::vector<Ref<SceneObject>> stickObjMaxi;   ///< the pointer, then the missions
    std::vector<Ref<SceneObject>> stickObjMaxi2;  ///< the same on the second copy
    bool isTowardMission = false;                 ///< the pointer sits on a mission

    /// Marks a mission at a cell. In the city 1 zombies, 2 army base, 3 airport, 4 clown, 5 bank; outside 1 race, 2
    /// fires.
    void addQuestionMark(int i, int j, int missionID, bool notInCity);
    /// A tap on the map sets the pointer, moves it, or takes it away. Pixels from the lower left.
    void setPointer(const vec2& touchPosition);
    bool hasPointer() const;

    void onStart() override;
    void onFrame() override;
    void onMap(const Grid& map) override;

private:
    struct Mission;

    void changeTextureIfNeeded(SceneObject& mark, int missionID, bool notInCity) const;
    void makePointers();
    void placeOnBoth(size_t index, const vec2& place);
    void showPointer(bool on);
    void showMissions();
    void colourPointer(const vec4& line, const Picture& picture);
    int nearestMission(const vec2& place) const;
    void breathe();
    void resetLijnBegin();  // leads the lines to where the player's marks are
    float widthOfCopy() const;

    Ref<game::gameManager> gameManager_;
    float breathFloat_ = 1;        // how large the player's mark is now
    bool breathDirection_ = true;  // it grows
};

}  // namespace game
