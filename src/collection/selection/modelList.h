#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "core/ownedEntries.h"

namespace platform {
class Camera;
struct Material;
struct Touch;
}  // namespace platform

namespace game {

/// What the selection screen tells about an entry.
struct EntryCard {
    std::string name{}, description{};
    struct Stat {
        float value = 0, extra = 0;  ///< parts of the best there is: now, and what upgrades can add
    };
    std::array<Stat, 3> stats{};
    bool hasStats = false;
};

/// One half of the selection screen: a column of models, the dice on top and the collection below it. A finger, the
/// wheel or keys run through it; what stands in the middle is selected. Only the models near the middle exist.
///
/// Places in the column are counted in slots: the dice has -1, the first common entry 0; an empty one lies between two
/// rarities. Slot s lies 2 s units below the list's object.
class modelList : public Component {
public:
    // --- scene values
    Ref<platform::Camera> camera;  ///< films the column; child of the list's object
    Ref<SceneObject> halo;         ///< the light behind what is selected; child of the camera
    bool isRight = false;          ///< which half of the screen it lies on
    float usualSize = 4.8f;        ///< units that a model of usual size is long
    float shownSize = 3.9f;        ///< units that it takes in the middle
    Template dice = nullptr, plate = nullptr, newMark = nullptr;
    std::array<vec4, keys::rarities> colours{};  ///< behind the entries of each rarity

    CollectionPick selected;
    bool isLocked = false;       ///< fingers don't move it
    bool isUpgrading = false;    ///< the selected entry is being worked on, the column rests
    bool isConfirmed = false;    ///< the player has chosen
    float viewportWidth = 0.5f;  ///< share of the screen that its half takes

    void moveUp() { step(-1); }
    void moveDown() { step(1); }
    void confirm();  ///< only the selected entry remains, on a plate

    bool isDice() const { return selected.number == keys::dice; }
    bool owns(const CollectionPick& pick) const;
    SceneObject* selectedModel() const;
    void redress();  ///< the selected model shows what is stored now

    virtual const EntryKeys& keysOfEntries() const = 0;
    virtual EntryCounts counts() const = 0;
    virtual EntryCard describe(const CollectionPick& pick) const = 0;
    virtual bool hasUpgrades(const CollectionPick& pick) const { return pick.number != keys::dice; }
    /// Stores what else an entry gets with a new level.
    virtual void storeGain(const CollectionPick&, int) {}

    void onStart() override;
    void onFrame() override;

protected:
    virtual SceneObject* make(const CollectionPick& pick) const = 0;
    virtual void dress(SceneObject& model, const CollectionPick& pick) const = 0;

private:
    struct Entry {
        CollectionPick pick;
        int slot = 0;
        bool isNew = false;
        Ref<SceneObject> place{};  // stands in the column, turns and grows; the model hangs in it
        Ref<SceneObject> mark{};
        float fit = 1;  // factor that brings large and small ones together
        float size = 0, growth = 0;
    };

    int slotOf(const CollectionPick& pick) const;
    const Entry* entryAt(int slot) const;  // none between two rarities
    void step(int way);

    void followHands();
    void drag(const platform::Touch& touch);
    bool isMine(vec2 place) const;
    void move(float time);
    void select();
    void feel();
    void film();
    void show(Entry& entry);
    void build(Entry& entry);
    std::shared_ptr<platform::Material> shadeOf(int rarity) const;
    void turn(Entry& entry);
    float chosenSize() const;

    std::vector<Entry> entries_;
    float focus_ = 0;     // the slot in the middle
    float speed_ = 0;     // slots/s
    int finger_ = -1;     // drags it; -1: none
    int target_ = -1;     // slot that keys and the wheel lead to
    bool isLed_ = false;  // by them
    float heading_ = 0;   // degrees; all that the player owns turns together
    float spinLeft_ = 0;  // degrees that the chosen one has still to turn
};

}  // namespace game
