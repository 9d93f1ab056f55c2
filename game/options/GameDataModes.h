#pragma once

#include <string>
#include <vector>

#include "engine/base/Enum.h"

// How battles are played. Part of GameData.
struct GameDataModes {
    INNER_ENUM(GameMode, Unknown, Deathmatch, Team)

    static std::vector<GameMode> gameModes;  // those that the server allows

    static GameMode Mode() { return gameMode; }
    static void Mode(GameMode mode);  // a mode that isn't allowed becomes the first allowed one; a change is announced
    static GameMode DefaultGameMode() { return GameMode::Deathmatch; }
    static bool IsMode(GameMode mode) { return gameMode == mode; }
    static bool IsTeamMode() { return IsMode(GameMode::Team); }
    static std::string GameModeLocalizationKey();

private:
    static inline GameMode gameMode = GameMode::Deathmatch;
};
