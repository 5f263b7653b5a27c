#pragma once

#include <functional>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "content/sounds/room.h"
#include "content/sounds/wave.h"

namespace content {

/// Music or surroundings laid out in time: which note starts when. A note is made when it is first heard, and since all
/// that repeats is made only once, a song costs little more than mixing. The end runs over into the start.
class Score {
public:
    explicit Score(float seconds) : frames_(static_cast<size_t>(seconds * sampleRate)) {}

    size_t frames() const { return frames_; }

    /// `seconds` is at least the length of what `make` returns. The same key gives the same note again.
    size_t note(const std::string& key, float seconds, std::function<Wave()> make);
    /// `pan` runs from -1, left, to 1, right.
    void place(size_t note, float at, float gain, float pan = 0);

    /// Plays it in a hall, of which `share` is heard.
    void setHall(float share) { hall_ = share; }

    /// Listens to a few passages and brings the whole to `loudness` (LUFS).
    void level(float loudness);

    /// Mixes stereo frames from a place on; `frames` is a whole number of pairs.
    void read(size_t from, std::span<float> frames);

private:
    struct Note {
        std::function<Wave()> make;
        std::vector<float> samples;
    };
    struct Event {
        size_t start;
        size_t note;
        float left, right;
    };
    void mix(size_t from, std::span<float> frames);
    void addHall(size_t from, std::span<float> frames);

    size_t frames_;
    size_t longest_ = 0;
    std::vector<Note> notes_;
    std::map<std::string, size_t> keys_;
    std::vector<Event> events_;
    bool sorted_ = false;
    float gain_ = 1;

    float hall_ = 0;
    std::optional<Room> room_;
    float bass_ = 0;    // the hall leaves it out, it would only blur
    size_t heard_ = 0;  // frame at which the last passage ended
};

}  // namespace content
