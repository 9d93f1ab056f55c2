#include "game/hangar/inventory/InventoryBase.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/lists/Factory.h"
#include "game/hangar/inventory/IInventoryItem.h"
#include "game/link/profile/HangarEvents.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/vehicles/consumables/ConsumableInfo.h"

SCENE_CLASS(InventoryBase, Component, factory)

void InventoryBase::WhenWoken() {
    isAwaked = true;
    Dispatcher::Subscribe(EventId::ConsumableBought, this, &InventoryBase::OnConsumableBought);
    Dispatcher::Subscribe(EventId::ConsumableKitBought, this, &InventoryBase::FillInventory);
    Dispatcher::Subscribe(EventId::ChangeConsumableInventoryState, this, &InventoryBase::ChangeConsumableInventoryState);
    Dispatcher::Subscribe(EventId::WentToBattle, this, &InventoryBase::OnWentToBattle);
    Dispatcher::Subscribe({EventId::ProfileInfoLoadedFromServer, EventId::TimerTick},  // a rent may run out at any moment
                          this, &InventoryBase::RemoveItemsThatAreNotMine);
}

// ---- The cells

void InventoryBase::CreateEmptyItems() {
    std::vector<std::pair<int, int>> rows;
    for (int slot = 0; slot < Capacity(); ++slot) rows.emplace_back(slot, EMPTY_CELL_ID);
    factory->CreateAll(rows, Factory::Replace, ParamDict().Add(PARAM_INVENTORY_PANEL, Ref<InventoryBase>(this)));
}

std::vector<Ref<IInventoryItem>> InventoryBase::Cells() const {
    std::vector<Ref<IInventoryItem>> cells;
    for (const auto& item : factory->Items()) cells.push_back(item.As<IInventoryItem>());
    return cells;
}

std::vector<Ref<IInventoryItem>> InventoryBase::GetFactoryItemsWithContentId(int contentId) const {
    auto cells = Cells();
    std::erase_if(cells, [&](const auto& cell) { return cell->ContentId() != contentId; });
    return cells;
}

// ---- In and out

void InventoryBase::RequestChange(int contentId, bool status, int slot) {
    Dispatcher::Send(EventId::ChangeConsumableInventoryState, InventoryChange{contentId, status, slot});
}

void InventoryBase::ChangeConsumableInventoryState(const InventoryChange& change) {
    SetContentToInventory(change.consumableId, change.isTakenAlong, change.slot);
}

void InventoryBase::SetContentToInventory(int contentId, bool status, int slot) {
    if (contentId == EMPTY_CELL_ID || !IsMyItem(contentId)) return;
    if (!status) Clear(contentId);
    const bool wasAdded = status && Add(contentId, slot);
    if (status && !wasAdded && ProfileInfo::HaveConsumable(contentId))
        DT::LogWarning("{0}. Cant add content {1} to slot {2}!", TypeName(typeid(*this)), contentId, slot);
    // A consumable that was already in the panel is reported with false, too. Listeners only use the event to check again what the panel
    // holds.
    SendEventToApplyChanges(contentId, wasAdded, slot);
}

bool InventoryBase::Add(int contentId, int slot) {
    if (!ProfileInfo::HaveConsumable(contentId) || HasFactoryItemWithContentId(contentId)) return false;
    const auto cells = Cells();
    for (int i = 0; i < std::ssize(cells); ++i) {
        if (!cells[i]->IsEmpty() || (slot != ANY_SLOT && slot != i)) continue;
        cells[i]->ContentId(contentId);
        return true;
    }
    return false;
}

void InventoryBase::Clear(int contentId) {
    const auto cells = GetFactoryItemsWithContentId(contentId);
    if (!cells.empty()) cells.front()->ContentId(EMPTY_CELL_ID);
}

void InventoryBase::SendEventToApplyChanges(int contentId, bool status, int slot) {
    Dispatcher::Send(EventId::ConsumableInventoryStateChanged, InventoryChange{contentId, status, slot});
}

void InventoryBase::FillInventory() {
    if (!isAwaked) return;  // it couldn't receive its own requests yet; BeforeFirstFrame fills it
    const auto offer = [this](int id, int slot) {
        if (HasEmptyCell() && ProfileInfo::HaveConsumable(id) && !HasFactoryItemWithContentId(id)) RequestChange(id, /*status=*/true, slot);
    };
    const std::vector<int> saved = ProfileList();
    for (int slot = 0; slot < std::min<int>(Capacity(), saved.size()); ++slot) offer(saved[slot], slot);
    for (const int id : Candidates()) offer(id, ANY_SLOT);
}

void InventoryBase::OnConsumableBought(int id) {
    if (HasEmptyCell() && !HasFactoryItemWithContentId(id)) SetContentToInventory(id, /*status=*/true, ANY_SLOT);
}

void InventoryBase::MakeRoom() {
    if (Capacity() > 0 && !HasEmptyCell()) SetContentToInventory(Cells().back()->ContentId(), /*status=*/false, ANY_SLOT);
}

void InventoryBase::ClearPanel() {
    for (const auto& cell : Cells()) SetContentToInventory(cell->ContentId(), /*status=*/false, ANY_SLOT);
}

void InventoryBase::RemoveItemsThatAreNotMine() {
    for (const auto& cell : Cells())
        if (!ProfileInfo::HaveConsumable(cell->ContentId())) SetContentToInventory(cell->ContentId(), /*status=*/false, ANY_SLOT);
}

// ---- Into battle

void InventoryBase::SaveContent() {
    std::vector<int>& slots = BattleList();
    slots.clear();
    for (const auto& cell : Cells()) slots.push_back(cell->ContentId());
    if (!slots.empty()) ProfileList() = slots;  // before the end of the battle tutorial there are no cells: keep what was saved
}

void InventoryBase::OnWentToBattle() {
    RemoveItemsThatAreNotMine();
    SaveContent();
}
