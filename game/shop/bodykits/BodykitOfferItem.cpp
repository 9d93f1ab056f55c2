#include "game/shop/bodykits/BodykitOfferItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/catalogue/DecalData.h"
#include "game/link/catalogue/PatternData.h"
#include "game/shop/bodykits/DecalShop.h"
#include "game/shop/bodykits/PatternShop.h"

SCENE_CLASS(BodykitOfferItem, ShopOfferItem, sprBodykit, lblName)
SCENE_CLASS(PatternOfferItem, BodykitOfferItem)
SCENE_CLASS(DecalOfferItem, BodykitOfferItem)

void BodykitOfferItem::WhenWoken() {
    ShopOfferItem::WhenWoken();
    Dispatcher::Subscribe({EventId::OnLanguageChange, EventId::VehicleInstalled},  // the price depends on the vehicle's group
                          this, &BodykitOfferItem::UpdateElements);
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
    ShowPrices(*bodykit);
}

std::string BodykitOfferItem::GetUniqId() const {
    return std::to_string(bodykit->id);
}

void BodykitOfferItem::GoToShop() {
    const auto shop = Shop();
    if (!shop) return;
    GUIPager::SetActivePage(shop->GuiPageName());
    shop->SelectItem(bodykit->id);
}

void PatternOfferItem::Initialize(const std::vector<std::any>& parameters) {
    Show(std::any_cast<Shared<PatternData>>(parameters.at(0)));
}

Ref<ShopPage> PatternOfferItem::Shop() const {
    return PatternShop::Instance;
}

void DecalOfferItem::Initialize(const std::vector<std::any>& parameters) {
    Show(std::any_cast<Shared<DecalData>>(parameters.at(0)));
}

Ref<ShopPage> DecalOfferItem::Shop() const {
    return DecalShop::Instance;
}
