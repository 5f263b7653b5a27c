#pragma once

#include <cstdint>

namespace platform {

/// A fixed generator with its own mapping to ranges, so that one seed gives the same draws on every machine
/// (the standard's distributions differ between libraries).
class Random {
public:
    explicit Random(uint64_t seed = 1) { reseed(seed); }

    void reseed(uint64_t seed) { state_ = seed; }

    uint32_t next() {  // splitmix64, upper half
        uint64_t z = (state_ += 0x9E3779B97F4A7C15ull);
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9ull;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EBull;
        return static_cast<uint32_t>((z ^ (z >> 31)) >> 32);
    }

    /// A whole number from `from` up to, but without, `to`. A reversed or empty range gives `from`.
    int range(int from, int to) {
        if (to <= from) return from;
        auto width = static_cast<uint64_t>(static_cast<int64_t>(to) - from);
        return static_cast<int>(from + static_cast<int64_t>((next() * width) >> 32));
    }

    /// A number from `from` up to, but without, `to`.
    float range(float from, float to) { return from + (to - from) * fraction(); }

    /// A number in [0, 1).
    float fraction() { return static_cast<float>(next() >> 8) * (1.0f / 16777216.0f); }

private:
    uint64_t state_ = 1;
};

}  // namespace platform
