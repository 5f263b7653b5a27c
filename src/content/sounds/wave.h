#pragma once

#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <vector>

namespace content {

constexpr int sampleRate = 44100;  ///< frames per second of everything that is synthesised

/// A value over the seconds of a sound: lines between points, level before the first and after the last.
class Curve {
public:
    struct Point {
        float seconds;
        float value;
    };

    Curve(float value) : constant_(value) {}
    Curve(std::initializer_list<Point> points) : points_(points) {}
    explicit Curve(std::vector<Point> points) : points_(std::move(points)) {}

    /// Swings around the value `rate` times a second by the share `depth` of it: vibrato, tremolo, growl.
    Curve& wobble(float rate, float depth);
    /// Strays at random by the share `depth`, about `rate` times a second: what makes a voice or motor alive.
    Curve& stray(float rate, float depth, uint32_t seed = 1);

    float at(float seconds) const { return value(seconds, false); }    ///< even steps, for loudness
    float pitch(float seconds) const { return value(seconds, true); }  ///< even ratios, for frequencies

private:
    float value(float seconds, bool ratios) const;

    float constant_ = 0;
    std::vector<Point> points_;
    float wobbleRate_ = 0, wobbleDepth_ = 0;
    float strayRate_ = 0, strayDepth_ = 0;
    uint32_t straySeed_ = 1;
};

enum class Shape { sine, triangle, saw, square, pulse };

/// One way in which a struck thing rings.
struct Partial {
    float hz;
    float seconds;  ///< until it has fallen by 60 dB
    float gain;
};

/// Where the throat and mouth ring: three formants in Hz and how loud each is.
struct Vowel {
    float hz[3];
    float gain[3];
};
struct Spoken {
    float seconds;
    Vowel vowel;
};

/// A mono sound under construction. Sources add to what is there, filters and shapes change it, and all return the
/// wave itself, so that a recipe reads as one chain.
class Wave {
public:
    explicit Wave(float seconds) : samples_(static_cast<size_t>(seconds * sampleRate + 0.5f)) {}

    size_t size() const { return samples_.size(); }
    float seconds() const { return static_cast<float>(samples_.size()) / sampleRate; }
    std::vector<float>& samples() { return samples_; }
    const std::vector<float>& samples() const { return samples_; }

    // sources
    Wave& tone(Shape shape, const Curve& hz, const Curve& gain = 1.0f);
    /// A sine bent by another one at `ratio` times its pitch: bells, electric pianos, robots.
    Wave& bell(const Curve& hz, float ratio, const Curve& bend, const Curve& gain = 1.0f);
    Wave& noise(const Curve& gain = 1.0f, uint32_t seed = 1);
    /// Single clicks at random, `density` a second: gravel, sparks, rain.
    Wave& crackle(const Curve& density, const Curve& gain = 1.0f, uint32_t seed = 1);
    Wave& struck(std::initializer_list<Partial> partials, float at = 0, float gain = 1);
    /// A plucked string; `bright` and `ring` run from 0 to 1.
    Wave& string(float hz, float bright, float ring, float gain = 1, float at = 0);
    Wave& add(const Wave& other, float at = 0, float gain = 1);
    Wave& addAround(const Wave& other, float at, float gain = 1);  ///< what runs over the end goes on at the start

    // filters
    Wave& lowpass(const Curve& hz, float resonance = 0.7f) { return filter(0, hz, resonance); }
    Wave& bandpass(const Curve& hz, float resonance = 0.7f) { return filter(1, hz, resonance); }
    Wave& highpass(const Curve& hz, float resonance = 0.7f) { return filter(2, hz, resonance); }
    Wave& mouth(const std::vector<Spoken>& vowels, float size = 1.0f);  ///< a larger `size` is a larger head

    // shapes
    Wave& shape(const Curve& gain);
    /// Rises over `attack` seconds, then falls by 60 dB over `fall` seconds.
    Wave& decay(float attack, float fall);
    Wave& gain(float gain);
    Wave& drive(float amount);         ///< warm overload
    Wave& crush(int steps, int hold);  ///< few levels, each held for `hold` samples: old chips, bad radios

    // space
    Wave& echo(float delay, float feedback, float wet);
    Wave& room(float seconds, float wet);

    // ends
    Wave& fadeEnds(float in = 0.001f, float out = 0.008f);
    /// Blends the last `blend` seconds into the start and drops them, so that the end runs into the start unheard.
    Wave& loop(float blend);
    /// For loops that are written twice over: the first turn only fills filters and rooms.
    Wave& secondTurn();
    /// Brings the loudest moment to `loudness` (LUFS) and rounds off peaks that would clip.
    Wave& level(float loudness);

private:
    Wave& filter(int kind, const Curve& hz, float resonance);

    std::vector<float> samples_;
};

/// Rounds off what would clip: soft sounds pass unchanged, and nothing leaves -0.89..0.89 (-1 dB).
float rounded(float sample);

/// The loudest 0.4 seconds as an ear weighs them, in LUFS; -100 for silence.
float loudness(std::span<const float> samples);

}  // namespace content
