#include "game/hangar/inventory/HangarConsumableItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/ToggleControl.h"
#include "engine/widgets/Widgets.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/labels/PriceRenderer.h"
#include "game/gui/pages/ParamDict.h"
#include "game/hangar/inventory/ConsumablesPage.h"
#include "game/hangar/inventory/InventoryBase.h"
#include "game/link/profile/HangarEvents.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"
#include "game/shop/bank/VIPManager.h"
#include "game/vehicles/consumables/ConsumableInfo.h"

SCENE_CLASS(HangarConsumableItem, SizedCell, lblName, lblDescription, lblCount, checkBox_ForBattle, sprites, setPriceScript, btnBuy,
            lblLotSize, vipIconWrapper, useConsumableSpriteWithFrame, OnClick, OnItemClick)

void HangarConsumableItem::WhenWoken() {
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &HangarConsumableItem::UpdateElements);
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &HangarConsumableItem::UpdateElements);
    Dispatcher::Subscribe(EventId::ConsumableInventoryStateChanged, this, &HangarConsumableItem::OnInventoryStateChanged);
    UpdateElements();
}

void HangarConsumableItem::Initialize(const std::vector<std::any>& parameters) {
    ConsumableId = std::any_cast<int>(parameters.at(0));
    targetInventoryPanel =
        std::any_cast<const ParamDict&>(parameters.at(1)).Value<Ref<InventoryBase>>(InventoryBase::PARAM_INVENTORY_PANEL);
    object.name = "Consumable_" + GetUniqId();
    UpdateElements();
}

int HangarConsumableItem::Count() const {
    const auto info = ConsumableInfo::GetInfo(ConsumableId);
    return info ? info->Count() : 0;
}

bool HangarConsumableItem::IsAlive() const {
    const auto info = ConsumableInfo::GetInfo(ConsumableId);
    return info && info->IsAlive();
}

void HangarConsumableItem::UpdateElements() {
    const auto info = ConsumableInfo::GetInfo(ConsumableId);
    if (!info) return;  // the item may wake before its id is set

    ShowDescription(info->LocalizedDescription());
    for (const auto& sprite : sprites) sprite->picture = info->GetIcon(IsFramed());
    vipIconWrapper->Active(info->isVip);
    ShowStock(*info);

    setPriceScript->Price(info->price.ToPrice());
    setPriceScript->object.Active(info->HasPrice());
    if (info->isHidden || !info->HasPrice()) btnBuy->Activated(false);  // never enabled here: a purchase may have disabled it

    checkBox_ForBattle->IsOn(targetInventoryPanel && targetInventoryPanel->IsAwaked() &&
                             targetInventoryPanel->HasFactoryItemWithContentId(ConsumableId));
}

void HangarConsumableItem::ShowDescription(std::string text) {
    if (lblName) {
        const size_t end = text.find('\n');
        lblName->text = text.substr(0, end);
        text.erase(0, end == text.npos ? end : end + 1);
    }
    lblDescription->text = text;
}

void HangarConsumableItem::ShowStock(const ConsumableInfo& info) {
    lblCount->text = std::to_string(Count());
    if (lblLotSize) lblLotSize->text = Format("{0} {1}", info.countToBuy, Localizer::GetText("pieces"));
}

void HangarConsumableItem::OnInventoryStateChanged(const InventoryChange& change) {
    if (change.consumableId == ConsumableId) UpdateElements();
}

void HangarConsumableItem::OnItemClick() {
    const bool takes = !checkBox_ForBattle->IsOn();
    if (takes && targetInventoryPanel && ProfileInfo::HaveConsumable(ConsumableId)) targetInventoryPanel->MakeRoom();
    InventoryBase::RequestChange(ConsumableId, takes);
    Widgets::IgnoreSecondClick();  // otherwise a double click would undo the change at once
}

void HangarConsumableItem::OnClick(Ref<ClickableItem> button) {
    if (button->object.name != "btnBuy") return;
    if (ConsumableInfo::GetInfo(ConsumableId)->IsEnabledByVipStatus())
        return ConsumablesPage::Instance->BuyConsumable(ConsumableId, /*beforeRequest=*/{this, [this] { btnBuy->Activated(false); }},
                                                        /*afterResult=*/{this, [this] { btnBuy->Activated(true); }});
    Dispatcher::Send(EventId::VipConsumableClicked, EventInfo_I(ConsumableId));
    VIPManager::OfferVipFor(ConsumableId);
}
