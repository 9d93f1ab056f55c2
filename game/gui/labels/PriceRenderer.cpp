#include "game/gui/labels/PriceRenderer.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/tools/MiscToolsLooks.h"
#include "game/options/Edition.h"

SCENE_CLASS(PriceRenderer, Component, sprCoins, amount)

void PriceRenderer::Price(const ProfileInfo::Price& newPrice) {
    price = newPrice;
    UpdateElements();
}

void PriceRenderer::UpdateElements() {
    sprCoins->picture = Format(Edition::Current().pictures.coins, price.SpriteName());
    ShowAmount();
}

void PriceRenderer::ShowAmount() {
    amount->text = price.LocalizedValue();
    MiscTools::SetMoneySpecificColorIfCan(amount, price);
}
