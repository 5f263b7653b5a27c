/*
 * Makes sprites from textures or images, and keeps a register in which a sprite is drawn by its
 * maker at the first request and shared afterwards.
 */
#include "platform/widgets/sprite.h"

#include "platform/log.h"

namespace platform {

SpritePtr spriteOf(std::shared_ptr<Texture> texture) {
    return std::make_shared<Sprite>(Sprite{std::move(texture)});
}

SpritePtr spriteOf(Image image, float border, float scale) {
    auto texture = std::make_shared<Texture>(std::move(image));
    texture->repeat = false;
    return std::make_shared<Sprite>(Sprite{std::move(texture), border, scale});
}

void Sprites::add(std::string name, std::function<SpritePtr()> draw) {
    // Drops the sprite already drawn under this name, so the next find uses the new maker; whoever
    // holds the old one keeps it. It must come before the name is moved from.
    sprites_.erase(name);
    makers_[std::move(name)] = std::move(draw);
}

SpritePtr Sprites::find(std::string_view name) {
    if (auto known = sprites_.find(name); known != sprites_.end()) return known->second;
    auto maker = makers_.find(name);
    if (maker == makers_.end()) {
        log_.once(Log::Level::error, "there is no sprite " + std::string(name));
        return nullptr;
    }
    // Whatever the maker returns is kept, even null, so it is not asked again until add replaces
    // it.
    return sprites_[maker->first] = maker->second();
}

}  // namespace platform
