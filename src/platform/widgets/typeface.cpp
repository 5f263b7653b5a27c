/*
 * Finds a font for each letter, measures it and draws it with FreeType into shared textures. A
 * letter goes through the table of look-alikes once, on entry to advance() or glyph(); faceOf()
 * expects the result and takes the first font that has it. Both methods keep their results under
 * packed keys, and add() and showAs() empty these stores because either can change which shape a
 * letter gets. Measures are in parts of the size, while FreeType keeps one current size per font,
 * so setSize() must come before each load.
 */
#include "platform/widgets/typeface.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>

#include "platform/log.h"

namespace platform {

namespace {
// One lookup has to be enough: after showAs('a', 'b'), 'a' leads to 'b', while 0xF0061 leads back
// to 'a' and stops there.
constexpr char32_t itself = 0xF0000;  // added to a letter that must not look like another one; no language uses these
}

struct Typeface::Library {
    FT_Library library = nullptr;
    FT_Stroker stroker = nullptr;
    Library() {
        FT_Init_FreeType(&library);
        FT_Stroker_New(library, &stroker);
    }
    // The stroker belongs to the library and has to go first. Fonts do too: `faces_` is declared
    // after `library_`, so they are destroyed before it.
    ~Library() {
        FT_Stroker_Done(stroker);
        FT_Done_FreeType(library);
    }
};

struct Typeface::Face {
    FT_Face face = nullptr;
    float weight = 0, scale = 1;
    ~Face() { FT_Done_Face(face); }

    // FreeType counts in 64ths of a point, and at 72 dpi a point is a pixel: 16 pixels at scale 1
    // become 1024.
    void setSize(float pixels) {
        FT_Set_Char_Size(face, 0, static_cast<FT_F26Dot6>(std::lround(pixels * scale * 64)), 72, 72);
    }
};

/// A texture that fills up with letters, row by row.
struct Typeface::Page {
    static constexpr int side = 1024;
    std::shared_ptr<Texture> texture;
    int x = 1, y = 1, rowHeight = 0;

    Page() : texture(std::make_shared<Texture>(side, side, Colour{255, 255, 255, 0})) { texture->repeat = false; }

    /// The top left corner of free room, or false when the page is full.
    bool take(int width, int height, int& left, int& top) {
        // One pixel stays free around each letter, so that neighbours don't bleed in when the
        // texture is filtered. At x = 1000 a letter 30 wide would end at 1031, past 1024, so it
        // opens a new row below the highest letter of this one.
        if (x + width + 1 > side) x = 1, y += rowHeight + 1, rowHeight = 0;
        if (y + height + 1 > side) return false;
        left = x, top = y;
        x += width + 1;
        rowHeight = std::max(rowHeight, height);
        return true;
    }
};

Typeface::Typeface(Log& log) : log_(log), library_(std::make_unique<Library>()) {}
// Defined here because the unique_ptrs need the complete Library, Face and Page to delete them.
Typeface::~Typeface() = default;

bool Typeface::add(const std::filesystem::path& file, float weight, float scale) {
    auto face = std::make_unique<Face>();
    if (FT_New_Face(library_->library, file.c_str(), 0, &face->face)) {
        log_.error("cannot read the font " + file.string());
        return false;
    }
    face->weight = weight;
    face->scale = scale;
    faces_.push_back(std::move(face));
    // A letter that no earlier font had may now find one. References that glyph() gave out end
    // here.
    advances_.clear();
    glyphs_.clear();
    return true;
}

void Typeface::showAs(char32_t letter, char32_t other) {
    others_[letter] = other;
    others_[itself + letter] = letter;
    advances_.clear();
    glyphs_.clear();
}

std::string Typeface::asTyped(std::string_view text) const {
    std::u32string letters = lettersOf(text);
    // Marks just the letters that showAs() has changed; the others stay as they are.
    for (char32_t& letter : letters)
        if (others_.contains(itself + letter)) letter += itself;
    return textOf(letters);
}

char32_t Typeface::shown(char32_t letter) const {
    const auto found = others_.find(letter);
    return found == others_.end() ? letter : found->second;
}

bool Typeface::has(char32_t letter) const {
    return std::any_of(faces_.begin(), faces_.end(),
                       [&](const auto& face) { return FT_Get_Char_Index(face->face, shown(letter)) != 0; });
}

Typeface::Face* Typeface::faceOf(char32_t letter) {
    for (auto& face : faces_)
        if (FT_Get_Char_Index(face->face, letter)) return face.get();
    // Without any match the first font draws its sign for a missing letter. Null only when there
    // are no fonts.
    return faces_.empty() ? nullptr : faces_.front().get();
}

float Typeface::advance(char32_t letter, char32_t next) {
    letter = shown(letter), next = shown(next);
    constexpr float measure = 256;  // pixels; fine enough that no line is longer on one screen than on another
    auto isDigit = [](char32_t letter) { return letter >= U'0' && letter <= U'9'; };
    if (isDigit(letter)) letter = U'0', next = 0;  // a counter must not tremble
    // The 0.6 is stored at once and stays as the answer when there is no font or the letter fails
    // to load.
    auto [known, isNew] = advances_.try_emplace(uint64_t{letter} << 32 | next, 0.6f);
    Face* face = isNew ? faceOf(letter) : nullptr;
    if (!face) return known->second;
    face->setSize(measure);
    if (FT_Load_Char(face->face, letter, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return known->second;
    // The unhinted advance comes in 65536ths of a pixel, kerning below in 64ths. Kerning needs
    // both letters from one font, since glyph numbers mean nothing in another.
    float width = static_cast<float>(face->face->glyph->linearHoriAdvance) / 65536.0f;
    if (next && FT_HAS_KERNING(face->face) && faceOf(next) == face) {
        FT_Vector kerning{};
        FT_Get_Kerning(face->face, FT_Get_Char_Index(face->face, letter), FT_Get_Char_Index(face->face, next),
                       FT_KERNING_UNFITTED, &kerning);
        width += static_cast<float>(kerning.x) / 64.0f;
    }
    // Strokes grow by half the weight on each side, so the cell grows by all of it: 128 pixels of
    // 256 with weight 0.02 give 0.52.
    return known->second = width / measure + face->weight;
}

const Typeface::Glyph& Typeface::glyph(char32_t letter, int size, float rim) {
    letter = shown(letter);
    size = std::clamp(size, 4, 200);
    // The key holds the letter in the upper 32 bits, then 16 for the size and 16 for the rim in
    // thousandths: 0.05 becomes 50. Rims that round alike share a glyph.
    auto [entry, isNew] = glyphs_.try_emplace(uint64_t{letter} << 32 | static_cast<uint64_t>(size) << 16 |
                                              static_cast<uint64_t>(std::lround(rim * 1000)));
    Glyph& glyph = entry->second;
    Face* face = faceOf(letter);
    // A letter that could not be drawn stays stored without a texture and isn't tried again.
    if (!isNew || !face) return glyph;

    const float cell = advance(letter);  // before the size is set: it measures with another
    face->setSize(static_cast<float>(size));
    FT_Glyph shape = nullptr;
    if (FT_Load_Char(face->face, letter, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) ||
        FT_Get_Glyph(face->face->glyph, &shape))
        return glyph;
    const float own = static_cast<float>(face->face->glyph->linearHoriAdvance) / 65536.0f / static_cast<float>(size);
    // A '1' 0.4 wide in a '0' cell of 0.5, weight left out, moves right by 0.05. For other letters
    // this is about 0.
    const float aside = (cell - face->weight - own) / 2;  // of a digit: all stand in the middle of equal cells
    float widen = (face->weight / 2 + rim) * static_cast<float>(size);  // pixels on each side
    if (widen > 0) {
        FT_Stroker_Set(library_->stroker, static_cast<FT_Fixed>(widen * 64), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        // Replaces the shape by its outer border and frees the old one.
        FT_Glyph_StrokeBorder(&shape, library_->stroker, false, true);
    }
    // On success `shape` becomes the bitmap and the outline is freed; on failure it stays the
    // outline. Either way one FT_Done_Glyph() is due.
    if (!FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, true)) {
        auto bitmap = reinterpret_cast<FT_BitmapGlyph>(shape);
        int width = static_cast<int>(bitmap->bitmap.width), height = static_cast<int>(bitmap->bitmap.rows);
        int left = 0, top = 0;
        if (width > 0 && height > 0) {
            if (!page_) page_ = std::make_unique<Page>();
            if (!page_->take(width, height, left, top)) {
                page_ = std::make_unique<Page>();  // the glyphs keep the full one
                page_->take(width, height, left, top);
            }
            Image& image = page_->texture->edit();
            // One byte of coverage per pixel goes into alpha; `pitch` is the step from row to row.
            for (int y = 0; y < height; ++y)
                for (int x = 0; x < width; ++x)
                    image.at(left + x, top + y).alpha = bitmap->bitmap.buffer[y * bitmap->bitmap.pitch + x];
            float side = Page::side, pixels = static_cast<float>(size);
            glyph.texture = page_->texture;
            glyph.part = {vec2(left, top) / side, vec2(left + width, top + height) / side};
            // `top` counts up from the baseline: at size 50, top 36 and height 40 span -0.08 to
            // 0.72.
            glyph.place = {vec2(bitmap->left, bitmap->top - height) / pixels,
                           vec2(bitmap->left + width, bitmap->top) / pixels};
            // Makes up for the half weight that grew to the left. The rim is left out, so a rimmed
            // letter lies evenly around the plain one at the same pen.
            glyph.place.min.x += face->weight / 2 + aside;
            glyph.place.max.x += face->weight / 2 + aside;
        }
    }
    FT_Done_Glyph(shape);
    return glyph;
}

std::u32string lettersOf(std::string_view text) {
    std::u32string letters;
    letters.reserve(text.size());
    for (size_t i = 0; i < text.size();) {
        auto first = static_cast<unsigned char>(text[i++]);
        // The leading bits tell how many bytes follow; -1 marks a byte that can't start a letter.
        // C3 A9 gives 3, then 3 << 6 | 0x29 = 0xE9.
        int more = first < 0x80 ? 0 : first >> 5 == 6 ? 1 : first >> 4 == 14 ? 2 : first >> 3 == 30 ? 3 : -1;
        char32_t letter = more <= 0 ? first : first & (0x3F >> more);
        for (int k = 0; k < more; ++k) {
            if (i >= text.size() || (text[i] & 0xC0) != 0x80) {
                // The byte that broke the sequence isn't consumed and starts the next letter: C3
                // 41 reads as "?A".
                more = -1;
                break;
            }
            letter = letter << 6 | (text[i++] & 0x3F);
        }
        letters += more < 0 ? U'?' : letter;
    }
    return letters;
}

std::string textOf(std::u32string_view letters) {
    std::string text;
    for (char32_t letter : letters) {
        if (letter < 0x80) {
            text += static_cast<char>(letter);
            continue;
        }
        int more = letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
        // The shift leaves the length bits: for 0xE9, 0xC0 | 3 = C3, then A9 follows.
        text += static_cast<char>((0xFF00 >> (more + 1) & 0xFF) | letter >> (6 * more));
        while (more-- > 0) text += static_cast<char>(0x80 | (letter >> (6 * more) & 0x3F));
    }
    return text;
}

}  // namespace platform
