#include "game/shop/vehicles/VehicleShop.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/options/GameDataEditions.h"
#include "game/shop/actions/ActionBoxClick.h"
#include "game/shop/actions/ActionBoxModule.h"
#include "game/shop/bank/VIPManager.h"
#include "game/shop/lots/Checkout.h"
#include "game/shop/lots/SaleSticker.h"
#include "game/sound/AudioDispatcher.h"

SCENE_CLASS(VehicleShop, ShopPage)

std::map<int, std::vector<Shared<VehicleInfo>>> VehicleShop::vehiclesByGroups;

static void LogBuying(GAEvent::Action action, int id) {
    GoogleAnalyticsWrapper::LogEvent(CustomEventHitBuilder()
                                         .SetParameter(GAEvent::Category::VehicleBuying)
                                         .SetParameter(action)
                                         .AddTo<GAEvent::Label>(GAEvent::Subject::VehicleID, id)
                                         .SetValue(ProfileInfo::Level()));
}

int VehicleShop::VehicleInViewId() {
    return Instance ? Instance->SelectedItemId() : 0;
}

Shared<VehicleInfo> VehicleShop::VehicleInViewInfo() {
    return Instance ? Instance->SelectedItemData().As<VehicleInfo>() : Shared<VehicleInfo>();
}

Shared<VehicleUpgrades> VehicleShop::VehicleInViewUpgrades() {
    const auto found = ProfileInfo::vehicleUpgrades.find(VehicleInViewId());
    return found == ProfileInfo::vehicleUpgrades.end() ? Shared<VehicleUpgrades>() : found->second;
}

void VehicleShop::WhenWoken() {
    ShopBase::WhenWoken();
    Dispatcher::Subscribe(EventId::ActionBoxButtonClicked, this, &VehicleShop::OnActionBoxClick);
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &VehicleShop::OnProfileLoaded);
    Dispatcher::Subscribe(EventId::VehicleSelected, this, [this](int id) { vehicleOnStage = id; });
}

void VehicleShop::WhenDestroyed() {
    if (!Instance || Instance == this) vehiclesByGroups.clear();  // otherwise they belong to a newer shop
}

static bool IsListed(const VehicleInfo& vehicle) {
    return !vehicle.isHidden || vehicle.IsPurchased();
}

void VehicleShop::ListVehicles(int selectedId) {
    std::vector<Shared<EntityData>> shown;
    vehiclesByGroups.clear();
    for (const auto& vehicle : GameData::vehiclesSortedByPosition) {
        if (!IsListed(*vehicle)) continue;
        shown.push_back(vehicle);
        vehiclesByGroups[vehicle->vehicleGroup].push_back(vehicle);
    }
    FillStrip(shown);

    SelectItem(selectedId);
}

void VehicleShop::FillPanel() {
    announcedVehicle = ProfileInfo::InstalledVehicle();
    ListVehicles(announcedVehicle);
    SendFilledEvent();
}

void VehicleShop::SendFilledEvent() {
    Dispatcher::Send(EventId::VehicleShopFilled);
}

void VehicleShop::UpdateDoubleExpMarks() {
    for (const int id : itemsIdsList) CellOf(id)->ShowDoubleExp();
}

// Also called after each response that has changed the profile, such as the one to an installation.
void VehicleShop::OnProfileLoaded() {
    if (!IsShopFilled()) return;

    // 1. A kit may have contained a vehicle that is hidden from players who don't own it.
    const auto lacksCell = [](const auto& vehicle) { return IsListed(*vehicle) && !ContainsItem(vehicle->id); };
    if (std::ranges::any_of(GameData::vehiclesSortedByPosition, lacksCell)) ListVehicles(VehicleInViewId());
    UpdateCells();

    // 2. Another vehicle may be installed now: the player has chosen or bought it, perhaps with a request whose response was lost.
    if (announcedVehicle != ProfileInfo::InstalledVehicle()) AnnounceInstalled();

    // 3. Loading the profile has put the installed vehicle on the stage, but the player may be looking at another one.
    if (IsInShop() && vehicleOnStage != VehicleInViewId()) Dispatcher::Send(EventId::VehicleSelected, EventInfo_I(VehicleInViewId()));
}

void VehicleShop::OnClose() {
    SelectItem(ProfileInfo::InstalledVehicle());
}

void VehicleShop::OnItemSelected() {
    ShopBase::OnItemSelected();
    Dispatcher::Send(EventId::VehicleSelected, EventInfo_I(SelectedItemId()));
}

ActionBoxType VehicleShop::ActionFor(VehicleInfo& vehicle) {
    if (vehicle.isComingSoon) return ActionBoxType::ComingSoon;
    // A vehicle that the player owns is never locked, and VIP vehicles can be bought at any level.
    if (vehicle.LockCondition() && !vehicle.isVip) return ActionBoxType::Inaccessible;
    if (vehicle.id == ProfileInfo::InstalledVehicle()) return ActionBoxType::Installed;
    if (vehicle.IsPurchased()) return ActionBoxType::Install;
    if (vehicle.id == GameData::CurGameFreeVehicleId()) return ActionBoxType::FreeTank;
    return vehicle.HasActiveDiscount() ? ActionBoxType::Sale : ActionBoxType::Buy;
}

void VehicleShop::SetupActionBox() {
    if (const auto vehicle = VehicleInViewInfo()) ActionBoxModule::Instance->Setup(ActionFor(*vehicle), vehicle);
}

void VehicleShop::OnActionBoxClick(const ActionBoxClick& click) {
    if (!IsInShop() || !IsShopFilled() || Checkout::IsBusy()) return;
    if (click.type == ActionBoxType::Buy || click.type == ActionBoxType::Sale) OnBuyClick(click);
    if (click.type == ActionBoxType::Install) OnInstallClick(click);
    if (click.type == ActionBoxType::FreeTank) GUIPager::SetActivePage("FreeVehicleDetails", {.AddToHistory = false});
}

void VehicleShop::OnBuyClick(const ActionBoxClick& click) {
    const auto vehicle = VehicleInViewInfo();
    if (!vehicle->VipCondition()) return VIPManager::OfferVip();

    // The sale may have ended while the player was looking at it. Show them the new price before they pay it.
    const auto price = vehicle->DiscountedPrice();
    if (!price || click.type != ActionFor(*vehicle)) return UpdateCells();
    if (!Checkout::AffordsOrGoesToBank(*price)) return LogBuying(GAEvent::Action::NotEnoughMoney, vehicle->id);

    if (const auto sticker = SelectedShopItemScript()->saleSticker)
        sticker->SetActive(false);  // if the purchase fails, UpdateCells shows it again
    Request("/shop/buyTank", click, {this, &VehicleShop::Bought});
}

void VehicleShop::OnInstallClick(const ActionBoxClick& click) {
    Request("/shop/installTank", click);
}

// Sends a request for the selected vehicle. The player may select another one before the response arrives. Only purchases use the price.
void VehicleShop::Request(const char* path, const ActionBoxClick& click, const Handler<int>& succeeded) {
    const int id = VehicleInViewId();
    const auto showWaiting = [onCell = WaitingOnSelected(click.lock, click.unlock)](bool on) {
        HangarVisit::current->isVehicleStillNotLoad = on;  // no page can be left in the meantime
        onCell(on);
    };
    const auto answered = [=, this](bool isDone, const Http::Response& response) {
        UpdateCells();
        isDone ? succeeded(id) : TellFailure(response);
    };
    const auto request = Http::Manager::CreateRequest(path);
    request->Form.Add("tankId", std::to_string(id));
    if (const auto price = VehicleInViewInfo()->DiscountedPrice()) Checkout::NamePrice(request->Form, *price);
    Checkout::Send(request, {this, showWaiting}, {this, answered});
}

void VehicleShop::Bought(int id) {
    AudioDispatcher::PlayClip(HangarVisit::current->buyingSound);
    Dispatcher::Send(EventId::VehicleBought, EventInfo_I(id));
    LogBuying(GAEvent::Action::Bought, id);
}

void VehicleShop::AnnounceInstalled() {
    announcedVehicle = ProfileInfo::InstalledVehicle();
    Dispatcher::Send(EventId::VehicleInstalled, EventInfo_I(announcedVehicle));
    if (!IsInShop()) SelectItem(announcedVehicle);
}
