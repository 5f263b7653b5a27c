#pragma once

#include <array>

#include "core/layoutFields.h"
#include "core/ownedEntries.h"

namespace platform {
class Camera;
}

namespace game {

class selectionHalf;

/// The workshop's wardrobe: four skins for the robber and four for the police, each opened by a level. All eight are
/// filmed together, once for each character.
class skinPanel : public Component, public LayoutFields {
public:
    skinPanel();

    static constexpr int skins = 4;
    static constexpr float distance = 1.5f;  ///< units between two figures that are filmed

    Ref<platform::Camera> charRenderer;  ///< scene value: films the figures, which stand around its object

    void pickBSkin(int skin);   ///< as a robber; the figure in the column puts it on
    void pickLESkin(int skin);  ///< as police
    void step(int way);         ///< keys are on one of the rows: the skin beside the chosen one
    void refresh();

    LayoutField BSkins{this, "BSkins"};  ///< four buttons, each with a lock; keys select the whole row
    LayoutField LESkins{this, "LESkins"};

    void onStart() override;
    void onFrame() override;

private:
    enum Side { robber, police, sides };

    std::string keyOf(Side side) const;
    void pick(Side side, int skin);
    bool isOpen(int skin) const;
    Routine film();

    Ref<selectionHalf> half_;
    Ref<SceneObject> figures_;  // while they are filmed
    CollectionPick shown_{-1, 0};
    int level_ = -1;

    LayoutField BSelector{this, "BSelector"};  // the frames around what was chosen
    LayoutField LESelector{this, "LESelector"};
};

}  // namespace game
