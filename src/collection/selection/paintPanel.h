#pragma once

#include <vector>

#include "core/layoutFields.h"
#include "core/ownedEntries.h"

namespace game {

class selectionHalf;

/// The workshop's paints. A tap on one shows the car in it; only the spray can makes it last, for a card.
class paintPanel : public Component, public LayoutFields {
public:
    paintPanel();

    static constexpr int columns = 13;  ///< of the paints, from right to left; the lowest row comes first

    std::vector<Ref<SceneObject>> colorButton;  ///< scene value: in the order of the paints

    void setColor(int paint);  ///< tries a paint on
    void resetColor();         ///< the car has its own paint again
    void purchaseColor();
    int color() const { return tried_; }
    void refresh();

    LayoutField sprayButton{this, "sprayButton"};
    LayoutField colorPicker{this, "colorPicker"};                  ///< all paints; keys enter it as a whole
    LayoutField colorPickerDisabled{this, "colorPickerDisabled"};  ///< lies over the paints of what isn't owned

    void onStart() override;
    void onFrame() override;

private:
    int saved() const;
    void mark(int paint);

    Ref<selectionHalf> half_;
    CollectionPick shown_{-1, 0};
    int tried_ = 0;

    LayoutField colorSelector{this, "colorSelector"};  // the frame around the paint that shows
};

}  // namespace game
