#include "game/tutorial/hangar/PatternTutorials.h"

#include "game/foundation/events/Dispatcher.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/TutorialProgress.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/options/GameDataEditions.h"
#include "game/shop/actions/ActionBoxModule.h"
#include "game/shop/actions/ActionBoxes.h"
#include "game/shop/bodykits/PatternShop.h"
#include "game/tutorial/hangar/ModuleTutorials.h"

// While the free vehicle is installed, only its own camouflages count, without the one that it comes with. While another vehicle is
// installed, those of all vehicles count, including that one.
bool GoToPatternShopTutorial::HasCamouflage() {
    if (ProfileInfo::InstalledVehicle() == GameData::CurGameFreeVehicleId()) {
        const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
        return upgrades && upgrades->OwnedCamouflages().size() > 1;
    }
    return std::ranges::any_of(ProfileInfo::vehicleUpgrades, [](const auto& owned) { return !owned.second->OwnedCamouflages().empty(); });
}

bool GoToPatternShopTutorial::HasEnoughMoneyToBuyCamouflage() {
    const auto proposal = ProfileInfo::AffordableCamouflage();
    if (proposal) NeededPatternCellId = proposal->id;
    return bool(proposal);
}

// Players who have just received their module are sent into battle first.
bool GoToPatternShopTutorial::IsActive() const {
    return Tutorial::IsActive() && !HasCamouflage() && HasEnoughMoneyToBuyCamouflage() &&
           !(GoToBattleAfterModuleUpgradeTutorial::Instance && BuyModuleUpgradeTutorial::HasJustReceivedModule());
}

Task<> GoToPatternShopTutorial::InstantiateTutorialParts() {
    const auto character = co_await InstantiateCharacterAbove(Buttons().VehicleShopBtn());  // beside the arrow's button
    if (!character) co_return;
    InstantiateArrowAbove(Buttons().PatternShopBtn());
    InstantiateMessage(character, "tutorialMessage_3");
}

void SelectPatternTutorial::WhenWoken() {
    SelectionTutorial::WhenWoken();
    Instance = this;
    Dispatcher::Subscribe(EventId::PatternSelected, this, &SelectPatternTutorial::OnShopItemSelected);
    Dispatcher::Subscribe(EventId::PatternShopFilled, this, &SelectPatternTutorial::OnPatternShopFilled);
}

bool SelectPatternTutorial::IsActive() const {
    return Tutorial::IsActive() && !HasCamouflage() && HasEnoughMoneyToBuyCamouflage() && !IsNeededPatternSelected() &&
           !CanBuySelectedCamouflage;
}

// Points at the cell that is selected when the shop is filled, not at the proposed one. That one only has to be in the shop.
Ref<ShopItemCell> SelectPatternTutorial::CellToPointAt() {
    return PatternShop::ContainsItem(NeededPatternCellId) ? PatternShop::Instance->SelectedShopItemScript() : nullptr;
}

void SelectPatternTutorial::OnShopItemSelected(int id) {
    selectedPatternCellId = id;
    Refresh();
}

void SelectPatternTutorial::OnPatternShopFilled() {
    TryInstantiateArrow();
    Refresh();
}

void BuyPatternTutorial::WhenWoken() {
    GoToPatternShopTutorial::WhenWoken();
    Instance = this;
    RefreshOn({EventId::CamouflageBought, EventId::PatternSelected}, Dispatcher::NORMAL_PRIORITY);
    Dispatcher::Subscribe(EventId::CamouflageBought, this, &BuyPatternTutorial::OnCamouflageBought, Dispatcher::EARLY_PRIORITY);
}

bool BuyPatternTutorial::IsActive() const {
    if (!GoToPatternShopTutorial::IsActive()) return false;
    const auto selected = PatternShop::Instance->SelectedItemData();
    if (!selected) return false;
    CanBuySelectedCamouflage = !selected->LockCondition() && selected->VipCondition() && !selected->IsComingSoon();
    return CanBuySelectedCamouflage;
}

Task<> BuyPatternTutorial::InstantiateTutorialParts() {
    for (const auto& box : ActionBoxModule::Instance->RentBoxes())
        co_await InstantiateBuyArrow(&box->BtnBuy()->object, BuyBtnArrowYOffset());
}

void GoToBattleAfterBuyingCamoTutorial::WhenWoken() {
    FollowUpTutorial::WhenWoken();
    RefreshOn({EventId::CamouflageBought, EventId::AfterHangarInit}, Dispatcher::NORMAL_PRIORITY);
    Dispatcher::Subscribe(EventId::CamouflageBought, this, &GoToBattleAfterBuyingCamoTutorial::OnCamouflageBought);
}
