#pragma once

#include <string_view>

#include "content/sounds/wave.h"

namespace content {

/// Somebody who can speak, without any language.
struct Speaker {
    float hz = 120;        ///< middle pitch
    float head = 1;        ///< size: above 1 larger than a man, 0.85 a woman
    float rough = 0.1f;    ///< strain in the throat
    float breath = 0.08f;  ///< air that escapes
    float melody = 0.25f;  ///< how far stressed syllables rise
};

/// Sounds of speech over `seconds`: vowels a e i o u (capitals are stressed, a doubled one lasts longer), soft
/// consonants b d g l m n r v w, sharp ones p t k s f h, and a blank for a short rest.
/// `slope` is how far the pitch has moved at the end: 0.8 a statement, 1.3 a question.
Wave speak(float seconds, const Speaker& speaker, std::string_view sounds, float slope = 0.85f);

/// Through a loudspeaker on a car roof.
Wave megaphone(Wave wave);

namespace vowels {
constexpr Vowel a{{730, 1090, 2440}, {1, 0.6f, 0.25f}};
constexpr Vowel e{{530, 1840, 2480}, {1, 0.5f, 0.3f}};
constexpr Vowel i{{270, 2290, 3010}, {1, 0.4f, 0.3f}};
constexpr Vowel o{{500, 840, 2410}, {1, 0.5f, 0.12f}};
constexpr Vowel u{{300, 870, 2240}, {1, 0.3f, 0.08f}};
constexpr Vowel closed{{240, 950, 2200}, {0.7f, 0.08f, 0.03f}};  ///< m, n and the like
}  // namespace vowels

}  // namespace content
