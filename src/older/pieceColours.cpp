/*
 * Repaints the parts of a map piece by their tags, then shifts or resizes some of them. The river,
 * road and rail managers share `paintParts`, which turns a tag into a surface, the surface into a
 * texture, and hands the painted part to a callback for its height or size; the land manager walks
 * the direct children itself. The callbacks carry state from part to part, so the order of the
 * children matters.
 */
#include "older/pieceColours.h"

#include "platform/render/meshRenderer.h"

namespace game {

namespace {

using Texture = std::shared_ptr<platform::Texture>;

/// Which texture the parts of a tag get.
using TaggedSurfaces = std::map<std::string_view, std::string_view>;

// `landColor2` shares the texture of `landColor`. A part whose tag is not in the table keeps its
// texture, height and size.
const TaggedSurfaces riverParts = {{"landColor", "landColor"},         {"landColor2", "landColor"},
                                   {"riverColor", "riverColor"},       {"riverSideColor", "riverSideColor"},
                                   {"bridgeWood", "bridgeWood"},       {"trainRails", "trainRails"},
                                   {"trainWood", "trainWood"},         {"railsBottom", "railsBottom"},
                                   {"bridgePilaar1", "bridgePilaar1"}, {"bridgePilaar2", "bridgePilaar2"}};
const TaggedSurfaces roadParts = {{"landColor", "landColor"},
                                  {"landColor2", "landColor"},
                                  {"riverColor", "riverColor"},
                                  {"riverSideColor", "riverSideColor"},
                                  {"bridgeWood", "bridgeWood"},
                                  {"trainRails", "trainRails"},
                                  {"railsBottom", "railsBottom"},
                                  {"bridgePilaar1", "bridgePilaar1"},
                                  {"bridgePilaar2", "bridgePilaar2"},
                                  {"Road1", "Road1"},
                                  {"Road1P2", "Road1"},
                                  {"Road1P3", "Road1"},
                                  {"Road2", "Road2"},
                                  {"Road3", "Road3"},
                                  {"Road3P2", "Road3"},
                                  {"Road3P3", "Road3"},
                                  {"Road4", "Road4"},
                                  {"Road4P2", "Road4"},
                                  {"Road4P3", "Road4"}};
const TaggedSurfaces railParts = {{"landColor", "landColor"},
                                  {"landColor2", "landColor"},
                                  {"trainRails", "trainRails"},
                                  {"trainWood", "trainWood"},
                                  {"railsBottom", "railsBottom"}};

void paint(SceneObject& part, const Texture& texture) {
    if (auto* renderer = part.get<platform::MeshRenderer>()) renderer->material().texture = texture;
}

/// Paints the parts two levels below the piece, and shows each painted one to `settle`.
template <class Settle>
void paintParts(SceneObject& piece, const TaggedSurfaces& surfaces, const SurfaceTextures& textures, Settle settle) {
    for (SceneObject* group : piece.children())
        for (SceneObject* part : group->children()) {
            auto surface = surfaces.find(part->tag());
            if (surface == surfaces.end()) continue;
            auto texture = textures.find(surface->second);
            // A surface without a texture paints null, so the part doesn't keep the one from an
            // earlier theme.
            paint(*part, texture == textures.end() ? nullptr : texture->second);
            settle(*part);
        }
}

/// Lowers ground that is low by its place, and raises it where a piece comes back from such a place. True when it was
/// settled, so that what follows in the same piece is left alone.
bool settleHeight(SceneObject& part, float middle, bool isLow) {
    constexpr float step = 0.1855f;
    vec3 place = part.position();
    if (place.y == middle || (!isLow && place.y > middle)) return false;
    // Only ground on the wrong side moves, so repeated calls don't add up: with a middle of 0.2, a
    // part at 0.3 sinks to 0.1145, stays there while low is asked for, and then returns to 0.3.
    // This needs ground that starts less than 0.1855 above the middle.
    if (isLow == (place.y > middle)) part.setPosition(place + vec3(0, isLow ? -step : step, 0));
    return true;
}

/// Size and place along x and z; the height stays.
void lay(SceneObject& part, vec2 size, vec2 place) {
    part.setLocal({place.x, part.localPosition().y, place.y}, part.localRotation(),
                  {size.x, part.localScale().y, size.y});
}

/// Patches of other asphalt on a road, as large as they happen to be.
class Patches {
public:
    explicit Patches(platform::Random& random) : random_(random) {}

    void settle(SceneObject& part) {
        const std::string_view tag = part.tag();
        const vec2 size(part.localScale().x, part.localScale().z);
        const float x = part.localPosition().x;
        if (tag == "Road1P2") {
            const float depth = draw();
            // Kept for `Road1P3`, which has to come later among the parts.
            width_ = random_.range(0.5f, 1.5f);
            lay(part, {width_, depth}, {x, near(depth)});
        } else if (tag == "Road1P3") {
            const float depth = draw();
            // The two widths add up to 2: a first patch of 0.5 leaves 1.5 here, at x 1.40625; one
            // of 1.5 leaves 0.5, at -1.40625.
            lay(part, {2 - width_, depth}, {2.8125f * (1 - width_), near(depth)});
        } else if (tag == "Road3P2" || tag == "Road4P2") {
            // `Road3P2` draws the depth and `Road4P2` repeats it, so the part that draws must come
            // first; the same goes for the P3 pair below.
            if (tag == "Road3P2") farDepth_ = draw();
            lay(part, {size.x, farDepth_}, {x, -0.5f - 8 * farDepth_});
        } else if (tag == "Road3P3" || tag == "Road4P3") {
            if (tag == "Road3P3") nearDepth_ = draw();
            lay(part, {size.x, nearDepth_}, {x, near(nearDepth_)});
        }
    }

private:
    float draw() { return random_.range(0.25f, 1.0f); }
    // Runs from -1.375 at a depth of 0.25 to -4 at a depth of 1.
    static float near(float depth) { return -0.5f - 3.5f * depth; }

    platform::Random& random_;
    float width_ = 0, farDepth_ = 0, nearDepth_ = 0;  // of the patch that the next ones fit to
};

}  // namespace

void landColorManager::changeColor(const Texture& color) {
    int width = 0;  // of the left strip; the right one fills the rest of the piece's 8 units
    for (SceneObject* part : object().children()) {
        const std::string_view tag = part->tag();
        if (tag != "landColor" && tag != "landColor3" && tag != "landColor4" && tag != "sideWalk") continue;
        paint(*part, color);
        const vec3 place = part->localPosition();
        // Set outright, not shifted, so a piece can change between beach and other land any number
        // of times.
        if (tag == "landColor") part->setLocalPosition({place.x, beach ? -1.034f : -0.85f, place.z});
        if (tag != "landColor3" && tag != "landColor4") continue;

        const int depth = engine().random.range(2, 6);
        // `landColor4` reads this width, so `landColor3` must come first; with 0 the right strip
        // would take all 8 units.
        if (tag == "landColor3") width = engine().random.range(3, 6);
        const auto w = static_cast<float>(width), d = static_cast<float>(depth);
        // A width of 3 puts the left strip at x -2.5, from -4 to -1, and the right one, 5 wide, at
        // 1.5, from -1 to 4. Along z a depth of 2 lies at -3, so the edge at -4 stays put.
        if (tag == "landColor3")
            lay(*part, {w, d}, {-(8 - w) / 2, d / 2 - 4});
        else
            lay(*part, {8 - w, d}, {w / 2, d / 2 - 4});
    }
}

void riverColorManager::changeColor(const SurfaceTextures& textures) {
    paintParts(object(), riverParts, textures, [&](SceneObject& part) {
        if (part.tag() == "landColor") settleHeight(part, 0.2f, border || beach);
        // A settled bank ends the low setting for the rest of the piece; settled land doesn't. The
        // flags must be set again before the next call.
        if (part.tag() == "riverSideColor" && settleHeight(part, -1.4f, border || beach)) border = beach = false;
    });
}

void roadColorManager::changeColor(const SurfaceTextures& textures) {
    // Made anew for each call, so no size carries over from another piece.
    Patches patches(engine().random);
    paintParts(object(), roadParts, textures, [&](SceneObject& part) { patches.settle(part); });
}

void trainRailColorManager::changeColor(const SurfaceTextures& textures) {
    paintParts(object(), railParts, textures, [&](SceneObject& part) {
        // Here the first settled `landColor` clears both flags; `landColor2` is painted but keeps
        // its height.
        if (part.tag() == "landColor" && settleHeight(part, 0.2f, border || beach)) border = beach = false;
    });
}

}  // namespace game
