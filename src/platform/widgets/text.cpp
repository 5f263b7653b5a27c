/*
 * Lays text out and paints it glyph by glyph. The layout is made on demand by set(), which tries
 * smaller sizes until the lines from linesOf fit, and is kept until the text, the room or a
 * setting it depends on changes. Measuring and painting both read that layout. Widths in it are in
 * parts of the letter size and become units only when multiplied by the shown size.
 */
#include "platform/widgets/text.h"

#include <algorithm>

#include "platform/engine.h"
#include "platform/widgets/painter.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/typeface.h"

namespace platform {

namespace {

/// Scripts that are written without spaces may break after any letter.
bool breaksAnywhere(char32_t letter) {
    return letter >= 0x2E80 && letter < 0xAC00;
}

}  // namespace

/// Lines no wider than `width`, in parts of the size; a word that is too long by itself stays whole.
std::vector<Text::Line> Text::linesOf(std::u32string_view letters, float width) const {
    Typeface& typeface = engine().interface.typeface();
    std::vector<Line> lines;
    Line line;
    // 0 means that there is none yet, since a break counts only when it lies behind the start of
    // the line.
    size_t lastBreak = 0;  // where the present line could end
    float widthAtBreak = 0;
    for (size_t i = 0; i < letters.size(); ++i) {
        if (letters[i] == '\n') {
            line.to = i;
            lines.push_back(line);
            line = {i + 1, i + 1, 0};
            lastBreak = 0;
            continue;
        }
        // The width is taken before the space is added, so a space at the end of a line does not
        // count in its alignment.
        if (letters[i] == ' ') lastBreak = i, widthAtBreak = line.width;
        float advance = typeface.advance(letters[i], i + 1 < letters.size() ? letters[i + 1] : 0);
        // A space never starts a new line itself. With letters 1 wide and a width of 4, "aa bb"
        // overflows at the last b: the line ends at the space with width 2, and the next starts at
        // the first b.
        if (letters[i] != ' ' && line.width + advance > width && lastBreak > line.from) {
            lines.push_back({line.from, lastBreak, widthAtBreak});
            line.from = lastBreak + (letters[lastBreak] == ' ');
            line.width = 0;
            // The letters behind the break move to the new line, so their width is added up again
            // before the present letter joins them.
            for (size_t k = line.from; k < i; ++k) line.width += typeface.advance(letters[k], letters[k + 1]);
            lastBreak = 0;
        }
        line.width += advance;
        // Here the break lies behind the letter, so the width includes it, unlike at a space.
        if (breaksAnywhere(letters[i])) lastBreak = i + 1, widthAtBreak = line.width;
    }
    line.to = letters.size();
    // One letter alone in the last line would look lost.
    if (!lines.empty() && line.to - line.from == 1 && breaksAnywhere(letters[line.from]) &&
        lines.back().to == line.from && line.from - lines.back().from > 2) {
        // A letter is taken from the line above, so lines of 10 and 1 become 9 and 2. The
        // conditions leave that line at least two letters, and rule out lines parted by a space or
        // a line feed.
        --lines.back().to;
        --line.from;
        const float moved = typeface.advance(letters[line.from], letters[line.from + 1]);
        lines.back().width -= moved;
        line.width += moved;
    }
    // Added even when empty, so there is at least one line, and callers can subtract 1 from the
    // count.
    lines.push_back(line);
    return lines;
}

const Text::Set& Text::set() const {
    vec2 room = rect().size();
    // Everything that affects the breaks or the size must be compared here, or a change to it
    // would go on showing the old layout. Alignment is missing because it is applied at painting.
    if (set_.text == text && set_.room == room && set_.size == size && set_.smallest == smallestSize &&
        set_.spacing == lineSpacing && set_.wraps == wraps)
        return set_;
    set_ = {text, lettersOf(text), room, size, smallestSize, size, lineSpacing, wraps, {}};
    constexpr float everyStep = 0.96f;
    for (;; set_.shown = std::max(set_.shown * everyStep, smallestSize)) {
        // Smaller letters leave room for more of them in a line, so the breaks are found anew at
        // each size: 200 units hold 10 sizes at 20, but 12.5 at 16.
        set_.lines = linesOf(set_.letters, wraps ? room.x / set_.shown : 1e9f);
        float widest = 0;
        for (const Line& line : set_.lines) widest = std::max(widest, line.width);
        float height = (static_cast<float>(set_.lines.size() - 1) * lineSpacing + 1) * set_.shown;
        // The height is never held below `size`, so a single line does not shrink just because its
        // rectangle is low.
        bool fits = widest * set_.shown <= room.x + 0.01f && height <= std::max(room.y, size) + 0.01f;
        // At the smallest size the layout is accepted even if it sticks out.
        if (fits || set_.shown <= smallestSize) return set_;
    }
}

float Text::shownSize() const {
    return set().shown;
}

float Text::shownWidth() const {
    float widest = 0;
    for (const Line& line : set().lines) widest = std::max(widest, line.width);
    return widest * set().shown;
}

float Text::top() const {
    const Set& set = this->set();
    const Rect room = rect().local();
    const float height =
        static_cast<float>(set.lines.size() - 1) * lineSpacing * set.shown + Typeface::capitals * set.shown;
    // The height above runs from the top of the first capitals to the last baseline, so the space
    // for accents and descenders has to be added separately at top and bottom.
    const float edge = set.shown * (1 - Typeface::capitals) / 2;  // room for accents above and for what hangs below
    return down == Down::top      ? room.max.y - edge
           : down == Down::middle ? room.centre().y + height / 2
                                  : room.min.y + 1.5f * edge + height;
}

Rect Text::written() const {
    const Set& set = this->set();
    const Rect room = rect().local();
    // Negative when the text is too wide even at its smallest; centred text then sticks out
    // equally on both sides.
    const float width = shownWidth(), spare = room.size().x - width;
    const float left = room.min.x + (across == Across::left ? 0 : across == Across::centre ? spare / 2 : spare);
    const float lines = static_cast<float>(set.lines.size() - 1) * lineSpacing + Typeface::capitals;
    return {{left, top() - lines * set.shown}, {left + width, top()}};
}

void Text::paint(Painter& painter) {
    if (text.empty()) return;
    const Set& set = this->set();
    Typeface& typeface = engine().interface.typeface();
    Rect room = rect().local();
    float size = set.shown, lineHeight = lineSpacing * size;
    int pixels = painter.letterPixels(size);
    // The rim lies below all letters, or it would cut into their neighbours.
    for (bool rim : {true, false}) {
        if (rim && outline <= 0) continue;
        // The rim takes over the text's opacity, so both fade together.
        vec4 ink = rim ? outlineColour * vec4(1, 1, 1, colour.a) : colour * stateTint;
        // The pen stands on the baseline, which lies the height of a capital below top().
        vec2 pen(0, top() - Typeface::capitals * size);
        for (const Line& line : set.lines) {
            float spare = room.size().x - line.width * size;
            pen.x = room.min.x + (across == Across::left ? 0 : across == Across::centre ? spare / 2 : spare);
            for (size_t i = line.from; i < line.to; ++i) {
                const Typeface::Glyph& glyph = typeface.glyph(set.letters[i], pixels, rim ? outline / size : 0);
                if (glyph.texture)
                    painter.rectangle({pen + glyph.place.min * size, pen + glyph.place.max * size}, ink, glyph.texture,
                                      glyph.part);
                // The pen moves on even for a glyph without a texture.
                pen.x += typeface.advance(set.letters[i], i + 1 < line.to ? set.letters[i + 1] : 0) * size;
            }
            pen.y -= lineHeight;
        }
    }
}

}  // namespace platform
