#include "game/shop/consumables/ConsumableKitItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/labels/PriceRenderer.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/link/texts/Localizer.h"
#include "game/shop/consumables/ConsumableKitInfo.h"
#include "game/shop/consumables/ConsumableKitInfoPage.h"
#include "game/shop/lots/SaleSticker.h"

SCENE_CLASS(ConsumableKitItem, SizedCell, lblDescription, sprite, saleSticker, vipObjects, priceRenderer, OnClick)

void ConsumableKitItem::WhenWoken() {
    Dispatcher::Subscribe(EventId::DiscountStateChanged, this, &ConsumableKitItem::OnDiscountStateChanged);
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &ConsumableKitItem::UpdateElements);
    UpdateElements();
}

void ConsumableKitItem::Initialize(const std::vector<std::any>& parameters) {
    ConsumableKitId = std::any_cast<int>(parameters.at(0));
    object.name = "Kit_" + GetUniqId();
    UpdateElements();
}

void ConsumableKitItem::UpdateElements() {
    const auto kit = ConsumableKitInfo::GetInfo(ConsumableKitId);
    if (!kit) return;  // the item may wake before its id is set

    lblDescription->text = Localizer::GetText(kit->localizationKey);
    if (!kit->icon.empty()) sprite->picture = kit->icon;
    saleSticker->ShowDiscount(kit->HasActiveDiscount() ? kit->DiscountVal() : 0);
    MiscTools::SetObjectsActivity(vipObjects, kit->IsForVip());
    if (priceRenderer) kit->ShowPriceIn(*priceRenderer);
}

void ConsumableKitItem::OnDiscountStateChanged(const DiscountChange& change) {
    if (ConsumableKitInfo::KitOfDiscountChange(change) == ConsumableKitId) UpdateElements();
}

void ConsumableKitItem::OnClick(Ref<ClickableItem> button) {
    if (button->object.name == "btnConsumableKitInfo") ConsumableKitInfoPage::Open(ConsumableKitInfo::GetInfo(ConsumableKitId));
}
