#pragma once

#include "tools/musicmaker/Score.h"
#include "tools/soundmaker/Sound.h"

// Plays a score on the instruments of a soundfont, and masters it: as loud as its kind, with no peak above -1 dB.
Sound Perform(const Score& score, const std::filesystem::path& soundfont);
