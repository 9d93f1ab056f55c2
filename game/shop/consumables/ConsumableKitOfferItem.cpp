#include "game/shop/consumables/ConsumableKitOfferItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/ClickableItem.h"
#include "engine/sprites/ScrollableArea.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/labels/PriceRenderer.h"
#include "game/link/texts/Localizer.h"
#include "game/shop/consumables/ConsumableKitInfo.h"
#include "game/shop/consumables/ConsumableKitInfoPage.h"
#include "game/shop/lots/OldPriceRenderer.h"

SCENE_CLASS(ConsumableKitOfferItem, SizedCell, sprKit, btnBuy, priceRenderer, oldPriceRenderer, info)

void ConsumableKitOfferItem::WhenWoken() {
    btnBuy->OnClick += {this, &ConsumableKitOfferItem::GoToConsumableKitInfoPage};
    Dispatcher::Subscribe(EventId::OnLanguageChange, {this, &ConsumableKitOfferItem::UpdateElements});
    UpdateElements();
}

void ConsumableKitOfferItem::Initialize(const std::vector<std::any>& parameters) {
    ConsumableKitInfo = std::any_cast<Shared<::ConsumableKitInfo>>(parameters.at(0));
    UpdateElements();
}

std::string ConsumableKitOfferItem::GetUniqId() {
    return std::to_string(ConsumableKitInfo->id);
}

void ConsumableKitOfferItem::UpdateElements() {
    const auto& kit = ConsumableKitInfo;
    if (!kit) return;
    if (!kit->localizationKey.empty()) info->text = Localizer::GetText(kit->localizationKey);
    if (!kit->icon.empty()) sprKit->picture = kit->icon;
    kit->ShowPriceIn(*priceRenderer);
    oldPriceRenderer->SetActive(ProfileInfo::IsAny(kit->Price()));
    if (kit->Price()) oldPriceRenderer->OldPrice(*kit->Price());
}

void ConsumableKitOfferItem::GoToConsumableKitInfoPage() {
    if (const auto list = ScrollableArea(); !list || !list->IsSwipeInProgress()) ConsumableKitInfoPage::Open(ConsumableKitInfo);
}
