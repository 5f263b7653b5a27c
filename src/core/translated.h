#pragma once

namespace game {

/// A component that keeps texts in fields: it looks them up again when the language is set or changes.
class Translated {
public:
    virtual ~Translated() = default;
    virtual void translateStrings() = 0;
};

}  // namespace game
