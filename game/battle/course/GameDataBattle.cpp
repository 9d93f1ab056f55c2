#include "game/battle/course/GameDataBattle.h"

#include <algorithm>
#include <set>

#include "engine/device/Log.h"
#include "engine/net/RealtimeClient.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/JsonPrefs.h"

int GameData::MaxPing() {
    return Realtime().IsMaster() ? maxMasterPing : maxPing;
}

namespace {
void LoadSpecialCountries(const Json* list) {  // whose players get teams of their own
    if (!list) return Log::Error("Special countries list is null");
    std::set<std::string> countries;
    for (const Json& one : *list) countries.insert(Lowered(FromJson<std::string>(one).value_or("")));
    ProfileInfo::fromSpecialCountry = countries.contains(ProfileInfo::CountryCode());
    Matchmaking::MatchMaker::SetSpecialCountries(std::move(countries));
}

void ReadBattleService(const JsonPrefs& data) {
    const std::string region = data.ValueString("region");
    for (const RegionServer& known : Realtime().regions)
        if (known.code == region) Realtime().preferredRegion = region;

    GameData::AllowBackgroundConnection = data.ValueBool("allowBackgroundConnection");
    // A message passes two connections, to the server and from it. Each may lose it once, and repeat it after a round trip. So each takes
    // up to two round trips, which makes four. A round trip takes no longer than a connection may be silent, or than the highest ping.
    Realtime().longestWay = 4 * std::max(RoomLimits::silence, std::max(GameData::maxPing, GameData::maxMasterPing) / 1000.0);
    if (GameData::AllowBackgroundConnection) Realtime().backgroundTimeout = data.ValueFloat("backgroundTimeout", 60);
}
}

void GameData::ReadBattleOptions(const JsonPrefs& options) {
    const JsonPrefs data(options.ValueObjectDict("GameData"));
    data.Read("maxPlayers", maxPlayers);
    data.Read("respawnTime", respawnTime);
    data.Read("minPlayersForBattleStart", minPlayersForBattleStart);
    data.Read("maxInactivityTime", maxInactivityTime);
    data.Read("battleDuration", BattleDuration);
    data.Read("maxPing", maxPing);
    data.Read("maxMasterPing", maxMasterPing);
    data.Read("pingDetectionPeriod", pingDetectionPeriod);
    data.Read("pingDetectionInterval", pingDetectionInterval);
    data.Read("battleRoomLifetime", BattleRoomLifetime);
    data.Read("prolongTimeAddition", ProlongTimeAddition);
    data.Read("goldRushMinTime", GoldRushMinTime);
    data.Read("isProlongTimeEnabled", IsProlongTimeEnabled);
    // Without an option of its own, the gold rush is on if prolonging is.
    IsGoldRushEnabled = data.ValueBool("isGoldRushEnabled", IsProlongTimeEnabled);
    data.Read("prolongTimeShow", ProlongTimeShow);
    data.Read("hastenPrice", hastenPrice);
    data.Read("shellHitSyncInterval", shellHitSyncInterval);
    data.Read("isReconnectEnabled", isReconnectEnabled);
    data.Read("reconnectTimeout", reconnectTimeout);
    data.Read("critDamageRatio", critDamageRatio);
    data.Read("normDamageRatio", normDamageRatio);
    data.Read("isConsumableEnabled", isConsumableEnabled);
    if (!isConsumableEnabled) GUIPager::disabledDynamicPages.insert("ConsumablesPage");
    data.Read("divideMobilePlayers", divideMobilePlayers);
    data.Read("speedRatio", speedRatio);
    data.Read("odometerRatio", odometerRatio);

    Matchmaking::MatchMaker::SetMatchmakerRules(options.ValueObjectList("MatchmakerSettings/rules", nullptr));
    if (options.Contains("MatchmakerSettings/specialCountries"))
        LoadSpecialCountries(options.ValueObjectList("MatchmakerSettings/specialCountries", nullptr));
    else
        Log::Info("There is no special countries section in matchmaker settings");
    if (const Json* service = options.ValueObjectDict("PhotonSettings", nullptr)) ReadBattleService(JsonPrefs(*service));
}
