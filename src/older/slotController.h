#pragma once

#include <array>
#include <string>

#include "collection/prizes/prizeDraw.h"
#include "core/layoutFields.h"

namespace game {

class slotWheel;

/// The prize machine before it had two wheels: it only gives vehicles, and a scene has to carry it.
class slotController : public Component, public LayoutFields {
public:
    static constexpr int price = 100;  ///< coins

    // --- scene values
    PrizeDraw chances;                                  ///< of the rarities
    std::array<Template, 4> kadootjes{};                ///< the boxes, by rarity
    vec3 kadoSpawn{0}, kadoTarget{0}, secondTarget{0};  ///< the way of a box; at its end it shows what is in it
    Ref<slotWheel> spinningObj;
    Ref<SceneObject> button;  ///< the lever's knob

    std::string resultText;  ///< "new" or "try again"

    void unlockNewCharacter();  ///< a turn; nothing for whom it is too dear, or while one runs

    slotController();
    void onStart() override;

private:
    void makeSpin();
    Routine showPrize();
    void offerTurn();

    Prize won_;
    Ref<SceneObject> character_;  // the prize that shows
    bool isBusy_ = false;

    LayoutField characterNameGui{this, "characterNameGui"};
    LayoutField transparantLayer{this, "transparantLayer"};  // behind the prize
    LayoutField winBtn{this, "winBtn"};
    LayoutField winGreyBtn{this, "winGreyBtn"};  // in its place for whom a turn is too dear
    LayoutField playBtn{this, "playBtn"};
};

}  // namespace game
