#pragma once

#include "platform/audio/audio.h"
#include "platform/scene/component.h"

namespace platform {

/// Plays a clip, from its object's place or the same everywhere. Falls silent when it is switched off.
class AudioSource : public Component {
public:
    const AudioClip* clip = nullptr;
    float volume = 1;        ///< 0..1
    float pitch = 1;         ///< speed of playing; 0 holds the sound
    float spatialBlend = 0;  ///< 0 the same everywhere, 1 from the object's place
    float maxDistance = 35;  ///< units, where a sound from a place can no longer be heard
    bool loop = false;
    bool mute = false;          ///< plays on unheard
    bool playOnEnable = false;  ///< starts whenever the source is switched on
    const MixerGroup* output = nullptr;

    void play();  ///< from the start
    void play(const AudioClip* newClip);
    void stop();
    bool isPlaying() const { return playing_; }

    size_t samplePosition() const { return static_cast<size_t>(position_); }  ///< frames
    void setSamplePosition(size_t position);  ///< while it plays; beyond the end counts as the start

    void onEnable() override;
    void onDisable() override;

private:
    friend class Audio;

    bool playing_ = false;
    bool listed_ = false;    // among those that Audio moves on
    double position_ = 0;    // frames
    unsigned restarts_ = 0;  // tells the device that the sound jumped
};

/// Where the game is heard from: its object's place.
class AudioListener : public Component {
public:
    Ref<SceneObject> view;  ///< whose left and right are the player's, such as the camera; none: the object itself
    float echo = 0;         ///< 0..1: how much the walls around throw back

    void onEnable() override;
};

}  // namespace platform
