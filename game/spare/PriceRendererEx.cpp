#include "game/spare/PriceRendererEx.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "game/gui/tools/MiscToolsScene.h"

using ProfileInfo::PriceCurrency;

SCENE_CLASS(PriceRendererEx, PriceRenderer, goldSprites, silverSprites)

void PriceRendererEx::UpdateElements() {
    MiscTools::SetObjectsActivityByComponents(goldSprites, Price().currency == PriceCurrency::Gold);
    MiscTools::SetObjectsActivityByComponents(silverSprites, Price().currency == PriceCurrency::Silver);
    if (sprCoins) sprCoins->picture = Price().SpriteName();
    ShowAmount();
}
