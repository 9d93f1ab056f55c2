#include "game/hangar/push/PushNotifications.h"

#include "engine/data/SceneClass.h"
#include "engine/platform/Push.h"
#include "game/foundation/tools/DT.h"
#include "game/hangar/pages/HangarController.h"
#include "game/hangar/push/PushwooshRequestManager.h"
#include "game/hangar/settings/Settings.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameDataClock.h"
#include "game/services/GameDataServices.h"
#include "game/shop/fuel/RefillGasTank.h"
#include "game/social/networks/SocialSettings.h"

SCENE_CLASS(PushNotifications, Component, pwRequestManager)

void AndroidPusher::SchedulingLocalNotifications() {
    const int module = PushNotifications::ModuleUpgradeRemain, dailyBonus = PushNotifications::DailyBonusRemain;
    const bool fuel = PushNotifications::SendFuelNotification();
    DT::Log("AndroidPusher.SchedulingLocalNotifications(). ModuleUpgradeRemain = {0}, SendFuelNotification = {1}, DailyBonusRemain = {2}",
            module, fuel, dailyBonus);
    const auto schedule = [](const char* key, int seconds) { Push::Current().ScheduleLocalNotification(Localizer::GetText(key), seconds); };
    if (module > 0) schedule("lblItemDelivered", module);
    if (fuel) schedule("lblGasTankRefilled", RefillGasTank::RefillSecondsRemainingFull());
    if (dailyBonus > 0) schedule("lblDailyBonusNotification", dailyBonus);
}

void AndroidPusher::RemovingOldNotifications() {
    Push::Current().ClearLocalNotifications();
}

// GameData creates one, and keeps it across scenes.
void PushNotifications::WhenWoken() {
    if (!Instance) Instance = this;
}

Ref<PushwooshRequestManager> PushNotifications::PwRequestManager() {
    return Instance ? Instance->pwRequestManager : nullptr;
}

// ---- Registration

void PushNotifications::BeforeFirstFrame() {
    if (!IsPushWooshInitialized && !SocialSettings::IsWebPlatform()) Run(PushwooshInit());  // a web page can't show notifications
}

Routine PushNotifications::PushwooshInit() {
    localPusher = object.Add<AndroidPusher>().As<IPusher>();
    const Push::Registration registration = co_await Push::Current().Register(GameData::pushwooshAppCode, GameData::pushwooshFCMSenderId);
    if (registration.error.empty())
        OnPushwooshInitialized();
    else
        DT::LogError("OnFailedToRegisteredForPushNotifications! {0}", registration.error);
}

void PushNotifications::OnPushwooshInitialized() {
    if (IsPushWooshInitialized) return DT::LogError("OnPushwooshInitialized. Ignore Second Initialization");
    IsPushWooshInitialized = true;
    RemoveLocalNotification();
    const std::string hardwareId = Push::Current().HardwareId();
    DT::Log("HWID: {0}", hardwareId);
    pwRequestManager->SetTagsAsync(hardwareId);
}

// ---- Local notifications

void PushNotifications::WhenPaused(bool paused) {
    paused ? ScheduleLocalNotifications() : RemoveLocalNotification();
}

void PushNotifications::ScheduleLocalNotifications() {
    if (SocialSettings::IsWebPlatform()) return;
    if (HangarController::IsReady() && IsPushWooshInitialized && !IsScheduled) return SettingLocalNotifications();
    const auto& hangar = HangarController::Instance;
    DT::Log(  // no error, because players also switch to other apps in the middle of a battle
        "HangarController.Instance = {0}, HangarController.Instance.IsInitialized = {1}, IsScheduled = {2}, IsPushWooshInitialized = {3}",
        hangar ? hangar->object.name : "", hangar ? TextOf(hangar->IsInitialized) : "NULL", IsScheduled, IsPushWooshInitialized);
}

void PushNotifications::SettingLocalNotifications() {
    if (!IsPushWooshInitialized) return DT::LogError("SettingLocalNotifications(). IsPushWooshInitialized = false!");
    IsScheduled = true;
    ModuleUpgradeRemain = GetModuleUpgradeRemain();
    DailyBonusRemain = GetDailyBonusRemain();
    localPusher->RemovingOldNotifications();
    localPusher->SchedulingLocalNotifications();
    DT::Log("On pushes scheduled");
}

void PushNotifications::RemoveLocalNotification() {
    if (!localPusher) return;
    localPusher->RemovingOldNotifications();
    IsScheduled = false;
}

int PushNotifications::GetModuleUpgradeRemain() {
    // Players switch these notifications off on the settings page, so a hangar without that page sends none. The other two kinds don't
    // depend on it.
    if (!Settings::Instance || !ProfileInfo::isPushForUpgrade) return -1;
    std::optional<int> earliest;
    for (const auto& [id, upgrades] : ProfileInfo::vehicleUpgrades) {
        if (!upgrades->IsWaitingForAnyModule()) continue;
        const int seconds = upgrades->ModuleDeliveryRemainingTimeInSecondsCeilingInt();
        earliest = std::min(seconds, earliest.value_or(seconds));
    }
    if (earliest) DT::Log("moduleUpgradeRemain: {0}", *earliest);
    return earliest.value_or(-1);
}

int PushNotifications::GetDailyBonusRemain() {
    if (!ProfileInfo::isPushForDailyBonus) return -1;
    constexpr double most = 2e9;  // seconds that fit into an int
    return int(std::clamp(ProfileInfo::nextDayServerTime - GameData::CorrectedCurrentTimeStamp(), -most, most));
}

bool PushNotifications::SendFuelNotification() {
    return ProfileInfo::isPushForFuel && ProfileInfo::Fuel() < ProfileInfo::MaxFuel();
}
