#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "platform/math.h"
#include "platform/render/texture.h"

namespace platform {

class Log;

/// A picture that widgets show. One with a border fits widgets of any size: the border keeps its shape, and the lines
/// through its middle fill the rest.
struct Sprite {
    std::shared_ptr<Texture> texture;
    float border = 0;  ///< pixels at each edge that are not stretched
    float scale = 1;   ///< pixels of the texture to one unit of a canvas, for the border

    vec2 size() const { return vec2(texture->image().width, texture->image().height) / scale; }  ///< units
};
using SpritePtr = std::shared_ptr<const Sprite>;

SpritePtr spriteOf(std::shared_ptr<Texture> texture);
SpritePtr spriteOf(Image image, float border = 0, float scale = 1);

/// The sprites of a game by name. Each is drawn when it is first asked for.
class Sprites {
public:
    explicit Sprites(Log& log) : log_(log) {}

    void add(std::string name, std::function<SpritePtr()> draw);
    /// None where the name is unknown; logged once.
    SpritePtr find(std::string_view name);
    bool has(std::string_view name) const { return makers_.find(name) != makers_.end(); }

private:
    Log& log_;
    std::map<std::string, std::function<SpritePtr()>, std::less<>> makers_;
    std::map<std::string, SpritePtr, std::less<>> sprites_;
};

}  // namespace platform
