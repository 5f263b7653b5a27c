/*
 * Keeps the clips of a game and the time of its playing sources, and tells the sound card each
 * frame what can be heard. A source enters the playing list through play(); update() moves its
 * position on, works out gain and direction, and hands the device a list sorted by loudness. The
 * position is counted here and not read back from the card, so sounds also end on time without
 * one. Stopping only clears a flag, and the next update() takes the source off the list.
 */
#include "platform/audio/audio.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "platform/audio/audioDevice.h"
#include "platform/audio/audioSource.h"
#include "platform/engine.h"
#include "platform/log.h"

namespace platform {

const MixerGroup* AudioMixer::find(std::string_view text) const {
    const auto group = std::find_if(groups.begin(), groups.end(),
                                    [&](const MixerGroup& g) { return g.name.find(text) != std::string::npos; });
    return group == groups.end() ? nullptr : &*group;
}

Audio::Audio(Log& log) : log_(log) {}
Audio::~Audio() = default;

void Audio::add(AudioClip clip) {
    clips_.push_back(std::make_unique<AudioClip>(std::move(clip)));
    // Clips added before open() are prepared there instead. The device keeps the pointer, which
    // stays valid as the list grows because each clip has its own allocation.
    if (device_ && !clips_.back()->streamed) device_->prepare(*clips_.back());
}

const AudioClip* Audio::clip(std::string_view name, size_t variant) const {
    for (const auto& clip : clips_)
        if (clip->name == name && variant-- == 0) return clip.get();
    log_.once(Log::Level::warning, "no sound named " + std::string(name));
    return nullptr;
}

std::vector<const AudioClip*> Audio::clips(std::string_view name) const {
    std::vector<const AudioClip*> found;
    for (const auto& clip : clips_)
        if (clip->name == name) found.push_back(clip.get());
    return found;
}

const AudioMixer* Audio::mixer(std::string_view path) const {
    return path == mixer_.path ? &mixer_ : nullptr;
}

bool Audio::open() {
    device_ = AudioDevice::open();
    if (!device_) {
        log_.warning("no sound card: the game is silent");
        return false;
    }
    for (const auto& clip : clips_)
        if (!clip->streamed) device_->prepare(*clip);
    return true;
}

float Audio::gainOf(const AudioSource& source) const {
    if (source.mute) return 0;
    float gain =
        volume.value() * std::clamp(source.volume, 0.0f, 1.0f) * (source.output ? source.output->volume : 1.0f);
    if (source.spatialBlend > 0 && listener_) {
        // Falls off gently near the ears and is gone at the longest distance, however little of it comes from a place.
        const float distance = glm::length(source.object().position() - listener_->object().position());
        const float near = std::clamp(1.0f - distance / std::max(source.maxDistance, 0.01f), 0.0f, 1.0f);
        const float fall = near * near;
        // The last factor fades the final fifth of the range: at 18 of 20 units near is 0.1, so
        // even a half-spatial source drops from 0.505 to 0.25.
        gain *= (fall + (1.0f - fall) * (1.0f - source.spatialBlend)) * std::min(1.0f, 5.0f * near);
    }
    return gain;
}

void Audio::update(float realSeconds) {
    std::vector<AudioDevice::Heard> heard;
    std::erase_if(playing_, [&](const Ref<AudioSource>& reference) {
        AudioSource* source = reference;
        if (!source) return true;
        // The assignment yields false, so this clears the flag and returns true to erase the
        // entry.
        if (!source->playing_) return !(source->listed_ = false);
        const auto end = static_cast<double>(source->clip ? source->clip->samples : 0);
        source->position_ += static_cast<double>(std::max(source->pitch, 0.0f) * realSeconds * AudioClip::rate);
        if (source->position_ >= end) {
            // Without a clip the end is 0, and fmod by it would give NaN.
            if (!source->loop || end == 0) {
                source->stop();
                return !(source->listed_ = false);
            }
            source->position_ = std::fmod(source->position_, end);
        }
        if (!device_) return false;
        const float gain = gainOf(*source);
        // Stays listed and keeps its time, but takes up none of the card's few voices.
        if (gain < 0.001f || source->pitch < 0.01f) return false;
        vec3 direction(0, 0, 1);
        if (source->spatialBlend > 0 && listener_) {
            const SceneObject& ears = listener_->view ? *listener_->view : listener_->object();
            const vec3 way = source->object().position() - listener_->object().position();
            // Close by, a sound fills both ears.
            const vec3 from =
                vec3(glm::dot(way, ears.right()), glm::dot(way, ears.up()), glm::dot(way, ears.forward())) /
                std::max(glm::length(way), 3.0f);
            direction = direction * (1.0f - source->spatialBlend) + from * source->spatialBlend;
        }
        heard.push_back({source, source->clip, source->restarts_, source->samplePosition(), gain, source->pitch,
                         source->loop, direction});
        return false;
    });
    if (!device_) return;
    // The device serves only the front of the list, so the loudest must come first.
    std::stable_sort(heard.begin(), heard.end(), [](const auto& a, const auto& b) { return a.gain > b.gain; });
    device_->hear(heard);
    device_->setEcho(listener_ ? listener_->echo : 0);
}

void AudioSource::play() {
    if (!clip || !isLive()) return;
    position_ = 0;
    // The device compares this count to tell a new start from a sound that goes on.
    ++restarts_;
    playing_ = true;
    if (!listed_) engine().audio.playing_.push_back(this);
    listed_ = true;
}

void AudioSource::play(const AudioClip* newClip) {
    clip = newClip;
    // Needed for a null clip, where play() returns early and the old sound would run on.
    stop();
    play();
}

void AudioSource::stop() {
    playing_ = false;
    position_ = 0;
}

void AudioSource::setSamplePosition(size_t position) {
    position_ = static_cast<double>(clip && position >= clip->samples ? 0 : position);
    ++restarts_;
}

void AudioSource::onEnable() {
    if (playOnEnable) play();
}
void AudioSource::onDisable() {
    stop();
}

void AudioListener::onEnable() {
    engine().audio.listener_ = this;
}

}  // namespace platform
