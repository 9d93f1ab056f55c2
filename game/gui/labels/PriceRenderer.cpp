#include "game/gui/labels/PriceRenderer.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/tools/MiscToolsLooks.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"

SCENE_CLASS(PriceRenderer, Component, sprCoins, amount)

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
