#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "platform/render/gl/gl.h"
#include "platform/render/texture.h"

namespace platform::gl {

/// Textures in graphics memory. All palettes are rows of one texture, so that things of any palette draw together.
class TextureStore {
public:
    TextureStore();

    /// The row of a palette; row 0 is white.
    int paletteRow(const std::shared_ptr<Texture>& palette);
    /// White for none.
    GLuint get(const std::shared_ptr<Texture>& texture);
    /// What a camera draws into to fill this texture.
    const Target& target(const std::shared_ptr<Texture>& texture);

    /// Sends changed palettes; before drawing.
    void uploadPalettes();
    void forgetUnused();

private:
    struct Stored {
        std::weak_ptr<Texture> owner;
        uint32_t version = 0;
        int row = -1;  // of a palette
        TextureName name;
        int unseen = 0;  // how often that was spared since it was drawn last
        Target target;
    };
    Stored& find(const std::shared_ptr<Texture>& texture, bool& isNew);

    std::unordered_map<const Texture*, Stored> textures_;
    std::vector<Colour> palettes_;
    std::vector<int> freeRows_;
    TextureName paletteTexture_, white_;
    bool palettesChanged_ = true;
};

}  // namespace platform::gl
