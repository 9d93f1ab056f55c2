#include "game/gui/labels/PriceRenderer.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/options/Game.h"
#include "game/foundation/options/GameDataEditions.h"
#include "game/gui/tools/MiscToolsLooks.h"
#include "game/gui/tools/MiscToolsScene.h"

using ProfileInfo::PriceCurrency;
SCENE_CLASS(PriceRenderer, Component, sprCoins, amount)
SCENE_CLASS(PriceRendererEx, PriceRenderer, goldSprites, silverSprites)

void PriceRenderer::Price(const ProfileInfo::Price& newPrice) {
    price = newPrice;
    UpdateElements();
}

void PriceRenderer::UpdateElements() {
    const bool hasOwnCoins = GameDataEditions::IsGame(Game::Quillon);
    sprCoins->picture = price.SpriteName() + (hasOwnCoins ? "_b" : "");
    ShowAmount();
}

void PriceRenderer::ShowAmount() {
    amount->text = price.LocalizedValue();
    MiscTools::SetMoneySpecificColorIfCan(amount, price);
}

void PriceRendererEx::UpdateElements() {
    MiscTools::SetObjectsActivityByComponents(goldSprites, Price().currency == PriceCurrency::Gold);
    MiscTools::SetObjectsActivityByComponents(silverSprites, Price().currency == PriceCurrency::Silver);
    if (sprCoins) sprCoins->picture = Price().SpriteName();
    ShowAmount();
}
