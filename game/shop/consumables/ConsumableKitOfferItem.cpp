#include "game/shop/consumables/ConsumableKitOfferItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/texts/Localizer.h"
#include "game/shop/consumables/ConsumableKitInfo.h"
#include "game/shop/consumables/ConsumableKitInfoPage.h"

SCENE_CLASS(ConsumableKitOfferItem, ShopOfferItem, sprKit)

void ConsumableKitOfferItem::WhenWoken() {
    ShopOfferItem::WhenWoken();
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &ConsumableKitOfferItem::UpdateElements);
    UpdateElements();
}

void ConsumableKitOfferItem::Initialize(const std::vector<std::any>& parameters) {
    ConsumableKitInfo = std::any_cast<Shared<::ConsumableKitInfo>>(parameters.at(0));
    UpdateElements();
}

std::string ConsumableKitOfferItem::GetUniqId() const {
    return std::to_string(ConsumableKitInfo->id);
}

void ConsumableKitOfferItem::UpdateElements() {
    const auto& kit = ConsumableKitInfo;
    if (!kit) return;
    if (!kit->localizationKey.empty()) info->text = Localizer::GetText(kit->localizationKey);
    if (!kit->icon.empty()) sprKit->picture = kit->icon;
    ShowPrices(*kit);
}

void ConsumableKitOfferItem::GoToShop() {
    ConsumableKitInfoPage::Open(ConsumableKitInfo);
}
