#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/render/texture.h"
#include "platform/widgets/rect.h"

namespace platform {

class Log;

/// The letters of the interface. One font gives the look, others step in for scripts that it lacks.
class Typeface {
public:
    explicit Typeface(Log& log);
    ~Typeface();

    /// Adds a font; the first that has a letter draws it. `weight` thickens its strokes, in parts of the size.
    /// `scale` fits its size to the others. False, and logged, when the file cannot be read.
    bool add(const std::filesystem::path& file, float weight = 0, float scale = 1);

    bool has(char32_t letter) const;

    /// From now on a letter looks like another one.
    void showAs(char32_t letter, char32_t other);
    /// A text of the player's own, such as a name, in which every letter looks like itself. UTF-8.
    std::string asTyped(std::string_view text) const;

    /// How far a letter moves the pen, in parts of the size; `next` draws nearer or further.
    float advance(char32_t letter, char32_t next = 0);

    /// A letter as pixels on a texture.
    struct Glyph {
        std::shared_ptr<Texture> texture;  ///< white; none for a blank
        Rect part;                         ///< of the texture, 0..1 from the top left
        Rect place;                        ///< seen from the pen, in parts of the size, y up
    };
    /// `size` in pixels; `rim` widens the letter all around, in parts of the size.
    const Glyph& glyph(char32_t letter, int size, float rim = 0);

    /// Height of capitals in parts of the size.
    static constexpr float capitals = 0.72f;

private:
    struct Library;
    struct Face;
    struct Page;

    Face* faceOf(char32_t letter);
    char32_t shown(char32_t letter) const;

    Log& log_;
    std::unique_ptr<Library> library_;
    std::vector<std::unique_ptr<Face>> faces_;
    std::unordered_map<uint64_t, float> advances_;   // by two letters
    std::unordered_map<uint64_t, Glyph> glyphs_;     // by letter, size and rim
    std::unordered_map<char32_t, char32_t> others_;  // letters that look like another one
    std::unique_ptr<Page> page_;
};

/// The letters of a text in UTF-8. Bytes that are none read as '?'.
std::u32string lettersOf(std::string_view text);
std::string textOf(std::u32string_view letters);

}  // namespace platform
