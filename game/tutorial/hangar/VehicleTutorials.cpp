#include "game/tutorial/hangar/VehicleTutorials.h"

#include "game/foundation/events/Dispatcher.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/GameData.h"
#include "game/options/GameDataEditions.h"
#include "game/shop/actions/ActionBoxModule.h"
#include "game/shop/actions/ActionBoxes.h"
#include "game/shop/vehicles/VehicleShop.h"

bool GoToVehicleShopTutorial::HasOtherVehicles() {
    const auto& owned = ProfileInfo::vehicleUpgrades;
    return owned.size() - owned.contains(GameData::CurGameFreeVehicleId()) >= 2;
}

// Another vehicle of the same group would be no stronger.
static bool IsWorthBuying(VehicleInfo& vehicle) {
    const auto own = ProfileInfo::InstalledVehicleInfo();
    return vehicle.price && own && vehicle.vehicleGroup > own->vehicleGroup && vehicle.IsAvailableByLevel() && vehicle.VipCondition() &&
           !vehicle.isComingSoon && !vehicle.IsPurchased();
}

// Proposes the last vehicle in the shop's order that the player can afford, and prefers one for gold to one for silver.
void GoToVehicleShopTutorial::CheckMoney() {
    if (!VehicleShop::Instance || !VehicleShop::Instance->IsShopFilled()) return;

    HasEnoughMoneyToBuyVehicle = false;
    for (const auto currency : {ProfileInfo::PriceCurrency::Silver, ProfileInfo::PriceCurrency::Gold})
        for (const auto& vehicle : GameData::vehiclesSortedByPosition) {
            if (!IsWorthBuying(*vehicle) || vehicle->price->currency != currency || !vehicle->price->PlayerHasThisMoney()) continue;
            NeededShopVehicleCellId = vehicle->id;
            HasEnoughMoneyToBuyVehicle = true;
        }
}

void GoToVehicleShopTutorial::WhenWoken() {
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &GoToVehicleShopTutorial::CheckMoney);
    Tutorial::WhenWoken();
}

void GoToVehicleShopTutorial::Init() {
    CheckMoney();
    Tutorial::Init();
}

Task<> GoToVehicleShopTutorial::InstantiateTutorialParts() {
    const bool standsAside = CharacterAnchor() == CamAnchors::lowerLeft;  // the tutor, so that the arrow has room above its button
    const auto character = co_await InstantiateCharacterAbove(standsAside ? Buttons().ModuleShopBtn() : Buttons().VehicleShopBtn());
    if (!character) co_return;
    InstantiateArrowAbove(Buttons().VehicleShopBtn());
    InstantiateMessage(character, "tutorialMessage_4", /*furtherRight=*/standsAside ? 350 : 0);  // interface units
}

void InVehicleShopTutorial::WhenWoken() {
    GoToVehicleShopTutorial::WhenWoken();
    RefreshOn({EventId::VehicleBought, EventId::VehicleInstalled, EventId::VehicleSelected},
              Dispatcher::LATE_PRIORITY);  // after the handlers below
    Dispatcher::Subscribe(EventId::VehicleBought, this, &InVehicleShopTutorial::OnVehicleBought);
    Dispatcher::Subscribe(EventId::VehicleInstalled, this, &InVehicleShopTutorial::OnVehicleInstall);
    Dispatcher::Subscribe(EventId::VehicleSelected, this, &InVehicleShopTutorial::OnShopItemSelected);
}

void InVehicleShopTutorial::OnShopItemSelected(int id) {
    selectedVehicleCellId = id;
}

void SelectVehicleTutorial::WhenWoken() {
    SelectionTutorial::WhenWoken();
    Instance = this;
    Dispatcher::Subscribe(EventId::VehicleShopFilled, this, &SelectVehicleTutorial::OnVehicleShopFilled);
}

Ref<ShopItemCell> SelectVehicleTutorial::CellToPointAt() {
    return VehicleShop::Instance->CellOf(NeededShopVehicleCellId);
}

void SelectVehicleTutorial::OnVehicleShopFilled() {
    TryInstantiateArrow();
    Refresh();
}

void BuyVehicleTutorial::WhenWoken() {
    InVehicleShopTutorial::WhenWoken();
    Instance = this;
}

Task<> BuyVehicleTutorial::InstantiateTutorialParts() {
    for (const auto& box : ActionBoxModule::Instance->BuyingBoxes())
        co_await InstantiateBuyArrow(&box->BtnBuy()->object, BuyBtnArrowYOffset());
}

void GoToBattleAfterBuyingVehicleTutorial::WhenWoken() {
    FollowUpTutorial::WhenWoken();
    // This step depends only on the profile, so it needn't be refreshed after the handlers below.
    RefreshOn({EventId::VehicleBought, EventId::AfterHangarInit}, Dispatcher::NORMAL_PRIORITY);
    Dispatcher::Subscribe(EventId::WentToBattle, this, &GoToBattleAfterBuyingVehicleTutorial::CloseTutorial);
    Dispatcher::Subscribe(EventId::VehicleBought, this, &GoToBattleAfterBuyingVehicleTutorial::OnVehicleBought);
}
