/*
 * Fits pictures and boards to the width a text really shows, late in each frame, so that changes
 * made to the text earlier in the frame are already counted.
 */
#include "ui/besideText.h"

#include "platform/widgets/rectTransform.h"
#include "platform/widgets/text.h"

namespace game {

void besideText::onLateFrame() {
    const auto* text = object().parent() ? object().parent()->get<platform::Text>() : nullptr;
    auto* rect = get<platform::RectTransform>();
    if (!text || !rect) return;
    // Measured from centre to centre: a text 100 wide, a gap of 6 and a picture 20 wide give 50 +
    // 6 + 10 = 66.
    const float away = text->shownWidth() / 2 + gap + rect->size().x / 2;
    rect->setAnchoredPosition({behind ? away : -away, 0});
}

void aroundText::onLateFrame() {
    const auto* text = object().parent() ? object().parent()->getInChildren<platform::Text>() : nullptr;
    auto* rect = get<platform::RectTransform>();
    if (text && rect) rect->setSize({text->shownWidth() + 2 * margin, rect->size().y});
}

}  // namespace game
