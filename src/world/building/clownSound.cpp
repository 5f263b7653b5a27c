/*
 * Plays a random clip every 4 to 7 seconds: playSound books its own next call. The chain ends when
 * the game is over.
 */
#include "world/building/clownSound.h"

#include "core/run.h"
#include "platform/audio/audioSource.h"

namespace game {

void clownSound::onEnable() {
    // A call still pending from before would otherwise run as a second chain.
    cancelDelayed();
    playLater();
}

void clownSound::playLater() {
    constexpr int shortest = 4, longest = 7;  // s
    delay(&clownSound::playSound, static_cast<float>(engine().random.range(shortest, longest + 1)));
}

void clownSound::playSound() {
    auto* manager = find<Run>("gameManager");
    if (manager && manager->isGameOver) return;
    int next = getRI();
    if (auto* source = get<platform::AudioSource>(); source && next >= 0) source->play(sound[next]);
    playLater();
}

int clownSound::getRI() {
    const int count = static_cast<int>(sound.size());
    if (count < 2) return lastInt = count - 1;
    bool isKnown = lastInt >= 0 && lastInt < count;
    // With 4 clips and number 1 played last it draws 0 to 2, and 1 and 2 move up to 2 and 3.
    int next = engine().random.range(0, isKnown ? count - 1 : count);
    if (isKnown && next >= lastInt) ++next;  // all but the last one
    return lastInt = next;
}

}  // namespace game
