#include "game/shop/offers/ShopOfferItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/gui/labels/PriceRenderer.h"
#include "game/link/catalogue/IShopItemData.h"
#include "game/shop/lots/OldPriceRenderer.h"

SCENE_CLASS(ShopOfferItem, SizedCell, btnBuy, priceRenderer, oldPriceRenderer, info)

void ShopOfferItem::WhenWoken() {
    btnBuy->OnClick += {this, &ShopOfferItem::Tapped};
}

void ShopOfferItem::Tapped() {
    if (!IsSwiped()) GoToShop();
}

void ShopOfferItem::ShowPrices(IShopItemData& offered) {
    const auto full = offered.Price();
    const bool hasPrice = ProfileInfo::IsAny(full);
    priceRenderer->object.Active(hasPrice);
    oldPriceRenderer->SetActive(hasPrice);
    if (!hasPrice) return;

    priceRenderer->Price(*offered.DiscountedPrice());
    oldPriceRenderer->OldPrice(*full);
}
