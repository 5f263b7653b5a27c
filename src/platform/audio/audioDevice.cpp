#include "platform/audio/audioDevice.h"

#define AL_ALEXT_PROTOTYPES  // the effects, too, are called by name
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <optional>
#include <thread>
#include <utility>

namespace platform {

namespace {

constexpr size_t voiceCount = 48;
constexpr size_t blockFrames = 8192;  ///< of a streamed clip; four of them wait in the queue
constexpr size_t blocks = 4;

/// The rules keep the volume at a half while the player drives; a limiter holds the loud moments on foot.
const float masterGain = 3 * std::pow(10.0f, AudioClip::headroom / 20);

/// Reads frames of a clip into a buffer of the sound card.
void fill(ALuint buffer, const AudioClip& clip, size_t from, size_t frames, int take = 0) {
    std::vector<float> samples(frames * static_cast<size_t>(clip.channels));
    clip.read(from, samples, take);
    std::vector<int16_t> words(samples.size());
    std::transform(samples.begin(), samples.end(), words.begin(),
                   [](float sample) { return static_cast<int16_t>(std::clamp(sample, -1.0f, 1.0f) * 32767.0f); });
    alBufferData(buffer, clip.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, words.data(),
                 static_cast<ALsizei>(words.size() * sizeof(int16_t)), AudioClip::rate);
}

/// The samples of a short clip.
struct Takes {
    std::vector<ALuint> buffers;
    size_t next = 0;

    ALuint pick() { return buffers[next++ % buffers.size()]; }
};

/// One of the few sounds that the card plays at once.
struct Voice {
    ALuint name = 0;
    const void* source = nullptr;  ///< who has it; null when free
    const AudioClip* clip = nullptr;
    unsigned restarts = 0;
    bool loop = false;
    bool started = false;
    bool leaving = false;  ///< silenced, to be stopped in the next frame: an abrupt stop clicks
    bool kept = false;     ///< heard in this frame
    size_t next = 0;       ///< frame that a streamed clip is read from next
    std::array<ALuint, blocks> buffers{};
    std::vector<ALuint> spare;  ///< those of its buffers that wait for samples
};

/// What walls throw back. Silent where the sound system has no effects.
class Echo {
public:
    explicit Echo(ALCdevice* device) : exists_(alcIsExtensionPresent(device, "ALC_EXT_EFX")) {
        if (!exists_) return;
        alGenEffects(1, &effect_);
        alEffecti(effect_, AL_EFFECT_TYPE, AL_EFFECT_REVERB);
        alEffectf(effect_, AL_REVERB_DECAY_TIME, 1.7f);
        alEffectf(effect_, AL_REVERB_REFLECTIONS_GAIN, 0.9f);
        alEffectf(effect_, AL_REVERB_REFLECTIONS_DELAY, 0.07f);  // s: houses 12 m to either side
        alEffectf(effect_, AL_REVERB_LATE_REVERB_DELAY, 0.05f);
        alGenAuxiliaryEffectSlots(1, &slot_);
        alAuxiliaryEffectSloti(slot_, AL_EFFECTSLOT_EFFECT, static_cast<ALint>(effect_));
        setShare(0);
    }
    ~Echo() {
        if (!exists_) return;
        alDeleteAuxiliaryEffectSlots(1, &slot_);
        alDeleteEffects(1, &effect_);
    }
    Echo(const Echo&) = delete;

    void setShare(float share) {
        if (exists_ && share != std::exchange(share_, share)) alAuxiliaryEffectSlotf(slot_, AL_EFFECTSLOT_GAIN, share);
    }
    void take(ALuint voice, bool takesPart) const {
        const ALuint slot = takesPart ? slot_ : AL_EFFECTSLOT_NULL;
        if (exists_) alSource3i(voice, AL_AUXILIARY_SEND_FILTER, static_cast<ALint>(slot), 0, AL_FILTER_NULL);
    }

private:
    bool exists_;
    ALuint effect_ = 0, slot_ = 0;
    float share_ = -1;
};

class OpenDevice : public AudioDevice {
public:
    OpenDevice(ALCdevice* device, ALCcontext* context) : device_(device), context_(context) {
        alDistanceModel(AL_NONE);  // the gains that arrive already hold the distance
        alListenerf(AL_GAIN, masterGain);
        for (Voice& voice : voices_) {
            alGenSources(1, &voice.name);
            alSourcei(voice.name, AL_SOURCE_RELATIVE, AL_TRUE);
            alGenBuffers(blocks, voice.buffers.data());
        }
        echo_.emplace(device);
        worker_ = std::jthread([this](std::stop_token stop) { work(stop); });
    }

    ~OpenDevice() override {
        {
            const std::lock_guard lock(mutex_);  // else it could fall asleep between its look and the call
            worker_.request_stop();
            wake_.notify_all();
        }
        worker_.join();
        for (Voice& voice : voices_) {
            alSourceStop(voice.name);
            alDeleteSources(1, &voice.name);
            alDeleteBuffers(blocks, voice.buffers.data());
        }
        for (auto& [clip, takes] : ready_)
            alDeleteBuffers(static_cast<ALsizei>(takes.buffers.size()), takes.buffers.data());
        echo_.reset();
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(context_);
        alcCloseDevice(device_);
    }

    void prepare(const AudioClip& clip) override {
        const std::lock_guard lock(mutex_);
        wanted_.push_back(&clip);
        wake_.notify_one();
    }

    void setEcho(float share) override { echo_->setShare(share); }

    void hear(const std::vector<Heard>& sources) override {
        const std::lock_guard lock(mutex_);
        const size_t count = std::min(sources.size(), voiceCount);
        for (Voice& voice : voices_) voice.kept = false;
        std::array<Voice*, voiceCount> found{};
        for (size_t i = 0; i < count; ++i) {
            const Heard& heard = sources[i];
            const auto voice = std::find_if(voices_.begin(), voices_.end(), [&](const Voice& v) {
                return v.source == heard.source && v.restarts == heard.restarts && v.clip == heard.clip && !v.leaving;
            });
            if (voice == voices_.end()) continue;
            found[i] = &*voice;
            voice->kept = true;
        }
        for (Voice& voice : voices_)
            if (voice.source && !voice.kept) leave(voice);
        for (size_t i = 0; i < count; ++i) {
            if (!found[i]) {
                const auto voice =
                    std::find_if(voices_.begin(), voices_.end(), [](const Voice& v) { return !v.source; });
                if (voice == voices_.end()) break;
                take(*(found[i] = &*voice), sources[i]);
            }
            adjust(*found[i], sources[i]);
        }
    }

private:
    void leave(Voice& voice) {
        if (!voice.leaving && voice.started) {
            alSourcef(voice.name, AL_GAIN, 0);
            voice.leaving = true;
            return;
        }
        alSourceStop(voice.name);
        alSourcei(voice.name, AL_BUFFER, 0);
        voice.source = nullptr;
        voice.leaving = voice.started = false;
    }

    void take(Voice& voice, const Heard& heard) {
        voice.source = heard.source;
        voice.clip = heard.clip;
        voice.restarts = heard.restarts;
        voice.loop = heard.loop;
        voice.next = heard.position;
        echo_->take(voice.name, heard.clip->channels == 1);
        voice.spare.assign(voice.buffers.begin(), voice.buffers.end());
        if (!heard.clip->streamed && !ready_.contains(heard.clip)) wanted_.push_front(heard.clip);
        wake_.notify_one();
    }

    void adjust(Voice& voice, const Heard& heard) {
        alSourcef(voice.name, AL_GAIN, heard.gain);
        alSourcef(voice.name, AL_PITCH, heard.pitch);
        alSource3f(voice.name, AL_POSITION, heard.direction.x, heard.direction.y, -heard.direction.z);
        if (voice.started || heard.clip->streamed) return;
        const auto takes = ready_.find(heard.clip);
        if (takes == ready_.end()) return;
        alSourcei(voice.name, AL_BUFFER, static_cast<ALint>(takes->second.pick()));
        alSourcei(voice.name, AL_LOOPING, heard.loop);
        // A sound that has just begun keeps its first moment, even when its samples came a little late. Loops have
        // none: they begin anywhere, else three helicopters that come together would be one that is three times as
        // loud.
        const size_t apart = static_cast<size_t>(&voice - voices_.data()) * 29 % voiceCount;
        const size_t position = heard.position + (heard.loop ? apart * heard.clip->samples / voiceCount : 0);
        if (heard.loop || position > AudioClip::rate / 5)
            alSourcei(voice.name, AL_SAMPLE_OFFSET, static_cast<ALint>(position % heard.clip->samples));
        alSourcePlay(voice.name);
        voice.started = true;
    }

    /// The audio thread: keeps streamed clips supplied, and else makes the samples of short ones.
    void work(const std::stop_token& stop) {
        std::unique_lock lock(mutex_);
        while (!stop.stop_requested()) {
            if (feedStreams(lock)) continue;
            if (!wanted_.empty()) {
                const AudioClip* clip = wanted_.front();
                wanted_.pop_front();
                if (ready_.contains(clip)) continue;
                lock.unlock();
                Takes takes{std::vector<ALuint>(static_cast<size_t>(clip->takes))};
                alGenBuffers(clip->takes, takes.buffers.data());
                for (int take = 0; take < clip->takes; ++take)
                    fill(takes.buffers[static_cast<size_t>(take)], *clip, 0, clip->samples, take);
                lock.lock();
                ready_[clip] = std::move(takes);
                continue;
            }
            const bool streaming = std::any_of(voices_.begin(), voices_.end(),
                                               [](const Voice& v) { return v.source && v.clip->streamed; });
            if (streaming)
                wake_.wait_for(lock, std::chrono::milliseconds(40));
            else
                wake_.wait(lock);
        }
    }

    /// Gives one block to a stream that has room for it; false when all are supplied.
    bool feedStreams(std::unique_lock<std::mutex>& lock) {
        for (Voice& voice : voices_) {
            if (!voice.source || !voice.clip->streamed || voice.leaving) continue;
            ALint played = 0;
            alGetSourcei(voice.name, AL_BUFFERS_PROCESSED, &played);
            for (; voice.started && played > 0; --played) {
                ALuint buffer = 0;
                alSourceUnqueueBuffers(voice.name, 1, &buffer);
                voice.spare.push_back(buffer);
            }
            const AudioClip& clip = *voice.clip;
            if (voice.loop && voice.next >= clip.samples) voice.next = 0;
            if (voice.spare.empty() || voice.next >= clip.samples) continue;

            const void* source = voice.source;
            const unsigned restarts = voice.restarts;
            const size_t from = voice.next, frames = std::min(blockFrames, clip.samples - from);
            const ALuint buffer = voice.spare.back();
            lock.unlock();
            fill(buffer, clip, from, frames);
            lock.lock();
            if (voice.source != source || voice.restarts != restarts || voice.leaving) return true;
            voice.spare.pop_back();
            voice.next = from + frames;
            alSourceQueueBuffers(voice.name, 1, &buffer);
            ALint state = 0;
            alGetSourcei(voice.name, AL_SOURCE_STATE, &state);
            if (state != AL_PLAYING) alSourcePlay(voice.name);
            voice.started = true;
            return true;
        }
        return false;
    }

    ALCdevice* device_;
    ALCcontext* context_;
    std::array<Voice, voiceCount> voices_;
    std::map<const AudioClip*, Takes> ready_;
    std::deque<const AudioClip*> wanted_;
    std::optional<Echo> echo_;
    std::mutex mutex_;
    std::condition_variable wake_;
    std::jthread worker_;
};

}  // namespace

std::unique_ptr<AudioDevice> AudioDevice::open() {
    ALCdevice* device = alcOpenDevice(nullptr);
    if (!device) return nullptr;
    const ALCint wishes[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
    ALCcontext* context =
        alcCreateContext(device, alcIsExtensionPresent(device, "ALC_SOFT_output_limiter") ? wishes : nullptr);
    if (!context || !alcMakeContextCurrent(context)) {
        if (context) alcDestroyContext(context);
        alcCloseDevice(device);
        return nullptr;
    }
    return std::make_unique<OpenDevice>(device, context);
}

}  // namespace platform
