#include "engine/host/Host.h"
#include "engine/net/RealtimeClient.h"
#include "engine/sound/AudioClip.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/gui/windows/SceneChange.h"
#include "game/hangar/maps/MapFramesCreator.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/catalogue/MapInfo.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/profile/UserVehicle.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/services/ads/ThirdPartyAdsManager.h"
#include "game/shop/fuel/RefillGasTank.h"
#include "game/shop/vehicles/VehicleShop.h"
#include "game/sound/VoiceEventKey.h"

// From the hangar into a battle.

static void RequireVoice(VoiceEventKey voice) {
    Dispatcher::Send(EventId::VoiceRequired, EventInfo_I(voice));
}

// New players can't choose a map yet: they go straight to the first one.
void HangarController::GoToBattle() {
    constexpr int levelForMapSelection = 2;
    if (ProfileInfo::Level() >= levelForMapSelection) {
        GUIPager::SetActivePage(MapFramesCreator::PAGE);
        return RequireVoice(VoiceEventKey::MapSelection);
    }
    if (GameData::availableMapsDic.empty()) return DT::LogError("No map is open to the player!");
    EnterBattle(GameData::availableMapsDic.begin()->first);
}

void HangarController::EnterBattle(MapId map) {
    if (isBattleEntering) return;

    // A vehicle bought in a newer version of the game can't be driven in this one. The shop says so, and has the player's other vehicles.
    if (const auto vehicle = ProfileInfo::InstalledVehicleInfo(); vehicle && vehicle->isComingSoon)
        return GUIPager::SetActivePage(VehicleShop::PageName);

    // 1. Choose the map. The random map, which is never in `availableMapsDic`, has its own price in fuel, whichever map it leads to.
    const auto wanted = GameData::allMapsDic.find(map);
    if (wanted != GameData::allMapsDic.end() && map == MapId::random_map && !GameData::availableMapsDic.empty())
        map = (GameData::availableMapsDic.begin() + MiscTools::RandomBelow(int(GameData::availableMapsDic.size())))->first;
    // It is still the random map if no other is open to the player.
    if (wanted == GameData::allMapsDic.end() || map == MapId::random_map || !GameData::allMapsDic.contains(map))
        return DT::LogError("The map {0} is not found in server data!", map);
    DT::Log(wanted->first == MapId::random_map ? "Go to map {0}, Chosen random map" : "Go to map {0}", map);

    // 2. Check the fuel. The battle tutorial doesn't use any, but the player must have enough all the same.
    const int fuelRequired = wanted->second->fuelRequired;
    if (fuelRequired > ProfileInfo::Fuel()) {
        RefillGasTank::instance->ShowRefillGasTankWindow();
        return RequireVoice(VoiceEventKey::NotEnoughFuel);
    }
    ProfileInfo::FuelRequired = ProfileInfo::IsBattleTutorialCompleted() ? fuelRequired : 0;

    isBattleEntering = true;                                               // until this hangar's scene ends
    Run(BattleEntering(map));                                              // sets OfflineMode before its first wait
    if (!Realtime().OfflineMode()) GameManager::Instance->ConnectToNet();  // while the sound plays and the battle loads
}

Routine HangarController::BattleEntering(MapId map) {
    const bool isTutorial = ProfileInfo::IsBattleTutorial();
    Realtime().OfflineMode(isTutorial || Host::Options().offline);

    // Handlers of this event change the profile, so it is saved after them.
    Dispatcher::Send(EventId::WentToBattle);
    BattleStatisticsManager::ResetBattleStats();
    GameManager::SetMainVehicle(GetVehicleForBattle());
    BravikSplashScreen::SetActive(true, /*showLabels=*/true);
    BravikSplashScreen::SetActiveWaitingIndicator(true);
    ProfileInfo::SaveToServer();

    if (toBattleSound && !isTutorial) {
        PlaySound(toBattleSound);
        co_await Seconds(toBattleSound->Length());
    }
    ThirdPartyAdsManager::Show(AdsShowingMode::BeforeBattle, {this, [map] { SceneChange::LoadScene(ToString(map)); }});
}

// The battle tutorial lends the player a vehicle. In Nortage it comes with all its modules and a camouflage.
UserVehicle HangarController::GetVehicleForBattle() {
    if (!ProfileInfo::IsBattleTutorial()) return {ProfileInfo::InstalledVehicle(), ProfileInfo::InstalledVehicleUpgrades()};
    const int id = GameData::CurrentTutorialVehicleId();
    if (!GameData::IsGame(Game::Nortage)) return {id};
    auto upgrades = Shared<VehicleUpgrades>::Make(VehicleUpgrades::GetFullModuleUpgrades(id));
    upgrades->SetCamouflageById(GameData::CurrentTutorialCamoId());
    return {id, upgrades};
}
