#include "game/link/profile/ProfileSections.h"

#include "engine/device/Log.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/EnumExtensions.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/link/catalogue/BankKits.h"
#include "game/link/catalogue/BravikProduct.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/ConsumableProfileData.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/UserVehicle.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/options/GameDataEditions.h"

namespace ProfileInfo {
void GetVehiclesFromDict(const Json* tanks) {
    if (!tanks || tanks->empty()) return Log::Error("No user vehicles loaded");

    vehicleUpgrades.clear();
    for (const auto& [key, record] : tanks->items()) {
        const auto id = FromJson<int>(Json(key));
        if (id)
            vehicleUpgrades[*id] = Shared<VehicleUpgrades>::Make(VehicleUpgrades::FromDictionary(record));
        else
            Log::Error("'" + key + "' can't be a vehicle's id");
    }

    if (HasRoomForExtraCans() && maxFuel < GameData::MAX_GAME_FUEL_AMOUNT)
        MaxFuel(GameData::MAX_GAME_FUEL_AMOUNT);
    else if (!HasRoomForExtraCans() && maxFuel > GameData::STANDART_FUEL_CAN_AMOUNT)
        MaxFuel(GameData::STANDART_FUEL_CAN_AMOUNT);

    InstalledUserVehicle = Shared<UserVehicle>::Make(currentVehicle, InstalledVehicleUpgrades());
    RemoveExpiredBodykits();
    if (HangarVisit::IsReady()) Dispatcher::Send(EventId::VehiclesUpgradesReceived);
}

void GetDoubleExpVehiclesList(const Json* list) {
    if (!list) return Log::Error("No doubleExp vehicles loaded");
    doubleExpVehicles.clear();
    for (const Json& one : *list)
        if (const auto id = FromJson<int>(one)) doubleExpVehicles.push_back(*id);
}

void ParseKits(const Json* kits) {
    const auto isOnSale = [](const std::string& id) {
        const auto product = GameData::productCatalog.find(id);
        return product != GameData::productCatalog.end() && product->second->IsActive;
    };

    bankKits.clear();
    if (!kits) return;
    for (const auto& [groupName, group] : kits->items()) {
        BankKits::Type type;
        if (!group.is_object() || !HelpTools::TryParseToEnum(groupName, type, /*defaultValue=*/BankKits::Type::Newbie)) continue;
        for (const auto& [id, record] : group.items())
            if (const auto kit = BankKits::Factory::Get(id, record); kit && isOnSale(kit->ID)) bankKits[type][kit->ID] = kit;
    }
}

void GetSocialActivity(const Json* list) {
    if (!list) return;
    socialActivity.clear();
    for (const Json& one : *list) {
        const std::string name = FromJson<std::string>(one).value_or("");
        SocialAction action;
        if (HelpTools::TryParseToEnum(name, action, /*defaultValue=*/SocialAction::bookmarked))
            socialActivity.push_back(action);
        else
            Log::Error("cant parse socialactivity: " + ToJsonString(one));
    }
}

// The mode is fixed once the player is on the way to a battle.
void SetGameMode(const JsonPrefs& profile) {
    if (!profile.Contains("GameMode") || HangarVisit::IsLeft()) return;
    const auto mode = static_cast<GameData::GameMode>(profile.ValueInt("GameMode"));
    GameData::Mode(EnumExtensions::IsDefined(mode) ? mode : GameData::DefaultGameMode());
}

void TakeInitialAcceleration(const JsonPrefs& profile) {
    if (!profile.Contains("InitialAcceleration")) return;
    initialAcceleration = {profile.ValueFloat("InitialAcceleration/x"), profile.ValueFloat("InitialAcceleration/y"),
                           profile.ValueFloat("InitialAcceleration/z")};
}

void LoadInventory(const Json* consumables) {
    consumableInventory.clear();
    if (!consumables) return;
    for (const Json& record : *consumables) {
        int id, count;
        if (!CollectionExtensions::Extract(record, "id", id) || !CollectionExtensions::Extract(record, "count", count))
            return;  // entries after a damaged one are left out, too
        if (consumableInventory.contains(id))
            Log::Error("Error while parsing inventory data");
        else
            consumableInventory[id] = ConsumableProfileData(record);
    }
}

std::vector<int> ReadPanel(const Json* list, int places) {
    std::vector<int> items(places, -1);
    for (int i = 0; list && i < places && i < int(list->size()); ++i) items[i] = FromJson<int>((*list)[i]).value_or(-1);
    return items;
}

void LoadConsumableInventoryPanelItemsFromDict(const Json* list) {
    consumableInventoryPanelItems = ReadPanel(list, GameData::consumablesInventoryCapacity);
}

void LoadSuperWeaponsInventoryPanelItemsFromDict(const Json* list) {
    superWeaponsInventoryPanelItems = ReadPanel(list, GameData::consumablesSuperWeaponInventoryCapacity);
}

void LoadRoulettParamsFromDict(const Json* wheel) {
    roulettParams.clear();
    for (const char* name : {"attempts", "sector", "timeout"})
        roulettParams[name] = wheel ? CollectionExtensions::ExtractOrDefault<int>(*wheel, name) : 0;
}

void LoadAdsParametersFromDic(const Json* ads) {
    const JsonPrefs prefs(ads ? Json(*ads) : Json::object());
    mustToShowBtnGetDoubleRewardOnAfterBattleScreen = prefs.ValueBool("afterBattleScreen/show");
    mustToShowBtnModuleDeliveryForAdsViewing = prefs.ValueBool("deliveryScreen/show");
    timeToShowBtnModuleDeliveryForAdsViewing = prefs.ValueInt("deliveryScreen/timeToShow");
    adsPlatform = prefs.ValueString("platform", "ChartBoost");
}

namespace {
// Players who got this far without the tutorial no longer need it.
bool GetTutorDefaultValue(Tutorials tutorial) {
    switch (tutorial) {
        case Tutorials::battleTutorial:
        case Tutorials::enterName:
            return level > 1;
        case Tutorials::goToBattle:
            return level > 2;
        case Tutorials::vehicleUpgrade:
        case Tutorials::buyCamouflage:
            return level > 3;
        case Tutorials::buyVehicle:
            return vehicleUpgrades.size() > 1;
    }
    return false;
}
}

void LoadTutorials(const Json* tutorials) {
    for (auto& [tutorial, isDone] : accomplishedTutorials) {
        isDone = GetTutorDefaultValue(tutorial);
        if (tutorials) CollectionExtensions::Extract(*tutorials, ToString(tutorial), isDone, CollectionExtensions::Optional);
    }
}

void LoadBravikOffers(const Json* offers) {
    bravikOffers.clear();
    if (!offers) return;
    for (const auto& [id, offer] : offers->items()) {
        const std::string status = CollectionExtensions::ExtractOrDefault<std::string>(offer, "status");
        if (const auto state = FromString<BravikOffersStates>(status))
            bravikOffers[id] = *state;
        else
            Log::Error("Can't parse offer state for game " + id);
    }
}
}
