#include "game/shop/bodykits/BodyKitShop.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/requests/HttpManager.h"
#include "game/shop/actions/ActionBoxClick.h"
#include "game/shop/actions/ActionBoxModule.h"
#include "game/shop/bank/Bank.h"
#include "game/shop/bank/VIPManager.h"
#include "game/shop/lots/Checkout.h"
#include "game/sound/AudioDispatcher.h"

SCENE_CLASS(BodyKitShop, ShopPage)

void BodyKitShop::WhenWoken() {
    ShopPage::WhenWoken();
    Dispatcher::Subscribe(EventId::ActionBoxButtonClicked, this, &BodyKitShop::OnActionBoxClick);

    // The game server's copy of the profile may contain a rent whose response was lost.
    Dispatcher::Subscribe({EventId::ProfileInfoLoadedFromServer, EventId::PatternExpired, EventId::DecalExpired}, this,
                          [this] { UpdateCells(); });
}

void BodyKitShop::FillPanel() {
    std::vector<Shared<EntityData>> shown;
    for (const auto& entry : GameData::GetShopItems(Kind()))
        if (!entry->IsHidden()) shown.push_back(entry.As<EntityData>());
    FillStrip(shown);
    if (!seen.contains(Kind())) NoteSeen();
    SendFilledEvent();
    if (!shown.empty()) SelectItem(shown.front()->id);
}

// Selects a bodykit that the player has got elsewhere since the last visit, such as a prize. After a visit to the bank, selects the same
// one as before. Otherwise selects the installed one.
void BodyKitShop::OnOpen() {
    const int vehicle = ProfileInfo::InstalledVehicle(), worn = InstalledBodykitId();
    const auto isNew = [&](int id) { return IsOwned(id) && id != worn && !seen[Kind()].contains({vehicle, id}); };
    const auto prize = std::ranges::find_if(itemsIdsList, isNew);
    if (prize != itemsIdsList.end()) return SelectItem(*prize);
    lastClickedItemIdBeforeHidingWindow == 0 && Selectors.contains(worn) ? SelectItem(worn) : SelectLastSeenItem();
}

// A player who is sent to the bank comes back to the bodykit that they wanted to rent.
void BodyKitShop::OnClose() {
    if (GUIPager::ActivePageName() == Bank::PAGE) return;
    lastClickedItemIdBeforeHidingWindow = 0;
    NoteSeen();
}

void BodyKitShop::NoteSeen() {
    auto& rents = seen[Kind()];
    rents.clear();
    for (const auto& [vehicle, upgrades] : ProfileInfo::vehicleUpgrades)
        for (const int id : itemsIdsList)
            if (upgrades->GetPurchasedBodykit(Kind(), id)) rents.insert({vehicle, id});
}

const PurchasedPattern* BodyKitShop::GetOwned(int id) {
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    return upgrades ? upgrades->GetPurchasedBodykit(Kind(), id) : nullptr;
}

ActionBoxType BodyKitShop::ActionFor(BodykitData& bodykit) {
    if (bodykit.isComingSoon) return ActionBoxType::ComingSoon;
    if (bodykit.LockCondition() && !IsOwned(bodykit.id)) return ActionBoxType::Inaccessible;  // prizes can be used at any level
    if (bodykit.id == InstalledBodykitId()) return ActionBoxType::Renting;                    // rented and installed
    if (IsOwned(bodykit.id)) return ActionBoxType::Rented;
    return bodykit.HasActiveDiscount() ? ActionBoxType::RentSale : ActionBoxType::Rent;
}

void BodyKitShop::SetupActionBox() {
    const auto bodykit = SelectedItemData().As<BodykitData>();
    ActionBoxModule::Instance->Setup(bodykit ? ActionFor(*bodykit) : ActionBoxType::None, bodykit);
}

void BodyKitShop::OnActionBoxClick(const ActionBoxClick& click) {
    const auto bodykit = SelectedItemData().As<BodykitData>();
    if (!IsInShop() || !bodykit || Checkout::IsBusy()) return;

    // A sale or rent may have ended while the player was looking at it. Show them the present state before they pay.
    if (click.type != ActionFor(*bodykit)) return UpdateCells();
    if (click.type == ActionBoxType::Rent || click.type == ActionBoxType::RentSale) OnRentClick(click);
    if (click.type == ActionBoxType::Rented) InstallBodykit(bodykit, click.lock, click.unlock);
}

void BodyKitShop::OnRentClick(const ActionBoxClick& click) {
    const auto bodykit = SelectedItemData().As<BodykitData>();
    if (!bodykit->VipCondition()) return VIPManager::OfferVip();
    const auto price = bodykit->DiscountedPrice();
    if (!price) return;
    if (!Checkout::AffordsOrGoesToBank(*price)) return OnRentNotEnoughMoney(*bodykit, *price);
    RentBodykit(bodykit, click.lock, click.unlock);
}

void BodyKitShop::RentBodykit(Shared<BodykitData> bodykit, const Handler<>& lock, const Handler<>& unlock) {
    const auto answered = [=, this](bool isDone, const Http::Response& response) {
        isDone ? OnRentSuccess(*bodykit) : OnRentFailed(response, *bodykit);
    };
    Request(RentPath(), bodykit->id, lock, unlock, {this, answered});
}

void BodyKitShop::InstallBodykit(Shared<BodykitData> bodykit, const Handler<>& lock, const Handler<>& unlock) {
    const auto answered = [=, this](bool isDone, const Http::Response& response) {
        isDone ? OnInstallSuccess(*bodykit) : OnInstallFailed(response, *bodykit);
    };
    Request(InstallPath(), bodykit->id, lock, unlock, {this, answered});
}

void BodyKitShop::RequestBodykitRent(const BodykitData& bodykit, const Handler<>& lock, const Handler<>& unlock) {
    Request(RentPath(), bodykit.id, lock, unlock);
}

void BodyKitShop::RequestBodykitInstall(const BodykitData& bodykit, const Handler<>& lock, const Handler<>& unlock) {
    Request(InstallPath(), bodykit.id, lock, unlock);
}

// The profile is already up to date when `answered` runs. Only renting uses the price. An empty `answered` does nothing.
void BodyKitShop::Request(const char* path, int id, const Handler<>& lock, const Handler<>& unlock,
                          Handler<bool, const Http::Response&> answered) {
    const auto request = Http::Manager::CreateRequest(path);
    request->Form.Add("tankId", std::to_string(ProfileInfo::InstalledVehicle()));
    request->Form.Add(BodykitFieldName(), std::to_string(id));
    if (const auto price = Selectors.at(id)->Data()->DiscountedPrice()) Checkout::NamePrice(request->Form, *price);
    Checkout::Send(request, WaitingOnSelected(lock, unlock), {this, [=, this](bool isDone, const Http::Response& response) {
                                                                  UpdateCells();
                                                                  answered(isDone, response);
                                                              }});
}

void BodyKitShop::OnRentSuccess(BodykitData&) {
    AudioDispatcher::PlayClip(HangarVisit::current->moduleInstallSound);
}

void BodyKitShop::OnInstallSuccess(BodykitData&) {
    AudioDispatcher::PlayClip(HangarVisit::current->moduleInstallSound);
}

void BodyKitShop::OnRentFailed(const Http::Response& response, BodykitData&) {
    TellFailure(response);
}

void BodyKitShop::OnInstallFailed(const Http::Response& response, BodykitData&) {
    TellFailure(response);
}

// Logs two events: one is labelled with the vehicle, the other with the player's level.
void BodyKitShop::LogRent(GAEvent::Category category, GAEvent::Action action, GAEvent::Subject subject, int id) {
    for (const auto& [label, value] : {std::pair(GAEvent::Subject::VehicleID, ProfileInfo::InstalledVehicle()),
                                       std::pair(GAEvent::Subject::PlayerLevel, ProfileInfo::Level())})
        GoogleAnalyticsWrapper::LogEvent(CustomEventHitBuilder()
                                             .SetParameter(category)
                                             .SetParameter(action)
                                             .AddTo<GAEvent::Action>(subject, id)
                                             .AddTo<GAEvent::Label>(label, value));
}
