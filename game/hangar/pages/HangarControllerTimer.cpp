#include "engine/objects/SceneObject.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/gui/pages/ActivationScript.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/catalogue/DiscountInfo.h"
#include "game/link/profile/HangarEvents.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameData.h"
#include "game/progress/quests/QuestsUI.h"
#include "game/progress/rewards/DailyBonusPage.h"
#include "game/shop/consumables/ConsumableKitInfo.h"
#include "game/shop/lots/GameDataSales.h"
#include "game/shop/lots/SaleSticker.h"
#include "game/shop/vehicles/VehicleShop.h"
#include "game/social/friends/FriendsManager.h"

// What changes in the hangar with time, or because of events elsewhere.

static void CheckKitDiscounts() {
    for (const auto& [id, kit] : GameData::consumableKitInfos) {
        const auto discount = kit->Discount();
        if (!discount || !discount->IsStateChanged()) continue;
        const bool isActive = discount->IsActive();
        discount->LastCheckDiscountState = isActive;
        Dispatcher::Send(EventId::DiscountStateChanged, DiscountChange{Bravik::EntityTypes::consumableKit, id, isActive});
    }
}

static bool IsDayOver() {
    return GameData::CorrectedCurrentTimeStamp() >= ProfileInfo::nextDayServerTime;
}

// The game server announces a new day only in its first response of that day. If that response was lost, later ones don't change
// `nextDayServerTime`, and the whole profile must be fetched.
static void FetchMissedDay(const Http::Response&, bool isSaved) {
    if (isSaved && IsDayOver()) ProfileInfo::SaveAndFetch();
}

// Each game waits for a random time, so that not all of them ask the server at midnight. If the server's clock is behind, they ask again.
static void AskForNewDay() {
    constexpr float longestDelay = 20;  // seconds
    static double askAt = 0, endOfDay = 0;
    if (std::exchange(endOfDay, ProfileInfo::nextDayServerTime) != ProfileInfo::nextDayServerTime)
        askAt = Now::realTime + MiscTools::RandomBetween(0.f, longestDelay);
    if (Now::realTime < askAt) return;
    askAt = Now::realTime + longestDelay;
    ProfileInfo::SaveToServer({&*HangarController::Instance, &FetchMissedDay});
}

static void CheckForNewDay() {
    if (VehicleShop::Instance) VehicleShop::Instance->UpdateDoubleExpMarks();
    if (IsDayOver()) return AskForNewDay();  // the profile still has yesterday's bonus
    if (ProfileInfo::dailyBonusIsAvailable && DailyBonusPage::OpensByItself() && GUIPager::ActivePageName() != DailyBonusPage::PAGE)
        DailyBonusPage::OpenOrUpdate();
}

void HangarController::HangarTimerTick() {
    const float now = GameData::instance->GetCorrectedTime();
    RefuelByTime(now - lastTick);
    lastTick = now;
    CheckKitDiscounts();
    FriendsManager::UpdateFriends();
    CheckForNewDay();
    QuestsUI::SetQuestsTimer();
}

void HangarController::OnLanguageChange() {
    const float scale = Localizer::IsAsianFont(Localizer::Language()) ? lblUserLevelChineseFontScale : lblUserLevelEuropianFontScale;
    lblUserLevel->scale = Vec3{scale, scale, 1};
}

void HangarController::OnVehicleSelected(int id) {
    if (doubleExpWrapper)
        doubleExpWrapper->Active(std::ranges::find(ProfileInfo::doubleExpVehicles, id) != ProfileInfo::doubleExpVehicles.end());
}

void HangarController::UpdateArmoryMarker() {
    if (!armoryUpgradeStatusSprite) return;
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    const bool isShown = upgrades && upgrades->IsAnyModuleCanBePurchasedOrDelivered();
    armoryUpgradeStatusSprite->object.Active(isShown);
    if (isShown && armoryUpgradeStatusChanger) armoryUpgradeStatusChanger->Activated(upgrades->IsWaitingForAnyModule());
}

void HangarController::OnPageChanged() {
    if (GUIPager::ActivePageName() == "MainMenu") UpdateMainMenuSaleStickers();
}

void HangarController::UpdateMainMenuSaleStickers() {
    if (btnVehicleShopSaleSticker) btnVehicleShopSaleSticker->ShowDiscount(GameData::MaxVehicleDiscount());
    if (btnPatternShopSaleSticker) btnPatternShopSaleSticker->ShowDiscount(GameData::MaxPatternDiscount());
    if (btnDecalShopSaleSticker) btnDecalShopSaleSticker->ShowDiscount(GameData::MaxDecalDiscount());
}
