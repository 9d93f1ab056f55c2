#pragma once

#include <string>
#include <vector>

#include "engine/base/Enum.h"

class JsonPrefs;

// How battles are played.
namespace GameData {
ENUM(GameMode, Unknown, Deathmatch, Team)

inline std::vector<GameMode> gameModes;  // those that the server allows

GameMode Mode();
void Mode(GameMode mode);  // a mode that isn't allowed becomes the first allowed one; a change is announced
inline GameMode DefaultGameMode() {
    return GameMode::Deathmatch;
}
inline bool IsMode(GameMode mode) {
    return Mode() == mode;
}
inline bool IsTeamMode() {
    return IsMode(GameMode::Team);
}
std::string GameModeLocalizationKey();

void ReadModes(const JsonPrefs& options);
}
