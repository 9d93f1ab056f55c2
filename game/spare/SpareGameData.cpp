#include "game/spare/SpareGameData.h"

#include <regex>

#include "engine/device/Device.h"
#include "game/foundation/tools/DT.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/options/Interface.h"

bool GameData::IsGameWithoutFlags(Game source) {
    return ClearGameFlags(source) == source;
}

Game GameData::GetGameForPlatform(Game source, Game platform) {
    const Game edition = ClearGameFlags(source);
    if (platform == Game::Undefined || platform == Game::AmazonBuild || platform == Game::XiaomiBuild) return edition | platform;
    DT::LogError("CANT ADD {0} to {1}. RESULT WILL BE MEANINGLESS!", platform, source);
    return edition;
}

Game GameData::InterfaceToGame(Interface interface) {
    return FromString<Game>(ToString(interface)).value_or(Game::Undefined);
}

std::string GameData::GetForcedGUID() {
    return instance ? instance->forcedGUID : "";
}

bool GameData::DeviceHasHyroscope() {
    return Device::Handheld();
}

bool GameData::isAndroidGingerBread() {
    static const std::regex gingerBread("Android.*?2\\.3\\.\\d");
    return std::regex_search(Device::SystemFacts().operatingSystem, gingerBread);
}

bool EnumExtensions::IsGame(Game source, Game requiredMode) {
    return bool(source & requiredMode);
}
