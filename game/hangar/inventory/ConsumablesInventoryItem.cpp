#include "game/hangar/inventory/ConsumablesInventoryItem.h"

#include <tuple>

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/Widgets.h"
#include "game/battle/course/BattleInventory.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/inventory/ConsumablesPage.h"
#include "game/hangar/inventory/SuperWeaponsInventoryPanel.h"
#include "game/vehicles/consumables/ConsumableInfo.h"

SCENE_CLASS(ConsumablesInventoryItem, SizedCell, countWrapper, lblCount, sprite, emptyCellSpriteName, OnItemClick)

void ConsumablesInventoryItem::WhenWoken() {
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &ConsumablesInventoryItem::UpdateElements);
}

void ConsumablesInventoryItem::Initialize(const std::vector<std::any>& parameters) {
    std::tie(slotIndex, contentId) = std::any_cast<std::pair<int, int>>(parameters.at(0));
    parentInventoryPanel =
        std::any_cast<const ParamDict&>(parameters.at(1)).Value<Ref<InventoryBase>>(InventoryBase::PARAM_INVENTORY_PANEL);
    UpdateElements();
    object.name += "_" + GetUniqId();
}

void ConsumablesInventoryItem::ContentId(int id) {
    contentId = id;
    UpdateElements();
}

void ConsumablesInventoryItem::UpdateElements() {
    const auto info = ConsumableInfo::GetInfo(contentId);
    sprite->picture = info ? info->IconWithFrame() : emptyCellSpriteName;
    if (countWrapper) countWrapper->Active(bool(info));
    if (lblCount) lblCount->text = info ? std::to_string(BattleInventory::BattleAmount(contentId)) : "";
}

// On the page of consumables, a tap empties the slot. In the main menu, it only opens that page.
void ConsumablesInventoryItem::OnItemClick() {
    const auto& page = ConsumablesPage::Instance;
    if (!page) return;
    Widgets::IgnoreSecondClick();  // a double tap in the main menu must not empty the slot, too
    if (!page->IsActive())
        GUIPager::SetActivePage(ConsumablesPage::PAGE);
    else if (!IsEmpty())
        InventoryBase::RequestChange(contentId, /*status=*/false, slotIndex);
    page->SetTab(parentInventoryPanel.As<SuperWeaponsInventoryPanel>() ? ConsumablesPage::Tab::SuperWeapons
                                                                       : ConsumablesPage::Tab::Consumables);
}
