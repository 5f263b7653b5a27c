/*
 * Walks the canvases from back to front, notes what can be seen as rectangles in pixels, and then
 * compares them two by two. on() sorts the canvases and starts look() at each; look() fills
 * things_ in drawing order, and find() relies on that order to know which of two lies above. A
 * pair is reported only if at least one of them is a text and they meet where nothing between them
 * hides the spot.
 */
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "platform/engine.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/canvasGroup.h"
#include "platform/widgets/rectTransform.h"
#include "platform/widgets/scrollView.h"
#include "platform/widgets/slider.h"
#include "platform/widgets/spriteImage.h"
#include "platform/widgets/text.h"

/// What a player could hardly read at this moment: texts whose letters lie on a button, on a star or a heart, on the
/// mini-map, on somebody's place in a room or on another text, or partly below a panel. Each is told as "'what it says'
/// on 'what lies there'".
class CrowdedTexts {
public:
    static std::vector<std::string> on(platform::Engine& engine) {
        CrowdedTexts screen;
        auto canvases = engine.scene.all<platform::Canvas>();
        // An overlay of order 0 counts as 10000 and so comes after another canvas of order 9. The
        // stable sort leaves canvases of equal order as the scene lists them.
        std::ranges::stable_sort(canvases, {}, [](const platform::Canvas* canvas) {
            return canvas->order + (canvas->place == platform::Canvas::Place::overlay ? 10000 : 0);
        });
        for (const platform::Canvas* canvas : canvases)
            if (canvas->isLive() && canvas->place != platform::Canvas::Place::world)
                screen.look(*canvas, canvas->object(), {vec2(0), engine.interface.screenSize()}, 1);
        return screen.find();
    }

private:
    using vec2 = platform::vec2;
    using Rect = platform::Rect;

    // An empty text means a button, a sign or, with isCover, a background. The object pointers are
    // used only within one call of on().
    struct Thing {
        const platform::SceneObject* object;
        Rect place;  // pixels
        std::string text;
        bool isCover;  // hides what lies below it
    };
    std::vector<Thing> things_;  // from back to front

    // If the two do not meet, max falls below min in some direction, and isSome() refuses that
    // negative size.
    static Rect common(const Rect& a, const Rect& b) { return {glm::max(a.min, b.min), glm::min(a.max, b.max)}; }
    // More than two pixels are needed both ways, so neighbours whose edges just touch raise
    // nothing.
    static bool isSome(const Rect& area) { return glm::all(glm::greaterThan(area.size(), vec2(2))); }

    // Notes an object before its children and its image before its text, which gives find() the
    // order from back to front. window is the part of the screen still open to this branch, and
    // alpha the product of the groups above it.
    void look(const platform::Canvas& canvas, const platform::SceneObject& object, Rect window, float alpha) {
        if (!object.isSwitchedOn()) return;
        const auto pixels = [&](const Rect& area) {
            // A mirrored object can swap its corners on the screen, so pixels() sorts them again
            // before it cuts the area to window.
            const vec2 a = canvas.toScreen(object.toWorld(platform::vec3(area.min, 0)));
            const vec2 b = canvas.toScreen(object.toWorld(platform::vec3(area.max, 0)));
            return common({glm::min(a, b), glm::max(a, b)}, window);
        };
        const auto note = [&](const Rect& area, std::string text, bool isCover) {
            if (isSome(area)) things_.push_back({&object, area, std::move(text), isCover});
        };
        // Groups multiply down the tree: 0.5 within 0.5 gives 0.25, which is under the limit of
        // 0.3, so the whole branch is left out.
        if (const auto* group = object.get<platform::CanvasGroup>()) alpha *= group->alpha;
        const auto* rect = object.get<platform::RectTransform>();
        if (alpha < 0.3f) return;
        if (const auto* image = object.get<platform::SpriteImage>(); image && image->colour.a * alpha > 0.5f) {
            const auto* button = object.get<platform::Selectable>();
            const bool isSign = object.name == "star" || object.name == "heart" || object.name == "map";
            // These are things a text must keep off, so they are noted as no cover even when they
            // fill their rectangle. Another image counts as a cover only without keepShape and
            // without a fill, as either could leave part of its rectangle bare.
            if (button || isSign || object.name.starts_with("mainImage"))
                note(pixels(rect->local()), "", false);
            else if (!image->keepShape && image->fill == platform::SpriteImage::Fill::none)
                note(pixels(rect->local()), "", true);
        }
        if (const auto* text = object.get<platform::Text>();
            text && !text->text.empty() && text->colour.a * alpha > 0.3f)
            note(pixels(text->written()), text->text, false);
        // Narrows the view for the children only; the object's own image was noted with the wider
        // one. pixels() still cuts to the old window here, so a scroll view within another can
        // only shrink it.
        if (object.get<platform::ScrollView>()) window = pixels(rect->local());
        for (const platform::SceneObject* child : object.children()) look(canvas, *child, window, alpha);
    }

    // Climbs until it meets the holder or runs out of parents, which leaves null. An object counts
    // as within itself, so a text on its own image is no clash.
    static bool isWithin(const platform::SceneObject* object, const platform::SceneObject* holder) {
        while (object && object != holder) object = object->parent();
        return object;
    }

    std::vector<std::string> find() const {
        std::vector<std::string> found;
        for (size_t i = 0; i < things_.size(); ++i)
            for (size_t k = i + 1; k < things_.size(); ++k) {
                const Thing &low = things_[i], &high = things_[k];
                // A text on a panel is meant to be read there, so a cover below is no clash, and
                // two things without text have nothing to read.
                if (low.isCover || (low.text.empty() && high.text.empty())) continue;
                if (isWithin(high.object, low.object) || !isSome(common(low.place, high.place))) continue;
                // A text that lies wholly below a panel is simply not seen. One of 100 pixels with
                // 60 of them covered is what should be reported.
                const bool isAllBelow = high.isCover && common(low.place, high.place) == low.place;
                if (isAllBelow || isHidden(i, k)) continue;
                const bool textIsHigh = !high.text.empty();
                // When both are texts, the upper one is told as lying on the lower.
                found.push_back("'" + (textIsHigh ? high : low).text + "' on '" + nameOf(textIsHigh ? low : high) +
                                "'");
            }
        return found;
    }
    /// Something between the two covers the lower one where they meet.
    bool isHidden(size_t low, size_t high) const {
        const Rect area = common(things_[low].place, things_[high].place);
        return std::any_of(things_.begin() + static_cast<long>(low) + 1, things_.begin() + static_cast<long>(high),
                           [&](const Thing& thing) {
                               // One cover alone must span the whole meeting area; two that share
                               // it between them do not count.
                               const Rect covered = common(thing.place, area);
                               return thing.isCover && covered == area && !isWithin(things_[low].object, thing.object);
                           });
    }
    static std::string nameOf(const Thing& thing) {
        if (!thing.text.empty()) return thing.text;
        // A nameless object is told by its parent's name, if it has a parent.
        return thing.object->name.empty() && thing.object->parent() ? thing.object->parent()->name : thing.object->name;
    }
};
