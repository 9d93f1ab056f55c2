#include "game/options/GameDataModes.h"

#include <algorithm>

#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/link/profile/ProfileOperations.h"

std::vector<GameDataModes::GameMode> GameDataModes::gameModes;

void GameDataModes::Mode(GameMode mode) {
    const bool isAllowed = std::find(gameModes.begin(), gameModes.end(), mode) != gameModes.end();
    if (mode == GameMode::Unknown || !isAllowed) mode = gameModes.empty() ? DefaultGameMode() : gameModes.front();
    // The tutorial battle has no teams, whatever the server allows.
    if (!ProfileInfo::IsBattleTutorialCompleted()) mode = GameMode::Deathmatch;

    if (mode == gameMode) return;
    gameMode = mode;
    Dispatcher::Send(EventId::GameModeChanged);
}

std::string GameDataModes::GameModeLocalizationKey() {
    return Format("lbl{0}Mode", gameMode);
}
