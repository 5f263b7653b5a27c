/*
 * Keeps copies of textures in graphics memory in step with their sources by comparing version
 * numbers. What is known of a texture sits in textures_, reached through find. Palettes get no GL
 * texture of their own: paletteRow copies them into rows of palettes_ and uploadPalettes sends
 * that array, so it must run after the rows were asked for and before drawing.
 */
#include "platform/render/gl/textureStore.h"

#include <algorithm>

namespace platform::gl {

namespace {
constexpr Colour white{255, 255, 255, 255};
}

TextureStore::TextureStore() : palettes_(Texture::paletteSlots, white) {
    paletteTexture_ = TextureName::make();
    white_ = TextureName::make();
    glBindTexture(GL_TEXTURE_2D, white_);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &white);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
}

TextureStore::Stored& TextureStore::find(const std::shared_ptr<Texture>& texture, bool& isNew) {
    Stored& stored = textures_[texture.get()];
    // The key is a bare address, which a new texture may take over from a dead one. The dead one's
    // owner no longer locks, so the record starts afresh and its row becomes free.
    isNew = stored.owner.lock() != texture;
    if (isNew) {
        if (stored.row >= 0) freeRows_.push_back(stored.row);
        stored = Stored();
        stored.owner = texture;
    }
    return stored;
}

int TextureStore::paletteRow(const std::shared_ptr<Texture>& palette) {
    if (!palette || !palette->isPalette()) return 0;
    bool isNew;
    Stored& stored = find(palette, isNew);
    if (isNew) {
        if (freeRows_.empty()) {
            // The row count before growing is the index of the new row: with only the white row
            // there, the first palette gets row 1.
            freeRows_.push_back(static_cast<int>(palettes_.size()) / Texture::paletteSlots);
            palettes_.resize(palettes_.size() + Texture::paletteSlots, white);
        }
        stored.row = freeRows_.back();
        freeRows_.pop_back();
    }
    if (isNew || stored.version != palette->version()) {
        stored.version = palette->version();
        std::copy_n(palette->image().pixels.begin(), Texture::paletteSlots,
                    palettes_.begin() + stored.row * Texture::paletteSlots);
        palettesChanged_ = true;
    }
    return stored.row;
}

void TextureStore::uploadPalettes() {
    // Bound even when nothing has changed, since drawing reads the palettes from this unit.
    glActiveTexture(GL_TEXTURE0 + paletteUnit);
    glBindTexture(GL_TEXTURE_2D, paletteTexture_);
    if (!palettesChanged_) return;
    palettesChanged_ = false;
    int rows = static_cast<int>(palettes_.size()) / Texture::paletteSlots;
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, Texture::paletteSlots, rows, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 palettes_.data());
    // Blending would mix neighbouring slots and the palettes of neighbouring rows.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
}

GLuint TextureStore::get(const std::shared_ptr<Texture>& texture) {
    if (!texture) return white_;
    if (texture->isForCamera()) return target(texture).colour();
    bool isNew;
    Stored& stored = find(texture, isNew);
    stored.unseen = 0;
    if (stored.name && stored.version == texture->version()) return stored.name;
    stored.version = texture->version();
    if (!stored.name) stored.name = TextureName::make();
    glActiveTexture(GL_TEXTURE0 + mainUnit);
    glBindTexture(GL_TEXTURE_2D, stored.name);
    const Image& image = texture->image();
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, image.width, image.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 image.pixels.data());
    // The settings for shrinking, smoothing and repeating are read only during an upload.
    bool levels = texture->shrinks;
    if (levels) glGenerateMipmap(GL_TEXTURE_2D);
    GLint plain = texture->smooth ? GL_LINEAR : GL_NEAREST;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, levels ? GL_LINEAR_MIPMAP_LINEAR : plain);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, plain);
    GLint wrap = texture->repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    return stored.name;
}

const Target& TextureStore::target(const std::shared_ptr<Texture>& texture) {
    bool isNew;
    Stored& stored = find(texture, isNew);
    if (isNew) stored.target = Target(texture->width(), texture->height(), true);
    return stored.target;
}

void TextureStore::forgetUnused() {
    // Only pictures with a name age here, and get sets their count back to 0. A dropped picture
    // whose owner lives keeps its record and is uploaded again by the next get.
    for (auto& [texture, stored] : textures_)
        if (stored.name && ++stored.unseen > timesSpared) stored.name = {};
    std::erase_if(textures_, [this](const auto& entry) {
        if (!entry.second.owner.expired()) return false;
        if (entry.second.row >= 0) freeRows_.push_back(entry.second.row);
        return true;
    });
}

}  // namespace platform::gl
