#include "game/foundation/options/GameDataModes.h"

#include <algorithm>

#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/link/profile/ProfileOperations.h"

std::vector<GameDataModes::GameMode> GameDataModes::gameModes;

void GameDataModes::Mode(GameMode mode) {
    // Until a new player has finished the tutorial battle he fights without a team, where the server allows that.
    if (!ProfileInfo::IsBattleTutorialCompleted()) mode = GameMode::Deathmatch;
    const bool isAllowed = std::find(gameModes.begin(), gameModes.end(), mode) != gameModes.end();
    if (mode == GameMode::Unknown || !isAllowed) mode = gameModes.empty() ? DefaultGameMode() : gameModes.front();

    if (mode == gameMode) return;
    gameMode = mode;
    Dispatcher::Send(EventId::GameModeChanged);
}

std::string GameDataModes::GameModeLocalizationKey() {
    return Format("lbl{0}Mode", gameMode);
}
