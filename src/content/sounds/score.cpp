/*
 * Turns placed notes into a stereo stream, read passage by passage. Notes and events are merely
 * recorded at first; a read sorts the events if needed, mixes those that sound, adds the hall,
 * then applies the gain and rounds off peaks. Since level measures by reading three passages,
 * notes, events and hall have to be set before it.
 */
#include "content/sounds/score.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/audio/audioClip.h"

namespace content {

size_t Score::note(const std::string& key, float seconds, std::function<Wave()> make) {
    const auto [place, isNew] = keys_.try_emplace(key, notes_.size());
    if (isNew) {
        notes_.push_back({std::move(make), {}});
        // The cast drops fractions, hence one frame more: mix relies on no note being longer than
        // this.
        longest_ = std::max(longest_, static_cast<size_t>(seconds * sampleRate) + 1);
    }
    return place->second;
}

void Score::place(size_t note, float at, float gain, float pan) {
    const auto start = static_cast<size_t>(std::max(at, 0.0f) * sampleRate) % frames_;
    // The angle spans a quarter circle, so the squares of left and right add up to that of the
    // gain: pan 0 gives each side 0.707 of it.
    const float angle = (std::clamp(pan, -1.0f, 1.0f) + 1.0f) * 0.25f * std::numbers::pi_v<float>;
    events_.push_back({start, note, gain * std::cos(angle), gain * std::sin(angle)});
    sorted_ = false;
}

void Score::level(float target) {
    constexpr size_t passage = 3 * sampleRate;
    std::vector<float> frames(2 * passage), middle(passage);
    double sum = 0;
    gain_ = 0.1f;  // far from where loud moments are rounded off
    for (size_t part = 1; part <= 3; ++part) {
        read(frames_ / 4 * part, frames);
        for (size_t i = 0; i < passage; ++i) middle[i] = 0.5f * (frames[2 * i] + frames[2 * i + 1]);
        // Averages energy instead of decibels, so loud passages weigh more.
        sum += std::pow(10.0, loudness(middle) / 10);
    }
    // The passages were measured at the gain of 0.1, so the correction multiplies it. The 1e-12
    // avoids a division by zero when all is silent.
    gain_ *=
        static_cast<float>(std::pow(10.0, (target - platform::AudioClip::headroom) / 20) / std::sqrt(sum / 3 + 1e-12));
}

void Score::read(size_t from, std::span<float> frames) {
    if (!sorted_) {
        std::stable_sort(events_.begin(), events_.end(),
                         [](const Event& a, const Event& b) { return a.start < b.start; });
        sorted_ = true;
    }
    std::fill(frames.begin(), frames.end(), 0.0f);
    mix(from, frames);
    // Seen from one whole length later, notes begun near the end are still sounding.
    if (from < longest_) mix(from + frames_, frames);  // what still sounds from the last bars
    if (hall_ > 0) addHall(from, frames);
    for (float& sample : frames) sample = rounded(gain_ * sample);
}

void Score::addHall(size_t from, std::span<float> frames) {
    constexpr float seconds = 1.1f, bassShare = 0.035f;  // below 250 Hz
    // After a jump the room starts empty, so no echo of another place is heard; reading straight
    // on keeps the tail.
    if (!room_ || from != heard_) {
        room_.emplace(seconds);
        bass_ = 0;
    }
    for (size_t i = 0; i < frames.size(); i += 2) {
        const float middle = 0.5f * (frames[i] + frames[i + 1]);
        bass_ += (middle - bass_) * bassShare;
        const Room::Answer back = room_->answer(middle - bass_);
        frames[i] += hall_ * back.left;
        frames[i + 1] += hall_ * back.right;
    }
    heard_ = (from + frames.size() / 2) % frames_;
}

void Score::mix(size_t from, std::span<float> frames) {
    const size_t count = frames.size() / 2, to = from + count;
    // Whatever began earlier than this has ended. The search below needs the events sorted.
    const size_t earliest = from > longest_ ? from - longest_ : 0;
    auto event = std::lower_bound(events_.begin(), events_.end(), earliest,
                                  [](const Event& e, size_t at) { return e.start < at; });
    for (; event != events_.end() && event->start < to; ++event) {
        Note& note = notes_[event->note];
        if (note.samples.empty()) note.samples = std::move(note.make().samples());
        // With a read from 1000, a note begun at 900 gives skip 100 and begin 0, one begun at 1050
        // gives 0 and 50.
        const size_t skip = from > event->start ? from - event->start : 0;
        if (skip >= note.samples.size()) continue;
        const size_t begin = event->start > from ? event->start - from : 0;
        const size_t length = std::min(count - begin, note.samples.size() - skip);
        const float* source = note.samples.data() + skip;
        float* target = frames.data() + 2 * begin;
        const float left = event->left, right = event->right;
        for (size_t i = 0; i < length; ++i) {
            target[2 * i] += left * source[i];
            target[2 * i + 1] += right * source[i];
        }
    }
}

}  // namespace content
