/*
 * Turns a word from a command line into a key: a fixed list of words comes first, then a single
 * lower-case letter or digit, and anything else gives an empty optional.
 */
#pragma once

#include <optional>
#include <string>

#include "platform/input/input.h"

/// The key that the command line of a tool means by "up", "enter", "w" or "3".
inline std::optional<platform::Key> keyNamed(const std::string& name) {
    using platform::Key;
    constexpr std::pair<const char*, Key> named[] = {
        {"up", Key::upArrow},      {"down", Key::downArrow}, {"left", Key::leftArrow}, {"right", Key::rightArrow},
        {"space", Key::space},     {"enter", Key::enter},    {"escape", Key::escape},  {"tab", Key::tab},
        {"shift", Key::leftShift}, {"ctrl", Key::leftCtrl}};
    for (auto [word, key] : named)
        if (name == word) return key;
    if (name.size() != 1) return {};
    // Needs the keys of a row to have consecutive values: 'd' becomes Key::a + 3.
    auto inRow = [&](Key first, char from) { return static_cast<Key>(static_cast<int>(first) + name[0] - from); };
    if (name[0] >= 'a' && name[0] <= 'z') return inRow(Key::a, 'a');
    if (name[0] >= '0' && name[0] <= '9') return inRow(Key::digit0, '0');
    return {};
}
