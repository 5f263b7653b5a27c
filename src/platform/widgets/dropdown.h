#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/widgets/selectable.h"

namespace platform {

class Text;

/// One of several entries, chosen from a list that opens over the rest of the interface.
class Dropdown : public Selectable {
public:
    std::vector<std::string> options;
    Signal changed;         ///< gets the index of the new choice
    Ref<Text> label;        ///< shows the choice
    Ref<SceneObject> list;  ///< shown while it is open; the entries go into it
    std::function<SceneObject&(SceneObject& list, const std::string& option)> makeEntry;  ///< a button

    int choice() const { return choice_; }
    void choose(int index);  ///< tells `changed` when it differs. An index outside the list changes nothing
    void open();
    void close();
    bool isOpen() const { return list && list->isSwitchedOn(); }

    void onUse() override;
    void arrange() override;
    void onFrame() override;
    void onDisable() override { close(); }

private:
    int choice_ = 0;
};

}  // namespace platform
