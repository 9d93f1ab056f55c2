#pragma once

#include "tools/soundmaker/Recipe.h"
#include "tools/soundmaker/Sound.h"
#include "tools/voicemaker/Script.h"

// Returns a text as the speaker says it, at the sound maker's rate and with its peak at 1. Throws std::runtime_error.
std::vector<float> Speak(const Speaker& speaker, const std::string& text, const std::filesystem::path& scratch);

// Speech as it comes out of a radio. The recipe gives saturation and loudness; its own sound closes the call.
inline constexpr int RadioRate = 16000;  // samples a second: all that a radio lets through, in a fraction of the bytes
Sound ThroughRadio(std::vector<float> speech, const Recipe& radio);
