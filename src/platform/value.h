#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <tuple>
#include <type_traits>
#include <variant>
#include <vector>

#include "platform/math.h"

namespace platform {

/// An argument of an operation that is called by name: from an animation event, a button or another player's game.
using Value = std::variant<std::monostate, bool, int, float, double, std::string, vec3, std::vector<int>,
                           std::vector<std::string>>;
using Values = std::vector<Value>;

/// Where the numbers lie that an honest game can send; what is no number lies nowhere. Of a place and a list each of
/// them counts, of a text how many letters it has.
struct Within {
    double least, most;

    bool holds(double number) const { return number >= least && number <= most; }
    bool holds(const std::string& text) const { return holds(static_cast<double>(text.size())); }
    bool holds(const vec3& place) const { return holds(place.x) && holds(place.y) && holds(place.z); }
    template <class T>
    bool holds(const std::vector<T>& list) const {
        return std::ranges::all_of(list, [this](const T& entry) { return holds(entry); });
    }
    bool holds(std::monostate) const { return false; }
    bool holds(const Value& value) const {
        return std::visit([this](const auto& held) { return holds(held); }, value);
    }
};

/// The value as a T; numbers convert into one another, anything else that does not fit gives T's default.
template <class T>
T as(const Value& value) {
    return std::visit(
        [](const auto& held) -> T {
            using Held = std::decay_t<decltype(held)>;
            if constexpr (std::is_same_v<Held, T>)
                return held;
            else if constexpr (std::is_arithmetic_v<Held> && std::is_arithmetic_v<T>)
                return static_cast<T>(held);
            else
                return T{};
        },
        value);
}

/// Wraps a member operation so that it takes its arguments from a list; missing ones get their type's default.
template <class C, class... Args>
std::function<void(const Values&)> byValues(C* object, void (C::*operation)(Args...)) {
    return [object, operation](const Values& values) {
        [&]<size_t... I>(std::index_sequence<I...>) {
            (object->*operation)(as<std::decay_t<Args>>(I < values.size() ? values[I] : Value{})...);
        }
        (std::index_sequence_for<Args...>{});
    };
}

}  // namespace platform
