// For ears that can't be here: writes sounds as WAV and shows them as waveform over spectrogram.
//   listen                     a line for each sound: length, time to make, loudness, peak, where its energy lies
//   listen FOLDER NAME...      writes NAME.wav and NAME.png (variant k of a list: NAME/k)
//   listen FOLDER --sheet      writes small pictures of all, many on a page

#include <algorithm>
#include <chrono>
#include <cmath>
#include <complex>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <numbers>
#include <string>

#include "content/sounds/soundTable.h"
#include "content/sounds/surroundings.h"
#include "content/sounds/tune.h"
#include "platform/image/png.h"

namespace {

using content::sampleRate;
using content::Wave;
using platform::Colour;
using platform::Image;

// Samples in one spectrum. Has to be a power of two, as the reordering and the doubling passes in
// spectrumAt halve and double their way through it.
constexpr int window = 1024;

// A rendered sound and how long the rendering took.
struct Made {
    Wave wave{0};
    double milliseconds = 0;
};

Made make(const content::Sound& sound) {
    const auto start = std::chrono::steady_clock::now();
    Wave wave = content::render(sound);
    return {std::move(wave),
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count()};
}

/// Strength of each frequency around a place, in dB.
std::vector<float> spectrumAt(const std::vector<float>& samples, size_t middle) {
    // A Fourier transform done in place: cut out and fade the samples, reorder them, combine them
    // in growing blocks, then turn the strengths into dB.
    std::vector<std::complex<float>> values(window);
    for (int i = 0; i < window; ++i) {
        // Signed, since the first half of the window lies before the sound when middle is under
        // 512. Places outside the sound count as silence.
        const long at = static_cast<long>(middle) + i - window / 2;
        const float sample = at >= 0 && at < static_cast<long>(samples.size()) ? samples[static_cast<size_t>(at)] : 0;
        // The Hann window fades both ends to zero; a hard cut would smear each tone over all
        // frequencies.
        values[static_cast<size_t>(i)] =
            sample * (0.5f - 0.5f * std::cos(2 * std::numbers::pi_v<float> * static_cast<float>(i) / window));
    }
    // Puts each value at the index with its bits reversed, as the passes below expect. j counts in
    // reversed bits: for i = 1, 2, 3 it is 512, 256, 768. Swapping only when i < j keeps a pair
    // from being swapped back.
    for (size_t i = 1, j = 0; i < window; ++i) {
        size_t bit = window / 2;
        for (; j & bit; bit /= 2) j ^= bit;
        j ^= bit;
        if (i < j) std::swap(values[i], values[j]);
    }
    // Each pass joins two neighbouring spectra of half the length into one, so ten passes lead
    // from 2 to 1024.
    for (size_t length = 2; length <= window; length *= 2) {
        const auto turn = std::polar(1.0f, -2 * std::numbers::pi_v<float> / static_cast<float>(length));
        for (size_t from = 0; from < window; from += length) {
            std::complex<float> factor = 1;
            for (size_t k = 0; k < length / 2; ++k, factor *= turn) {
                const auto even = values[from + k], odd = values[from + k + length / 2] * factor;
                values[from + k] = even + odd;
                values[from + k + length / 2] = even - odd;
            }
        }
    }
    // The input is real, so the upper half would only mirror the lower one.
    std::vector<float> decibels(window / 2);
    // A full-scale sine reaches window / 4 under the Hann window and so reads about 0 dB. The
    // small addend keeps silence at -140 dB instead of minus infinity.
    for (size_t i = 0; i < decibels.size(); ++i)
        decibels[i] = 20 * std::log10(std::abs(values[i]) / (window / 4) + 1e-7f);
    return decibels;
}

// Maps -90 dB to 0 and -10 dB to 1, then runs from black through violet (0.5) and orange (0.75) to
// white.
Colour heat(float decibels) {
    const float x = std::clamp((decibels + 90) / 80, 0.0f, 1.0f);
    auto level = [](float v) { return static_cast<uint8_t>(255 * std::clamp(v, 0.0f, 1.0f)); };
    return {level(x * 2.2f - 0.5f), level(x * 2 - 1),
            level(x < 0.5f ? x * 1.6f : 1.6f - x * 1.6f + std::max(0.0f, x * 4 - 3)), 255};
}

/// Waveform in the upper third, below it the spectrogram from 40 Hz to 18 kHz in equal ratios.
void draw(Image& image, int left, int top, int width, int height, const std::vector<float>& samples) {
    const int waveHeight = height / 3, spectrum = height - waveHeight;
    for (int x = 0; x < width; ++x) {
        const size_t from = samples.size() * static_cast<size_t>(x) / static_cast<size_t>(width);
        // At least one sample for each column, even when the sound has fewer samples than the
        // picture has columns.
        const size_t to = std::max(from + 1, samples.size() * static_cast<size_t>(x + 1) / static_cast<size_t>(width));
        const auto [low, high] = std::minmax_element(samples.begin() + static_cast<long>(from),
                                                     samples.begin() + static_cast<long>(std::min(to, samples.size())));
        for (int y = 0; y < waveHeight; ++y) {
            const float value = 1 - 2 * (static_cast<float>(y) + 0.5f) / static_cast<float>(waveHeight);
            // Half a pixel in units of the signal, as the whole height spans 2. It keeps a line
            // visible where low and high are equal, as in silence.
            const float half = 1.0f / static_cast<float>(waveHeight);
            image.at(left + x, top + y) =
                value >= *low - half && value <= *high + half ? Colour{240, 240, 250} : Colour{40, 44, 60};
        }
        const std::vector<float> column = spectrumAt(samples, (from + to) / 2);
        for (int y = 0; y < spectrum; ++y) {
            // Equal steps down are equal ratios: 18000 Hz at the top, about 849 Hz halfway, nearly
            // 40 Hz at the bottom.
            const float hz = 40 * std::pow(450.0f, 1 - static_cast<float>(y) / static_cast<float>(spectrum));
            image.at(left + x, top + waveHeight + y) =
                heat(column[std::min<size_t>(column.size() - 1, static_cast<size_t>(hz * window / sampleRate))]);
        }
    }
}

// Writes 16-bit PCM. With two channels the samples must already alternate between left and right;
// the channel count only goes into the header.
void writeWav(const std::string& path, const std::vector<float>& samples, int channels) {
    std::ofstream file(path, std::ios::binary);
    // Writes the first bytes of the value as they lie in memory, which gives the order WAV wants
    // on a little-endian machine.
    auto number = [&](uint32_t value, int bytes) { file.write(reinterpret_cast<const char*>(&value), bytes); };
    const auto bytes = static_cast<uint32_t>(samples.size() * 2);
    file << "RIFF";
    // The size of all that follows this field: 4 bytes for "WAVE", 24 for the format chunk, 8 for
    // the head of the data chunk, then the samples.
    number(36 + bytes, 4);
    file << "WAVEfmt ";
    number(16, 4), number(1, 2), number(static_cast<uint32_t>(channels), 2), number(sampleRate, 4);
    // Bytes per second, bytes per frame of all channels, then bits per sample.
    number(static_cast<uint32_t>(sampleRate * channels * 2), 4), number(static_cast<uint32_t>(channels * 2), 2),
        number(16, 2);
    file << "data";
    number(bytes, 4);
    // Clamping comes first, because a value beyond 1 would not fit into 16 bits after scaling.
    for (float sample : samples)
        number(static_cast<uint16_t>(static_cast<int16_t>(std::clamp(sample, -1.0f, 1.0f) * 32767)), 2);
}

void printLine(const std::string& name, const Made& made) {
    const auto& samples = made.wave.samples();
    float peak = 0, jump = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        peak = std::max(peak, std::abs(samples[i]));
        if (i > 0) jump = std::max(jump, std::abs(samples[i] - samples[i - 1]));
    }
    double weight = 0, sum = 0, deep = 0, sharp = 0;
    // Looks at a window of 1024 samples out of every 4096, which is enough for an average and
    // saves time.
    for (size_t at = 0; at < samples.size(); at += 4096) {
        const auto spectrum = spectrumAt(samples, at);
        // Leaves out the constant part, whose logarithm would be minus infinity, and the bin
        // beside it, into which the Hann window spreads it.
        for (size_t k = 2; k < spectrum.size(); ++k) {
            const double power = std::pow(10.0, spectrum[k] / 10);
            const double hz = static_cast<double>(k) * sampleRate / window;
            weight += power;
            // Averages the logarithm of the frequency, weighted by power: equal power at 100 and
            // 400 Hz gives a middle of 200 Hz, not 250.
            sum += power * std::log2(hz);
            if (hz < 250) deep += power;
            if (hz > 2000) sharp += power;
        }
    }
    // The step from the last sample back to the first, which is what a loop would jump at its
    // seam.
    const float seam = samples.empty() ? 0 : std::abs(samples.front() - samples.back());
    // Keeps the divisions below from being 0 / 0 for a sound without samples.
    weight = std::max(weight, 1e-12);
    std::printf(
        "%-22s %5.2f s %6.1f ms %6.1f LUFS  peak %.2f  middle %5.0f Hz, %2.0f %% below 250, %2.0f %% above 2000  ends "
        "%.3f\n",
        name.c_str(), made.wave.seconds(), made.milliseconds, content::loudness(samples), peak, std::exp2(sum / weight),
        100 * deep / weight, 100 * sharp / weight, seam);
}

/// Loudness, peak and cost of whole songs; with a folder also as WAV and picture.
void hearSongs(const std::string& folder, const std::string& wanted) {
    // Shared by tunes and surroundings, so equal names in both lists still get different numbers.
    std::map<std::string, int> variants;
    auto hear = [&](const auto& piece) {
        // Counts before the filter below returns, so that a variant has the same number whatever
        // is wanted.
        const std::string name(piece.name), full = name + "-" + std::to_string(variants[name]++);
        // An empty wish takes everything, a bare name all its variants, and "name-1" just that
        // one.
        if (!wanted.empty() && full != wanted && name != wanted) return;
        content::Score score = content::perform(piece);
        std::vector<float> both(score.frames() * 2);
        const auto start = std::chrono::steady_clock::now();
        double slowest = 0;
        // 8192 frames of two channels. Reading in blocks shows the slowest one, which the total
        // time would hide.
        constexpr size_t block = 8192 * 2;
        for (size_t at = 0; at < both.size(); at += block) {
            const auto blockStart = std::chrono::steady_clock::now();
            // The score counts in frames, the buffer in single samples, hence at / 2. The last
            // block may be shorter.
            score.read(at / 2, std::span(both).subspan(at, std::min(block, both.size() - at)));
            slowest = std::max(
                slowest,
                std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - blockStart).count());
        }
        const double spent =
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
        // One channel for loudness and picture. The peak is taken from both sides before mixing,
        // since opposite signals cancel out in the middle.
        std::vector<float> middle(score.frames());
        float peak = 0;
        for (size_t i = 0; i < middle.size(); ++i) {
            middle[i] = 0.5f * (both[2 * i] + both[2 * i + 1]);
            peak = std::max({peak, std::abs(both[2 * i]), std::abs(both[2 * i + 1])});
        }
        double sum = 0;
        int parts = 0;
        // Averages the loudness of pieces of 4 s as power, not as dB: -10 and -20 give about
        // -12.6. What is left over at the end isn't counted: 10 s make two pieces.
        for (size_t at = 0; at + sampleRate * 4 < middle.size(); at += sampleRate * 4, ++parts)
            sum += std::pow(10.0, content::loudness(std::span(middle).subspan(at, sampleRate * 4)) / 10);
        const double seconds = static_cast<double>(score.frames()) / sampleRate;
        // The cost is scaled to 10 s of music: 30 ms for a song of 60 s prints as 5 ms.
        std::printf("%-26s %5.1f s  %5.1f ms per 10 s, slowest block %5.1f ms  %6.1f LUFS  peak %.2f\n", full.c_str(),
                    seconds, 10 * spent / seconds, slowest, 10 * std::log10(sum / parts), peak);
        if (folder.empty()) return;
        writeWav(folder + "/" + full + ".wav", both, 2);
        Image image(1600, 600);
        draw(image, 0, 0, 1600, 600, middle);
        platform::writePng(folder + "/" + full + ".png", image);
    };
    for (const content::Tune& tune : content::songBook()) hear(tune);
    for (const content::Surroundings& place : content::surroundings()) hear(place);
}

}  // namespace

int main(int count, char** arguments) {
    // Names each sound NAME/k, with k counting from 0 in the order of the table. The pointers are
    // used long after this loop, so the table has to outlive it.
    std::map<std::string, int> variants;
    std::vector<std::pair<std::string, const content::Sound*>> sounds;
    for (const content::Sound& sound : content::soundTable()) {
        const std::string name(sound.name);
        sounds.emplace_back(name + "/" + std::to_string(variants[name]++), &sound);
    }
    if (count < 2) {
        for (const auto& [name, sound] : sounds) printLine(name, make(*sound));
        hearSongs("", "");
        return 0;
    }
    const std::string folder = arguments[1];
    // Comes before any writing, as opening a file doesn't create its folder.
    std::filesystem::create_directories(folder);
    if (count > 2 && std::string(arguments[2]) == "--sheet") {
        constexpr int columns = 6, rows = 6, width = 300, height = 160;
        // 36 sounds fill a page: 100 of them make three, and the last keeps 8 empty places in the
        // background colour.
        for (size_t page = 0; page * columns * rows < sounds.size(); ++page) {
            Image image(columns * (width + 6), rows * (height + 6), {200, 60, 60});
            for (size_t i = 0; i < columns * rows && page * columns * rows + i < sounds.size(); ++i) {
                const auto& [name, sound] = sounds[page * columns * rows + i];
                draw(image, static_cast<int>(i % columns) * (width + 6), static_cast<int>(i / columns) * (height + 6),
                     width, height, make(*sound).wave.samples());
                // Prints the names in the same rows and columns as the pictures, which carry no
                // text.
                std::printf("%s%s", name.c_str(), i % columns == columns - 1 ? "\n" : "  ");
            }
            std::printf("\n\n");
            platform::writePng(folder + "/sheet" + std::to_string(page) + ".png", image);
        }
        return 0;
    }
    for (int i = 2; i < count; ++i) {
        std::string wanted = arguments[i];
        hearSongs(folder, wanted);
        // Only after the songs, which are compared with the name as typed: a bare name means all
        // variants of a song, but only the first of a sound.
        if (wanted.find('/') == std::string::npos) wanted += "/0";
        for (const auto& [name, sound] : sounds) {
            if (name != wanted) continue;
            const Made made = make(*sound);
            printLine(name, made);
            std::string file = folder + "/" + name;
            // The slash before the variant would mean a subfolder. Replacing starts behind the
            // folder, whose own slashes must stay: "out/a" and "horn/1" give "out/a/horn-1".
            std::replace(file.begin() + static_cast<long>(folder.size()) + 1, file.end(), '/', '-');
            writeWav(file + ".wav", made.wave.samples(), 1);
            Image image(1200, 600);
            draw(image, 0, 0, 1200, 600, made.wave.samples());
            platform::writePng(file + ".png", image);
        }
    }
}
