#pragma once

#include <string>
#include <vector>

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

    float shownSize() const;   ///< units, after shrinking
    float shownWidth() const;  ///< units, of the longest line
    Rect written() const;      ///< where its letters lie, seen from the pivot

    void paint(Painter& painter) override;

private:
    struct Line {
        size_t from = 0, to = 0;  // letters
        float width = 0;          // in parts of the size
    };
    /// How the text was laid out last, and for what.
    struct Set {
        std::string text;
        std::u32string letters;
        vec2 room{-1};
        float size = 0, smallest = 0, shown = 0, spacing = 0;
        bool wraps = false;
        std::vector<Line> lines;
    };
    const Set& set() const;
    float top() const;  // of the first line's capitals
    std::vector<Line> linesOf(std::u32string_view letters, float width) const;

    mutable Set set_;
};

}  // namespace platform
