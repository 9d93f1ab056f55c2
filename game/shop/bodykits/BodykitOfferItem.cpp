#include "game/shop/bodykits/BodykitOfferItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/ScrollableArea.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/labels/PriceRenderer.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/looks/DecalData.h"
#include "game/hangar/looks/PatternData.h"
#include "game/shop/bodykits/DecalShop.h"
#include "game/shop/bodykits/PatternShop.h"
#include "game/shop/lots/OldPriceRenderer.h"

SCENE_CLASS(BodykitOfferItem, FactoryClickableItem, sprBodykit, btnBuy, priceRenderer, oldPriceRenderer, info, lblName, sizeBg)
SCENE_CLASS(PatternOfferItem, BodykitOfferItem)
SCENE_CLASS(DecalOfferItem, BodykitOfferItem)

void BodykitOfferItem::WhenWoken() {
    btnBuy->OnClick += {this, &BodykitOfferItem::GoToBodykitShopAction};
    for (const EventId id : {EventId::OnLanguageChange, EventId::VehicleInstalled})  // the price goes by the vehicle's group
        Dispatcher::Subscribe(id, {this, &BodykitOfferItem::UpdateElements});
}

void BodykitOfferItem::Show(Shared<BodykitData> offered) {
    bodykit = std::move(offered);
    UpdateElements();
}

void BodykitOfferItem::UpdateElements() {
    if (!bodykit) return;
    if (lblName) lblName->text = bodykit->Description();
    info->text = bodykit->GetBonusesText();
    sprBodykit->picture = bodykit->IdString();

    const auto full = bodykit->Price();
    priceRenderer->object.Active(full.has_value());
    oldPriceRenderer->SetActive(full.has_value());
    if (!full) return;
    priceRenderer->Price(*bodykit->DiscountedPrice());
    oldPriceRenderer->OldPrice(*full);
}

Vec2 BodykitOfferItem::GetSize() {
    return sizeBg->dimensions * Vec2{sizeBg->scale.x, sizeBg->scale.y};
}

std::string BodykitOfferItem::GetUniqId() {
    return std::to_string(bodykit->id);
}

void BodykitOfferItem::GoToBodykitShopAction() {
    const auto shop = Shop();
    if (!shop || (ScrollableArea() && ScrollableArea()->IsSwipeInProgress())) return;
    const int id = bodykit->id;
    GUIPager::SetActivePage(shop->GuiPageName());
    shop->SelectItem(id);
}

void PatternOfferItem::Initialize(const std::vector<std::any>& parameters) {
    Show(std::any_cast<Shared<PatternData>>(parameters.at(0)));
}

Ref<ShopPage> PatternOfferItem::Shop() {
    return PatternShop::Instance;
}

void DecalOfferItem::Initialize(const std::vector<std::any>& parameters) {
    Show(std::any_cast<Shared<DecalData>>(parameters.at(0)));
}

Ref<ShopPage> DecalOfferItem::Shop() {
    return DecalShop::Instance;
}
