#include "game/shop/consumables/ConsumableKitInfoItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pictures/AtlasesManager.h"
#include "game/gui/tools/MiscToolsLooks.h"
#include "game/progress/rewards/BgChanger.h"

SCENE_CLASS(ConsumableKitInfoItem, SizedCell, lblText, sprite, useConsumableSpriteWithFrame, bgChanger)

void ConsumableKitInfoItem::WhenWoken() {
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &ConsumableKitInfoItem::UpdateElements);
}

void ConsumableKitInfoItem::Initialize(const std::vector<std::any>& parameters) {
    entity = std::any_cast<Bravik::Entity>(parameters.at(0));
    index = std::any_cast<int>(parameters.at(1));
    UpdateElements();
}

void ConsumableKitInfoItem::UpdateElements() {
    if (bgChanger) bgChanger->SetBg(entity.bgType);
    lblText->text = entity.Text();

    const std::string picture = entity.GetSprite(useConsumableSpriteWithFrame);
    if (picture.empty()) return;
    sprite->collection = AtlasesManager::GetAtlasDataByEntity(entity.type);
    sprite->picture = picture;
    MiscTools::ResizeSlicedSpriteAccordingToTextureProportions(sprite);
}
