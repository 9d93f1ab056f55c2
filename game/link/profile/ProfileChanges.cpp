#include "game/foundation/events/Dispatcher.h"
#include "game/link/networks/SocialLogin.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/profile/ProfileSections.h"
#include "game/link/profile/QuestsInfo.h"
#include "game/link/profile/UserVehicle.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/options/GameDataClock.h"

// Applies an answer's changes to the profile. They have the same keys as a full copy, but missing keys change nothing.
namespace ProfileInfo {
namespace {
void TakeFuel(const JsonPrefs& changes) {
    changes.Read("Fuel", fuel);
    // Whole cans. For a number that an int can't hold, FromJson returns none, where a cast would be undefined.
    Dispatcher::Send(EventId::FuelUpdated, EventInfo_I(FromJson<int>(Json(std::trunc(fuel))).value_or(0)));
}

void TakeLastVisit(const JsonPrefs& changes) {
    changes.Read("LastVisit", lastVisit);
    if (HangarVisit::current) HangarVisit::RefuelByTime(GameData::CurrentTimeStamp() - lastVisit);  // otherwise the next hangar does it
}

void TakeInvites(const JsonPrefs& changes) {
    const bool before = std::exchange(isFuelForInviteAvailable, changes.ValueBool("IsFuelForInviteAvailable", true));
    // Everything that handles FriendInviteSuccess also listens to OnLastInviteChanged. So if nothing listens to the latter, neither event
    // is needed.
    if (isFuelForInviteAvailable == before || !SocialLogin::OnLastInviteChanged) return;
    SocialLogin::OnLastInviteChanged();
    if (!isFuelForInviteAvailable) Dispatcher::Send(EventId::FriendInviteSuccess);  // the fuel has just been credited
}

void TakeInstalledVehicle(const JsonPrefs& changes) {
    InstalledVehicle(changes.ValueInt("CurrentTank", currentVehicle));
    InstalledUserVehicle = Shared<UserVehicle>::Make(currentVehicle, InstalledVehicleUpgrades());
}

// Changes of these needn't be announced at once.
void TakeQuietValues(const JsonPrefs& changes) {
    changes.Read("NickRejected", nickRejected);
    changes.Read("DaysInARow", daysInARow);
    changes.Read("RatedForBonus", ratedForBonus);
    changes.Read("IsGameRated", isGameRated);  // also true if the player has declined to rate it
    changes.Read("NextDayServerTime", nextDayServerTime);
    changes.Read("DailyBattleBonus/day", dailyBonusDay);
    changes.Read("DailyBattleBonus/missed", dailyBonusMissed);
    changes.Read("DailyBattleBonus/isAvailable", dailyBonusIsAvailable);
    changes.Read("GoldKitAwardIsObtained", goldKitAwardIsObtained);
    changes.Read("GoldKitAwardVal", goldKitAwardVal);
    changes.Read("LastLevelUpAward", lastLevelUpAward);
}
}

void ApplyProfileChanges(const Json& dict) {
    hasChangedSinceSave = true;  // a running save may be answered with an older copy, which is then ignored
    const JsonPrefs changes(dict);
    const auto has = [&](const char* key) { return changes.Contains(key); };
    // Like `has`, for values that screens show. The assignment is meant: it notes that there was one.
    bool hasVisibleChange = false;
    const auto shows = [&](const char* key) { return has(key) && (hasVisibleChange = true); };

    // 1. Who the player is, and what they have.
    if (shows("EULA")) EULA = changes.ValueBool("EULA");
    if (shows("Gold")) gold = changes.ValueInt("Gold");
    if (shows("Silver")) silver = changes.ValueInt("Silver");
    if (shows("NickName")) PlayerName(changes.ValueString("NickName", playerName));
    if (shows("Email")) changes.Read("Email", playerEmail);
    if (shows("Experience")) Experience(changes.ValueInt("Experience", experience));
    if (shows("Fuel")) TakeFuel(changes);
    if (shows("MaxFuel")) changes.Read("MaxFuel", maxFuel);
    if (shows("LastVisit")) TakeLastVisit(changes);
    if (has("IsFuelForInviteAvailable")) TakeInvites(changes);

    // 2. Vehicles, VIP and inventories.
    if (shows("CurrentTank")) TakeInstalledVehicle(changes);
    if (shows("DoubleExpTanks")) GetDoubleExpVehiclesList(&changes.ValueObjectList("DoubleExpTanks"));
    if (shows("CompletedTutorials")) LoadTutorials(&changes.ValueObjectDict("CompletedTutorials"));
    if (shows("Kits")) ParseKits(&changes.ValueObjectDict("Kits"));
    TakeInitialAcceleration(changes);
    if (shows("Tanks")) GetVehiclesFromDict(&changes.ValueObjectDict("Tanks"));
    if (shows("VipExpiration")) VIPExpirationDate(changes.ValueInt("VipExpiration"));
    if (shows("IsPlayerVip")) IsPlayerVIP(changes.ValueBool("IsPlayerVip"));
    if (shows("BravikOffers")) LoadBravikOffers(&changes.ValueObjectDict("BravikOffers"));
    if (has("Consumables")) LoadInventory(&changes.ValueObjectDict("Consumables"));
    if (has("ConsumableInventoryPanelItems"))
        LoadConsumableInventoryPanelItemsFromDict(&changes.ValueObjectList("ConsumableInventoryPanelItems"));
    if (has("SuperWeaponsInventoryPanelItems"))
        LoadSuperWeaponsInventoryPanelItemsFromDict(&changes.ValueObjectList("SuperWeaponsInventoryPanelItems"));
    if (has("WheelOfFortune")) LoadRoulettParamsFromDict(&changes.ValueObjectDict("WheelOfFortune"));

    // 3. Quests, messages, days and rewards.
    if (shows("Quests")) QuestsInfo::FromDictionary(changes.ValueObjectList("Quests"));
    if (shows("UnreadMessages")) unreadMessages = changes.ValueInt("UnreadMessages");
    if (shows(notificationsJsonObjectName)) notificationsList = changes.ValueObjectList(notificationsJsonObjectName);
    if (has("Ads")) LoadAdsParametersFromDic(&changes.ValueObjectDict("Ads"));
    if (shows("NickEntered")) nickEntered = changes.ValueBool("NickEntered");
    TakeQuietValues(changes);
    if (shows("IsGoldDiscountLimitReached")) changes.Read("IsGoldDiscountLimitReached", IsGoldDiscountLimitReached);
    if (shows("IsSilverDiscountLimitReached")) changes.Read("IsSilverDiscountLimitReached", IsSilverDiscountLimitReached);
    if (shows("IsVipDiscountLimitReached")) changes.Read("IsVipDiscountLimitReached", IsVIPDiscountLimitReached);

    if (hasVisibleChange) NotifyAboutChanges(/*vehiclesChanged=*/has("Tanks") || has("CurrentTank") || has("DoubleExpTanks"));
    SetGameMode(changes);
}
}
