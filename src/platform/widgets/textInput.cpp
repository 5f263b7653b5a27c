/*
 * Collects typed letters while editing is on and shows them in a label. beginEditing switches the
 * platform's text input on and endEditing switches it off, so the two must stay paired. In
 * between, each frame applies the typed text, reports a change and only then ends the editing, so
 * that `ended` carries the letters of the last frame too.
 */
#include "platform/widgets/textInput.h"

#include <algorithm>
#include <cmath>

#include "platform/engine.h"
#include "platform/widgets/text.h"
#include "platform/widgets/typeface.h"

namespace platform {

void TextInput::setText(std::string text) {
    text_ = std::move(text);
}

void TextInput::beginEditing() {
    if (editing_ || !isUsable()) return;
    editing_ = true;
    engine().input.setTextInput(true);
}

void TextInput::endEditing() {
    if (!editing_) return;
    // Cleared before the signal, so a listener that calls endEditing again returns at once.
    editing_ = false;
    engine().input.setTextInput(false);
    ended.send(*this, text_);
}

/// A gamepad doesn't type: its arrows lead on to the next widget.
static bool leadsOn(const Input& input) {
    return std::any_of(input.devices().begin(), input.devices().end(), [&](int pad) {
        // The keyboard is a device in this list as well, but its arrows do not end the typing.
        if (pad == Input::keyboard) return false;
        for (PadButton arrow : {PadButton::up, PadButton::down, PadButton::left, PadButton::right})
            if (input.wentDown(pad, arrow)) return true;
        return glm::length(input.stick(pad, Stick::left)) > 0.6f;
    });
}

void TextInput::onFrame() {
    if (!editing_) return;
    const Input& input = engine().input;
    // Edited as whole code points: a backspace on "é" removes the letter and not one of its two
    // UTF-8 bytes, and the limit counts letters.
    std::u32string letters = lettersOf(text_);
    bool done = !isUsable() || leadsOn(input);
    for (char32_t typed : lettersOf(input.typedText())) {
        // Escape ends the editing just as Enter does and keeps what was typed.
        if (typed == '\n' || typed == '\x1b')
            done = true;
        else if (typed == '\b') {
            if (!letters.empty()) letters.pop_back();
        } else if (typed >= ' ' && static_cast<int>(letters.size()) < limit)
            letters += typed;
    }
    for (const Touch& touch : input.touches()) {
        if (touch.phase != TouchPhase::began) continue;
        const auto under = engine().interface.elementsAt(touch.position);
        // A new touch on nothing, or on an element outside this field, ends the editing; one on
        // the field's own label does not.
        done |= under.empty() || under.front()->getInParents<TextInput>() != this;
    }
    // Compared after all keys, so a letter typed and deleted within one frame sends no signal.
    if (std::string text = textOf(letters); text != text_) {
        text_ = std::move(text);
        changed.send(*this, text_);
    }
    if (done) endEditing();
}

void TextInput::arrange() {
    Selectable::arrange();
    if (!label) return;
    // The caret shows for the first half of each second of real time.
    bool caret = editing_ && std::fmod(engine().clock.realNow(), 1.0) < 0.5;
    // An empty field loses its placeholder as soon as editing begins, leaving only the caret.
    bool faint = text_.empty() && !editing_;
    label->text = faint ? placeholder : engine().interface.typeface().asTyped(text_) + (caret ? "|" : "");
    label->colour.a = faint ? 0.5f : 1;
}

}  // namespace platform
