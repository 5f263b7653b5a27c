#pragma once

#include <string>
#include <vector>

#include "core/game.h"
#include "core/translated.h"

namespace game {

/// The fixed texts on the screens below its object, in the player's language. They are found by their English wording.
class screenLabels : public Component, public Translated {
public:
    void collect();  ///< takes note of them, before rules write others
    void translateStrings() override;

    void onEnable() override;  ///< catches up with a language that was chosen while the screen was hidden
    void onStart() override { translateStrings(); }

private:
    struct Label {
        Ref<Component> owner;
        std::string* text;  ///< a field of its owner
        std::string english;
    };
    void note(Component& owner, std::string& text);
    std::vector<Label> labels_;
    std::string language_;  ///< its code; none before the first translation
};

}  // namespace game
