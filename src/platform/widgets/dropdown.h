#pragma once

#include "platform/widgets/selectable.h"

namespace platform {

class ScrollView;
class Text;

/// One of several entries, chosen from a list that opens below or above it.
class Dropdown : public Selectable {
public:
    std::vector<std::string> options;
    Signal changed;          ///< gets the index of the new choice
    Ref<Text> label;         ///< shows the choice
    Ref<SceneObject> list;   ///< shown while it is open
    Ref<SceneObject> entry;  ///< a hidden button with a text; each option gets a copy by `makeEntry`
    std::function<SceneObject&(SceneObject& list)> makeEntry;

    int choice() const { return choice_; }
    void choose(int index);  ///< closes the list; tells `changed` when it differs. Outside the list: nothing
    void open();
    void close();
    bool isOpen() const;

    void onUse() override;
    void onStart() override;
    void onFrame() override;
    void onDisable() override;

private:
    int choice_ = 0;
    std::vector<Ref<SceneObject>> entries_;
};

}  // namespace platform
