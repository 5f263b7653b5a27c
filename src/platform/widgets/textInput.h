#pragma once

#include "platform/widgets/selectable.h"

namespace platform {

class Text;

/// A line of text that the player writes. While it is being edited, keys reach nothing else.
class TextInput : public Selectable {
public:
    Ref<Text> label;          ///< shows the text
    std::string placeholder;  ///< shown, faintly, while there is no text
    int limit = 24;           ///< characters
    Signal changed;           ///< gets the text, at each keystroke
    Signal ended;             ///< gets the text, when editing ends

    const std::string& text() const { return text_; }
    void setText(std::string text);  ///< tells nobody

    bool isEditing() const { return editing_; }
    void beginEditing();
    void endEditing();

    void onUse() override { beginEditing(); }
    void arrange() override;
    void onFrame() override;
    void onDisable() override { endEditing(); }

private:
    std::string text_;
    bool editing_ = false;
};

}  // namespace platform
