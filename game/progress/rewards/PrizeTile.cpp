#include "game/progress/rewards/PrizeTile.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/pictures/AtlasesManager.h"
#include "game/gui/tools/MiscToolsLooks.h"

SCENE_CLASS(PrizeTile, Component, sizeBg, sprite, lblCount, bgChanger, useConsumableSpriteWithFrame)

Vec2 PrizeTile::GetSize() const {
    return {sizeBg->dimensions.x * sizeBg->scale.x, sizeBg->dimensions.y * sizeBg->scale.y};
}

void PrizeTile::ShowPrize(const Bravik::Entity& prize, Bravik::BgType background) {
    if (bgChanger) bgChanger->SetBg(background);
    if (lblCount) lblCount->text = prize.Text();
    if (sprite) ShowPicture(prize, sprite);
}

void PrizeTile::ShowPicture(const Bravik::Entity& prize, const Ref<SlicedSprite>& on) const {
    const std::string picture = prize.GetSprite(useConsumableSpriteWithFrame);
    on->object.Active(!picture.empty());
    if (picture.empty()) return;
    on->collection = AtlasesManager::GetAtlasDataByEntity(prize.type);
    on->picture = picture;
    MiscTools::ResizeSlicedSpriteAccordingToTextureProportions(on);
}
