#include "game/link/profile/GameDataModes.h"

#include <algorithm>

#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/JsonPrefs.h"

static GameData::GameMode gameMode = GameData::GameMode::Deathmatch;

GameData::GameMode GameData::Mode() {
    return gameMode;
}

void GameData::Mode(GameMode mode) {
    const bool isAllowed = std::find(gameModes.begin(), gameModes.end(), mode) != gameModes.end();
    if (mode == GameMode::Unknown || !isAllowed) mode = gameModes.empty() ? DefaultGameMode() : gameModes.front();
    // The tutorial battle has no teams, whatever the server allows.
    if (!ProfileInfo::IsBattleTutorialCompleted()) mode = GameMode::Deathmatch;

    if (mode == gameMode) return;
    gameMode = mode;
    Dispatcher::Send(EventId::GameModeChanged);
}

std::string GameData::GameModeLocalizationKey() {
    return Format("lbl{0}Mode", gameMode);
}

void GameData::ReadModes(const JsonPrefs& options) {
    gameModes.clear();
    for (auto& [name, isAllowed] : options.ValueObjectDict("GameData/gameModes").items()) {
        const auto mode = HelpTools::GetParsedEnumValue(name, GameMode::Unknown);
        if (mode != GameMode::Unknown && FromJson<bool>(isAllowed).value_or(false)) gameModes.push_back(mode);
    }
    if (gameModes.empty()) gameModes.push_back(DefaultGameMode());
}
