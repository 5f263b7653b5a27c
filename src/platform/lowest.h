#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// A value from 0 to 1 that several want to lower, each for a reason of his own (a pause, a prompt, a mute switch). The
/// lowest holds, so nobody ends another's wish by accident.
class Lowest {
public:
    void set(std::string_view reason, float value) {
        for (Wish& wish : wishes_)
            if (wish.reason == reason) {
                wish.value = value;
                return;
            }
        wishes_.push_back({std::string(reason), value});
    }
    void clear(std::string_view reason) {
        std::erase_if(wishes_, [&](const Wish& wish) { return wish.reason == reason; });
    }
    void clear() { wishes_.clear(); }

    /// 1 where nobody wants less.
    float value() const {
        float lowest = 1;
        for (const Wish& wish : wishes_) lowest = std::min(lowest, wish.value);
        return lowest;
    }

private:
    struct Wish {
        std::string reason;
        float value;
    };
    std::vector<Wish> wishes_;
};

}  // namespace platform
