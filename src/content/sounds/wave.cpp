/*
 * Builds and reshapes mono sound in place. Sources add to the buffer, while filters, shapes and
 * effects rewrite it, so the order of calls in a chain changes the result. Methods driven by
 * curves walk in blocks of 32 samples: pitch is read once per block, and loudness runs in a
 * straight line across it. Noise comes from seeded generators, so equal calls give equal samples.
 * Levelling measures the loudness first, then scales, then rounds off the peaks.
 */
#include "content/sounds/wave.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <utility>

#include "content/sounds/room.h"

namespace content {

namespace {

constexpr size_t block = 32;  // samples between two looks at a curve
constexpr float step = 1.0f / sampleRate;
constexpr float ceiling = 0.89f;  // -1 dB
constexpr float tau = 2.0f * std::numbers::pi_v<float>;

/// One turn of a sine, so that an oscillator costs a look-up.
const std::array<float, 4097>& sineTable() {
    static const auto table = [] {
        // The last entry repeats the start of the turn, so that sineAt may read index + 1 even at
        // index 4095.
        std::array<float, 4097> values{};
        for (size_t i = 0; i < values.size(); ++i) values[i] = std::sin(tau * static_cast<float>(i) / 4096.0f);
        return values;
    }();
    return table;
}

/// A sine by phase, where the whole range of 32 bits is one turn.
inline float sineAt(const float* table, uint32_t phase) {
    // The top 12 bits pick the entry and the lower 20 bits the place between two entries: phase
    // 0x40000000 gives index 1024 and part 0, a quarter turn, so the sine is 1.
    const uint32_t index = phase >> 20;
    const float part = static_cast<float>(phase & 0xFFFFF) * (1.0f / 1048576.0f);
    return table[index] + (table[index + 1] - table[index]) * part;
}

uint32_t phaseStep(float hz) {
    // The share of a turn per sample: 441 Hz gives 0.01. The limit of 0.49 keeps tones below half
    // the sample rate and the product within 32 bits.
    return static_cast<uint32_t>(std::clamp(hz * step, 0.0f, 0.49f) * 4294967296.0f);
}

inline uint32_t scramble(uint32_t& state) {
    // A state of 0 would stay 0 for good, which is why seedState sets the lowest bit.
    state ^= state << 13;
    state ^= state >> 17;
    state ^= state << 5;
    return state;
}
inline float whiteNoise(uint32_t& state) {
    // Read as a signed number and scaled by about 1 / 2^31, the state lands between about -1 and
    // 1.
    return static_cast<float>(static_cast<int32_t>(scramble(state))) * 4.6566e-10f;
}

uint32_t seedState(uint32_t seed) {
    return seed * 2654435761u | 1u;
}

/// Rounds the corner of a saw or square where it falls between two samples, so that no false tones appear.
inline float corner(float phase, float increment) {
    // Within one sample of the jump this returns -1 to 0 after it and 0 to 1 before it, so a saw
    // that subtracts it passes through 0 instead of leaping from 1 to -1. With an increment of 0
    // neither test holds, and nothing is divided by 0.
    if (phase < increment) {
        const float t = phase / increment;
        return t + t - t * t - 1.0f;
    }
    if (phase > 1.0f - increment) {
        const float t = (phase - 1.0f) / increment;
        return t * t + t + t + 1.0f;
    }
    return 0.0f;
}

inline float soften(float x) {
    // At 3 the formula gives 3 * 36 / 108 = 1 with a flat slope, so the clamp joins without a kink
    // and the result stays within -1 to 1.
    x = std::clamp(x, -3.0f, 3.0f);
    return x * (27.0f + x * x) / (27.0f + 9.0f * x * x);
}

/// Calls `work(begin, end, seconds)` for each short block.
template <class Work>
void eachBlock(size_t size, Work work) {
    for (size_t begin = 0; begin < size; begin += block)
        work(begin, std::min(begin + block, size), static_cast<float>(begin) * step);
}

/// A curve turned into a straight line over one block.
struct Ramp {
    Ramp(const Curve& curve, float seconds) : value(curve.at(seconds)) {
        // The line aims at the curve's value where the next block begins, so loudness does not
        // step between blocks.
        slope = (curve.at(seconds + block * step) - value) / block;
    }
    float next() { return std::exchange(value, value + slope); }

    float value, slope;
};

/// A two-pole filter that stays stable while its frequency moves.
struct StateFilter {
    void tune(float hz, float resonance) {
        // The tangent grows without bound towards half the sample rate, so the frequency stops at
        // 0.45 of it.
        const float g = std::tan(std::numbers::pi_v<float> * std::clamp(hz, 10.0f, 0.45f * sampleRate) * step);
        damping = 1.0f / resonance;
        a1 = 1.0f / (1.0f + g * (g + damping));
        a2 = g * a1;
        a3 = g * a2;
    }
    void run(float input) {
        // band0 and low0 carry the filter's memory from sample to sample. Tuning leaves them
        // alone, so a moving frequency does not restart the sound. The high part is what remains:
        // input - damping * band - low.
        const float v3 = input - low0;
        band = a1 * band0 + a2 * v3;
        low = low0 + a2 * band0 + a3 * v3;
        band0 = 2.0f * band - band0;
        low0 = 2.0f * low - low0;
    }

    float damping = 1, a1 = 0, a2 = 0, a3 = 0;
    float band0 = 0, low0 = 0;
    float band = 0, low = 0;
};

}  // namespace

// This only stores the settings; a second call replaces the first. The swing multiplies the value
// later, so a curve at 0 stays at 0.
Curve& Curve::wobble(float rate, float depth) {
    wobbleRate_ = rate;
    wobbleDepth_ = depth;
    return *this;
}

Curve& Curve::stray(float rate, float depth, uint32_t seed) {
    strayRate_ = rate;
    strayDepth_ = depth;
    straySeed_ = seed;
    return *this;
}

float Curve::value(float seconds, bool ratios) const {
    float result = constant_;
    if (!points_.empty()) {
        // Points must be in time order. This finds the first one later than now, so the gap
        // divided by below is above 0, and of two points at the same time the later one wins,
        // which makes a jump.
        auto next = std::find_if(points_.begin(), points_.end(), [&](const Point& p) { return p.seconds > seconds; });
        if (next == points_.begin()) {
            result = next->value;
        } else if (next == points_.end()) {
            result = points_.back().value;
        } else {
            const Point& from = *(next - 1);
            const float part = (seconds - from.seconds) / (next->seconds - from.seconds);
            // Halfway from 100 to 400, ratios give 200 and even steps 250. A ratio needs both ends
            // above 0; otherwise the straight line is used.
            result = ratios && from.value > 0 && next->value > 0 ? from.value * std::pow(next->value / from.value, part)
                                                                 : from.value + (next->value - from.value) * part;
        }
    }
    if (wobbleDepth_ != 0) {
        // Only the fraction of the turn counts. The factor is the largest float below 2^32, so the
        // conversion cannot overflow.
        const float turns = seconds * wobbleRate_;
        result *= 1.0f + wobbleDepth_ * sineAt(sineTable().data(),
                                               static_cast<uint32_t>((turns - std::floor(turns)) * 4294967040.0f));
    }
    if (strayDepth_ != 0) {
        const float place = seconds * strayRate_;
        const auto whole = static_cast<uint32_t>(place);
        // Each whole place has its own random value, worked out from the seed and the place alone.
        // No state is kept, so asking twice for the same time gives the same answer, which Ramp
        // relies on where blocks meet.
        auto draw = [&](uint32_t i) {
            uint32_t state = seedState(straySeed_ + i * 7919u);
            scramble(state);
            return whiteNoise(state);
        };
        // At rate 30, 0.05 s is place 1.5: halfway between draws 1 and 2, which count half each.
        // The smoothed part makes the curve level at each draw, without corners.
        const float part = place - static_cast<float>(whole);
        const float smooth = part * part * (3.0f - 2.0f * part);
        result *= 1.0f + strayDepth_ * (draw(whole) * (1.0f - smooth) + draw(whole + 1) * smooth);
    }
    return result;
}

Wave& Wave::tone(Shape shape, const Curve& hz, const Curve& gain) {
    const float* table = sineTable().data();
    // The phase runs on across blocks and wraps by itself at 2^32, so a change of pitch does not
    // click.
    uint32_t phase = 0;
    eachBlock(size(), [&](size_t begin, size_t end, float seconds) {
        const uint32_t increment = phaseStep(hz.pitch(seconds));
        const float dt = static_cast<float>(increment) * (1.0f / 4294967296.0f);
        Ramp loud(gain, seconds);
        auto write = [&](auto value) {
            for (size_t i = begin; i < end; ++i, phase += increment) samples_[i] += loud.next() * value();
        };
        auto turn = [&] { return static_cast<float>(phase) * (1.0f / 4294967296.0f); };
        auto rectangle = [&](float width) {
            const float at = turn();
            // Shifts the falling edge at `width` to phase 0, so that the same corner rounds both
            // edges.
            const float later = at + 1.0f - width;
            // The last term takes out the constant offset: at width 0.2 the levels are 1.6 and
            // -0.4, and 0.2 * 1.6 - 0.8 * 0.4 = 0.
            return (at < width ? 1.0f : -1.0f) + corner(at, dt) - corner(later >= 1.0f ? later - 1.0f : later, dt) +
                   (1.0f - 2.0f * width);
        };
        switch (shape) {
            case Shape::sine:
                write([&] { return sineAt(table, phase); });
                break;
            case Shape::triangle:
                write([&] { return 4.0f * std::abs(turn() - 0.5f) - 1.0f; });
                break;
            case Shape::saw:
                write([&] {
                    const float at = turn();
                    return 2.0f * at - 1.0f - corner(at, dt);
                });
                break;
            case Shape::square:
                write([&] { return rectangle(0.5f); });
                break;
            case Shape::pulse:
                write([&] { return rectangle(0.2f); });
                break;
        }
    });
    return *this;
}

Wave& Wave::bell(const Curve& hz, float ratio, const Curve& bend, const Curve& gain) {
    const float* table = sineTable().data();
    uint32_t phase = 0, other = 0;
    eachBlock(size(), [&](size_t begin, size_t end, float seconds) {
        const float frequency = hz.pitch(seconds);
        const uint32_t increment = phaseStep(frequency), otherIncrement = phaseStep(frequency * ratio);
        Ramp loud(gain, seconds), depth(bend, seconds);
        for (size_t i = begin; i < end; ++i, phase += increment, other += otherIncrement) {
            // The second sine moves the phase of the first one, not its pitch, by up to `bend`
            // turns.
            const float shift = depth.next() * sineAt(table, other);  // in turns
            // Whole turns are dropped, so 1.75 becomes -0.25. The step through a signed integer is
            // needed because converting a negative float straight to unsigned is undefined.
            samples_[i] += loud.next() * sineAt(table, phase + static_cast<uint32_t>(static_cast<int32_t>(
                                                                   (shift - std::round(shift)) * 4294967040.0f)));
        }
    });
    return *this;
}

Wave& Wave::noise(const Curve& gain, uint32_t seed) {
    uint32_t state = seedState(seed);
    eachBlock(size(), [&](size_t begin, size_t end, float seconds) {
        Ramp loud(gain, seconds);
        for (size_t i = begin; i < end; ++i) samples_[i] += loud.next() * whiteNoise(state);
    });
    return *this;
}

Wave& Wave::crackle(const Curve& density, const Curve& gain, uint32_t seed) {
    uint32_t state = seedState(seed);
    eachBlock(size(), [&](size_t begin, size_t end, float seconds) {
        // A density of 441 a second gives a chance of 0.01 per sample, scaled to the range of the
        // generator.
        const auto chance = static_cast<uint32_t>(std::min(density.at(seconds) * step, 1.0f) * 4294967040.0f);
        Ramp loud(gain, seconds);
        for (size_t i = begin; i < end; ++i) {
            // The ramp must move on with every sample, click or not. A second draw sets the height
            // and sign of the click.
            const float level = loud.next();
            if (scramble(state) < chance) samples_[i] += level * whiteNoise(state);
        }
    });
    return *this;
}

Wave& Wave::struck(std::initializer_list<Partial> partials, float at, float gain) {
    const size_t start = static_cast<size_t>(at * sampleRate);
    for (const Partial& partial : partials) {
        // Partials near half the sample rate are left out, as is everything that would start after
        // the end.
        if (partial.hz > 0.45f * sampleRate || start >= size()) continue;
        // Multiplied in once per sample, this reaches 0.001, or -60 dB, after `seconds`. The loop
        // below runs 1.3 times as long, so it stops at about -78 dB, where the cut is hard to
        // hear.
        const float radius = std::pow(10.0f, -3.0f / (partial.seconds * sampleRate));
        const float turn = tau * partial.hz * step;
        const float k1 = 2.0f * radius * std::cos(turn), k2 = radius * radius;
        const size_t end = std::min(size(), start + static_cast<size_t>(partial.seconds * 1.3f * sampleRate));
        // These two starting values make the recurrence below yield a fading sine that begins at
        // 0, without a sine call per sample.
        float previous = 0, now = gain * partial.gain * std::sin(turn);
        for (size_t i = start; i < end; ++i) {
            samples_[i] += previous;
            const float next = k1 * now - k2 * previous;
            previous = now;
            now = next;
        }
    }
    return *this;
}

Wave& Wave::string(float hz, float bright, float ring, float gain, float at) {
    const float period = sampleRate / hz - 0.5f;  // the averaging below delays by half a sample
    const auto length = std::max<size_t>(2, static_cast<size_t>(period));
    // The loop length is rarely whole: at 441 Hz the period is 99.5, so length is 99 and part 0.5,
    // and the tap is read midway between 99 and 100 samples back.
    const float part = period - static_cast<float>(length);
    std::vector<float> line(length + 1);
    // The pitch seeds the pluck, so the same note starts the same way each time.
    uint32_t state = seedState(static_cast<uint32_t>(hz * 16.0f));
    float smooth = 0, mean = 0;
    for (float& value : line) {
        // At bright 1 the raw noise passes; at 0 each value moves a tenth of the way, which gives
        // a dull pluck.
        smooth += (whiteNoise(state) - smooth) * (0.1f + 0.9f * bright);
        value = smooth;
        mean += smooth / static_cast<float>(line.size());
    }
    // The averaging in the loop does not weaken a constant offset, so one left here would ring on
    // as a slow thump.
    for (float& value : line) value -= mean;
    // The loss for one trip round the line. There are about `hz` trips a second, so the string
    // falls by 60 dB in 0.15 s at ring 0 and in 5.15 s at ring 1.
    const float keep = std::pow(0.001f, 1.0f / (hz * (0.15f + 5.0f * ring)));
    const float blend = 0.5f * (1.0f - 0.75f * bright);  // how fast the high tones die
    size_t index = 0;
    float last = 0;
    for (size_t i = static_cast<size_t>(at * sampleRate); i < size(); ++i) {
        const size_t following = index + 1 > length ? 0 : index + 1;
        // line[following] is the oldest but one and line[index] the oldest, so it must be read
        // before it is overwritten below.
        const float tap = line[following] * (1.0f - part) + line[index] * part;
        const float value = keep * (tap * (1.0f - blend) + last * blend);
        last = tap;
        samples_[i] += gain * value;
        line[index] = value;
        index = following;
    }
    return *this;
}

Wave& Wave::add(const Wave& other, float at, float gain) {
    // A start before 0 moves to 0, and what runs over the end is cut: the wave never grows.
    const size_t start = static_cast<size_t>(std::max(0.0f, at) * sampleRate);
    for (size_t i = 0; i < other.size() && start + i < size(); ++i) samples_[start + i] += gain * other.samples_[i];
    return *this;
}

Wave& Wave::addAround(const Wave& other, float at, float gain) {
    size_t place = static_cast<size_t>(at * sampleRate) % size();
    // A sound longer than this wave goes round several times and piles up on itself.
    for (float sample : other.samples_) {
        samples_[place] += gain * sample;
        if (++place == size()) place = 0;
    }
    return *this;
}

Wave& Wave::filter(int kind, const Curve& hz, float resonance) {
    StateFilter state;
    // Starting at -1 makes the first block tune the filter; after that a steady pitch costs no
    // further tangent.
    float tuned = -1;
    eachBlock(size(), [&](size_t begin, size_t end, float seconds) {
        const float wanted = hz.pitch(seconds);
        if (wanted != tuned) state.tune(tuned = wanted, resonance);
        for (size_t i = begin; i < end; ++i) {
            const float input = samples_[i];
            state.run(input);
            // The damping brings the band's peak back to 1, so a higher resonance narrows it
            // without making it louder.
            samples_[i] = kind == 0   ? state.low
                          : kind == 1 ? state.band * state.damping
                                      : input - state.damping * state.band - state.low;
        }
    });
    return *this;
}

Wave& Wave::mouth(const std::vector<Spoken>& vowels, float size) {
    // The three formants run side by side: each one filters the untouched samples and adds to this
    // sum, which replaces them at the end. An empty vowel list gives a gain of 0 and thus silence.
    std::vector<float> voiced(samples_.size());
    for (int formant = 0; formant < 3; ++formant) {
        std::vector<Curve::Point> pitch, loud;
        for (const Spoken& spoken : vowels) {
            // A larger head lowers every formant: 730 Hz becomes about 859 at size 0.85.
            pitch.push_back({spoken.seconds, spoken.vowel.hz[formant] / size});
            loud.push_back({spoken.seconds, spoken.vowel.gain[formant]});
        }
        const Curve hz(std::move(pitch)), gain(std::move(loud));
        StateFilter state;
        eachBlock(samples_.size(), [&](size_t begin, size_t end, float seconds) {
            state.tune(hz.pitch(seconds), 7.0f + 3.0f * static_cast<float>(formant));
            Ramp level(gain, seconds);
            for (size_t i = begin; i < end; ++i) {
                state.run(samples_[i]);
                voiced[i] += level.next() * state.band * state.damping;
            }
        });
    }
    samples_ = std::move(voiced);
    return *this;
}

Wave& Wave::shape(const Curve& gain) {
    eachBlock(size(), [&](size_t begin, size_t end, float seconds) {
        Ramp loud(gain, seconds);
        for (size_t i = begin; i < end; ++i) samples_[i] *= loud.next();
    });
    return *this;
}

Wave& Wave::decay(float attack, float fall) {
    // At least one sample of rise keeps the division below from being by 0. The fall starts at
    // full level once the rise is over.
    const size_t rise = std::max<size_t>(1, static_cast<size_t>(attack * sampleRate));
    const float keep = std::pow(10.0f, -3.0f / (fall * sampleRate));
    float level = 1;
    for (size_t i = 0; i < size(); ++i) {
        if (i < rise) {
            samples_[i] *= static_cast<float>(i) / static_cast<float>(rise);
        } else {
            samples_[i] *= level;
            level *= keep;
        }
    }
    return *this;
}

Wave& Wave::gain(float gain) {
    for (float& sample : samples_) sample *= gain;
    return *this;
}

Wave& Wave::drive(float amount) {
    for (float& sample : samples_) sample = soften(sample * amount);
    return *this;
}

Wave& Wave::crush(int steps, int hold) {
    const float levels = static_cast<float>(steps);
    float held = 0;
    for (size_t i = 0; i < size(); ++i) {
        // Rounds to multiples of 1 / steps: with 4 steps, 0.3 becomes 0.25.
        if (i % static_cast<size_t>(hold) == 0) held = std::round(samples_[i] * levels) / levels;
        samples_[i] = held;
    }
    return *this;
}

Wave& Wave::echo(float delay, float feedback, float wet) {
    const size_t distance = std::max<size_t>(1, static_cast<size_t>(delay * sampleRate));
    std::vector<float> line(distance);
    for (size_t i = 0, at = 0; i < size(); ++i, at = at + 1 == distance ? 0 : at + 1) {
        // The slot holds what was written `distance` samples ago, so it is read before it is
        // refilled. With feedback and wet both 0.2, the first repeat has 0.2 of the level and the
        // second 0.04. Repeats past the end are lost.
        const float back = line[at];
        line[at] = samples_[i] + back * feedback;
        samples_[i] += wet * back;
    }
    return *this;
}

Wave& Wave::room(float seconds, float wet) {
    Room room(seconds);
    for (float& sample : samples_) {
        const Room::Answer back = room.answer(sample);
        // The wave is mono, so both sides of the answer are summed on top of the dry sample.
        sample += wet * (back.left + back.right);
    }
    return *this;
}

Wave& Wave::fadeEnds(float in, float out) {
    // Both fades are cut to the wave's length. A fade of 0 samples skips its loop, so nothing is
    // divided by 0; otherwise the outermost sample becomes 0.
    const size_t rise = std::min(size(), static_cast<size_t>(in * sampleRate));
    const size_t fall = std::min(size(), static_cast<size_t>(out * sampleRate));
    for (size_t i = 0; i < rise; ++i) samples_[i] *= static_cast<float>(i) / static_cast<float>(rise);
    for (size_t i = 0; i < fall; ++i) samples_[size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(fall);
    return *this;
}

Wave& Wave::loop(float blend) {
    // At most half the wave is blended, so the tail being read never overlaps the start being
    // written.
    const size_t overlap = std::min(size() / 2, static_cast<size_t>(blend * sampleRate));
    const size_t kept = size() - overlap;
    for (size_t i = 0; i < overlap; ++i) {
        const float part = static_cast<float>(i) / static_cast<float>(overlap);
        // At i = 0 only the tail counts: samples_[kept] directly followed the sample that is now
        // last, so the seam is smooth. The squares of the two roots add up to 1, which keeps the
        // power of unrelated sounds even.
        samples_[i] = samples_[i] * std::sqrt(part) + samples_[kept + i] * std::sqrt(1.0f - part);
    }
    samples_.resize(kept);
    return *this;
}

Wave& Wave::secondTurn() {
    // Call this after the effects, since it throws away the half in which they built up.
    samples_.erase(samples_.begin(), samples_.begin() + static_cast<long>(size() / 2));
    return *this;
}

Wave& Wave::level(float target) {
    const float now = loudness(samples_);
    // Near silence has no useful level, and raising it would only blow up noise.
    if (now < -90) return *this;
    // From -20 to a target of -14 is 6 dB, a factor of about 2.
    gain(std::pow(10.0f, (target - now) / 20.0f));
    float peak = 0;
    for (float sample : samples_) peak = std::max(peak, std::abs(sample));
    if (peak <= ceiling) return *this;
    // Peaks up to twice the ceiling are rounded off; beyond that the whole sound gets softer.
    if (peak > 2.0f * ceiling) gain(2.0f * ceiling / peak);
    for (float& sample : samples_) sample = rounded(sample);
    return *this;
}

float rounded(float sample) {
    constexpr float knee = 0.5f;
    const float size = std::abs(sample);
    // The curve leaves the knee at slope 1, so there is no kink, and it flattens towards the
    // ceiling: 1.5 becomes about 0.885.
    return size <= knee ? sample
                        : std::copysign(knee + (ceiling - knee) * std::tanh((size - knee) / (ceiling - knee)), sample);
}

float loudness(std::span<const float> samples) {
    // An ear hears little below 60 Hz and more above 2 kHz.
    StateFilter rumble, shelf;
    rumble.tune(60.0f, 0.5f);
    shelf.tune(1700.0f, 0.7f);
    constexpr size_t slice = sampleRate / 20;
    constexpr size_t window = 8;  // 0.4 s
    std::array<double, window> energies{};
    double sum = 0, loudest = 0, energy = 0;
    size_t slices = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        rumble.run(samples[i]);
        const float body = samples[i] - rumble.damping * rumble.band - rumble.low;
        shelf.run(body);
        const float high = body - shelf.damping * shelf.band - shelf.low;
        // Adding 0.58 of the high part lifts the top by a factor of 1.58, about 4 dB.
        const float heard = body + 0.58f * high;
        energy += static_cast<double>(heard) * heard;
        if ((i + 1) % slice == 0 || i + 1 == samples.size()) {
            // The slots form a ring of the last eight slices. The new slice replaces the one from
            // 0.4 s ago, so the sum slides along without being added up afresh.
            double& oldest = energies[slices++ % window];
            sum += energy - oldest;
            oldest = energy;
            energy = 0;
            loudest = std::max(loudest, sum);
        }
    }
    // The divisor is always a full window, so a steady tone of 0.1 s reads about 6 dB lower than
    // one of 0.4 s. Empty input leaves 0 and returns -100 before any logarithm is taken.
    const double mean = loudest / static_cast<double>(slice * window);
    return mean < 1e-10 ? -100.0f : static_cast<float>(10.0 * std::log10(mean) - 0.7);
}

}  // namespace content
