#pragma once

#include <string>
#include <vector>

#include "core/game.h"

namespace platform {
class Text;
}

namespace game {

/// The fixed texts on the screens below its object, in the player's language. They are found by their English wording.
class screenLabels : public Component {
public:
    void translateStrings();

    void onStart() override { translateStrings(); }

private:
    struct Label {
        Ref<platform::Text> text;
        std::string english;
    };
    std::vector<Label> labels;
};

}  // namespace game
