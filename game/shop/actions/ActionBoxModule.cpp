#include "game/shop/actions/ActionBoxModule.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/ClickableItem.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/pages/IActivated.h"
#include "game/link/catalogue/BodykitData.h"
#include "game/link/texts/Localizer.h"
#include "game/shop/actions/ActionBoxClick.h"

SCENE_CLASS(ActionBoxModule, Component, buyingBox, saleBuyingBox, saleRentBox, recieveFreeTankBox, rentBox, rentingBox, rentedBox,
            installBox, installedBox, inaccessibleBox, comingSoonBox, OnClick)

using enum ActionBoxType;

static bool AsksForMoney(ActionBoxType type) {
    return type == Buy || type == Sale || type == Rent || type == RentSale;
}

void ActionBoxModule::WhenWoken() {
    Instance = this;
    Dispatcher::Subscribe(
        {EventId::VehicleSelected, EventId::PatternSelected, EventId::DecalSelected, EventId::ProfileInfoLoadedFromServer}, this,
        &ActionBoxModule::UpdateActionBox);
    Dispatcher::Subscribe(EventId::PageChanged, this, &ActionBoxModule::OnPageChanged);
    Dispatcher::Subscribe(EventId::TimerTick, this, &ActionBoxModule::OnTimerTick);

    boxes = {{Buy, buyingBox},
             {Install, installBox},
             {Installed, installedBox},
             {Inaccessible, inaccessibleBox},
             {FreeTank, recieveFreeTankBox},
             {ComingSoon, comingSoonBox},
             {Rent, rentBox},
             {Renting, rentingBox},
             {Rented, rentedBox},
             {Sale, saleBuyingBox},
             {RentSale, saleRentBox}};
    std::erase_if(boxes, [](const auto& entry) { return !entry.second; });
}

void ActionBoxModule::Setup(ActionBoxType type, Shared<IShopItemData> data) {
    curType = AsksForMoney(type) && !(data && data->Price()) ? ComingSoon : type;
    curData = std::move(data);
    for (const auto& [kind, box] : boxes) box->SetActive(kind == curType);
    UpdateActionBox();
}

void ActionBoxModule::OnPageChanged() {
    const std::string page = GUIPager::ActivePageName();
    if (page == "Armory" || page == "VehicleShopWindow" || page == "PatternShop" || page == "DecalShop") UpdateActionBox();
}

void ActionBoxModule::OnTimerTick() {
    if (curType == Renting || curType == Rented) UpdateActionBox();
}

void ActionBoxModule::UpdateActionBox() {
    const auto found = boxes.find(curType);
    if (!object.Shown() || !curData || found == boxes.end()) return;
    ActionBoxBase& box = *found->second;

    if (AsksForMoney(curType)) ShowPrices(box);
    if (curType == Inaccessible) {
        inaccessibleBox->SetLevel(Localizer::GetText("lblInaccessible", {std::to_string(curData->AvailabilityLevel())}));
        inaccessibleBox->SetPrice(curData->DiscountedPrice());
    }
    ShowRent(box);
    box.SetActiveVipIcon(curData->IsForVip());
}

void ActionBoxModule::ShowPrices(ActionBoxBase& box) {
    const auto full = curData->Price();
    if (!full) return;  // the bodykit isn't sold for the vehicle that was just installed; its shop will set up this box again

    const bool isSale = curType == Sale || curType == RentSale;
    static_cast<HangarBuyingBox&>(box).SetPrice(isSale ? *curData->DiscountedPrice() : *full);
    if (curType == Sale) saleBuyingBox->SetOldPrice(*full);
    if (curType == RentSale) saleRentBox->SetOldPrice(*full);
}

void ActionBoxModule::ShowRent(ActionBoxBase& box) {
    const auto bodykit = curData.As<BodykitData>();
    if (!bodykit) return;

    if (curType == Rent || curType == RentSale) {
        static_cast<HangarRentBox&>(box).SetStatsText(Localizer::GetText("lblBuy") + "\n" + bodykit->FullLifetimeString() + "\n" +
                                                      bodykit->GetBonusesText());
    } else if (curType == Renting || curType == Rented) {
        auto& running = static_cast<HangarRentingBox&>(box);
        running.SetStatsText(bodykit->GetBonusesText());
        running.SetProgressVal(bodykit->Progress());
        running.SetRemainingTimeText(bodykit->RemainingLifetimeString());
    }
}

// `lock` and `unlock` end with this module, so they do nothing once the player has left the hangar.
void ActionBoxModule::OnClick(Ref<ClickableItem> item) {
    ActionBoxClick click;
    click.type = curType;
    if (const auto button = item->object.Get<IActivated>()) {
        click.lock = {this, [button] { button->Activated(false); }};
        click.unlock = {this, [button] { button->Activated(true); }};
    }
    Dispatcher::Send(EventId::ActionBoxButtonClicked, click);
}
