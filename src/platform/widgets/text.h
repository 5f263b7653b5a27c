#pragma once

#include <string>

#include "platform/widgets/graphic.h"

namespace platform {

/// Writes text (UTF-8) into its rectangle. What does not fit is broken into lines, then written smaller.
class Text : public Graphic {
public:
    enum class Across { left, centre, right };
    enum class Down { top, middle, bottom };

    std::string text;
    float size = 20;         ///< units; the largest height of the letters' box
    float smallestSize = 6;  ///< units; as far as it shrinks to fit. The same as `size`: never
    Across across = Across::centre;
    Down down = Down::middle;
    bool wraps = true;          ///< may break into lines; '\n' always does
    float lineSpacing = 1.15f;  ///< of the size

    float preferredWidth() const;  ///< units, of the longest line in full size
    float shownSize() const;       ///< units, after shrinking

    void paint(Painter&) override;
};

}  // namespace platform
