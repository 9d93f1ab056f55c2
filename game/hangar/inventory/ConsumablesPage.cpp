#include "game/hangar/inventory/ConsumablesPage.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/CameraAnchor.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/ToggleButtonGroup.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/lists/Factory.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/hangar/inventory/InventoryBase.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/catalogue/MapInfo.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/options/GameData.h"
#include "game/shop/consumables/ConsumableKitInfo.h"
#include "game/shop/lots/Checkout.h"
#include "game/shop/lots/GameDataSales.h"
#include "game/shop/lots/SaleSticker.h"
#include "game/vehicles/consumables/ConsumableInfo.h"

SCENE_CLASS(ConsumablesPage, HangarPage, tabs, pages, consumablesFactory, consumableKitsTabSaleSticker, inventoryPanel, kitsFactory,
            superWeaponsFactory, superWeaponsInventoryPanel, slots, OnClick, OnTabChanged)

// ---- What is on offer

template <class Entry, class Test>
static std::vector<int> IdsByPosition(OrderedMap<int, Shared<Entry>>& catalogue, Test isListed) {
    std::vector<int> ids;
    for (const auto& [id, entry] : catalogue)
        if (isListed(*entry)) ids.push_back(id);
    std::ranges::stable_sort(ids, {}, [&](int id) { return catalogue.at(id)->position; });
    return ids;
}

static std::vector<int> ListedConsumables(bool superWeapons) {
    return IdsByPosition(GameData::consumableInfos, [&](const ConsumableInfo& info) {
        return info.isSuperWeapon == superWeapons && (!info.isHidden || ProfileInfo::HaveConsumable(info.id));
    });
}

std::vector<int> ConsumablesPage::GetConsumablesData() {
    return ListedConsumables(false);
}

std::vector<int> ConsumablesPage::GetSuperWeaponsData() {
    return ListedConsumables(true);
}

std::vector<int> ConsumablesPage::GetConsumableKitsData() {
    return IdsByPosition(GameData::consumableKitInfos, [](const ConsumableKitInfo& kit) { return !kit.isHidden; });
}

// ---- The page

// Players who came here through a slot in the main menu may never have chosen a map, or their last one may be closed by now.
static MapId ChosenMap() {
    const auto last = static_cast<MapId>(ProfileInfo::lastMapId);
    const auto map = GameData::allMapsDic.find(last);
    const bool isOpen = map != GameData::allMapsDic.end() && map->second->isEnabled && map->second->IsAvailableByLevel();
    return isOpen || GameData::availableMapsDic.empty() ? last : GameData::availableMapsDic.begin()->first;
}

void ConsumablesPage::Create() {
    Instance = this;
    if (slots) slots->camera = GameData::CurSceneGuiCamera();
    Dispatcher::Subscribe(EventId::DiscountStateChanged, this, &ConsumablesPage::OnDiscountStateChanged);
    Dispatcher::Subscribe(EventId::PageChanged, this, &ConsumablesPage::ShowSlots);
}

void ConsumablesPage::Init() {
    ShowSlots();
    if (!ProfileInfo::IsBattleTutorialCompleted()) return;  // the tutorial's battle has no consumables

    const auto fill = [](const Ref<Factory>& list, const std::vector<int>& ids, const Ref<InventoryBase>& panel) {
        if (list) list->CreateAll(ids, Factory::Replace, ParamDict().Add(InventoryBase::PARAM_INVENTORY_PANEL, panel));
    };
    fill(consumablesFactory, GetConsumablesData(), inventoryPanel);
    fill(superWeaponsFactory, GetSuperWeaponsData(), superWeaponsInventoryPanel);
    if (kitsFactory) kitsFactory->CreateAll(GetConsumableKitsData(), Factory::Replace);

    // Fill the slots now, because new players go into battle without seeing this page.
    for (const auto& panel : Panels()) {
        panel->CreateEmptyItems();
        panel->FillInventory();
    }
}

void ConsumablesPage::Show() {
    for (const auto& panel : Panels()) panel->FillInventory();
    UpdateElements();
}

std::vector<Ref<InventoryBase>> ConsumablesPage::Panels() const {
    if (superWeaponsInventoryPanel) return {inventoryPanel, superWeaponsInventoryPanel};
    return {inventoryPanel};
}

void ConsumablesPage::ShowSlots() {
    if (slots) slots->object.Active(GUIPager::ActivePageName() == "MainMenu" || GUIPager::ActivePageName() == PAGE);
}

void ConsumablesPage::SaveInventoryPanelsContentToProfile() {
    for (const auto& panel : Panels()) panel->SaveContent();
}

void ConsumablesPage::UpdateElements() {
    consumableKitsTabSaleSticker->ShowDiscount(GameData::MaxConsumableKitsDiscount());
}

void ConsumablesPage::OnDiscountStateChanged(const DiscountChange& change) {
    if (ConsumableKitInfo::KitOfDiscountChange(change)) UpdateElements();
}

void ConsumablesPage::SetTab(Tab tab) {
    tabs->SelectedIndex(int(tab));
}

void ConsumablesPage::OnTabChanged() {
    for (int i = 0; i < std::ssize(pages); ++i) pages[i]->Active(i == tabs->SelectedIndex());
}

void ConsumablesPage::OnClick(Ref<ClickableItem> button) {
    if (button->object.name != "btnToBattle") return;
    SaveInventoryPanelsContentToProfile();
    HangarController::Instance->EnterBattle(ChosenMap());
}

// ---- Buying

void ConsumablesPage::BuyConsumable(int id, const Handler<>& beforeRequest, const Handler<>& afterResult) {
    const auto info = ConsumableInfo::GetInfo(id);
    if (Checkout::IsBusy() || !info || !info->HasPrice() || !Checkout::AffordsOrGoesToBank(info->price.ToPrice(), Checkout::Voice::Silent))
        return;

    const auto request = Http::Manager::CreateRequest("/shop/buyConsumable");
    request->Form.Add("consumableId", std::to_string(id));
    Checkout::NamePrice(request->Form, info->price.ToPrice());
    // The last function runs even if the player has left the hangar by then.
    Checkout::Send(request, {this, [=](bool waits) { (waits ? beforeRequest : afterResult)(); }},
                   {this,
                    [](bool isBought, const Http::Response& response) {
                        if (!isBought) return TellFailure(response);
                        HangarController::PlaySound(HangarController::Instance->buyingSound);
                    }},
                   [id] { Dispatcher::Send(EventId::ConsumableBought, EventInfo_I(id)); });
}
