#include "game/progress/wheel/RoulettItem.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/Format.h"

SCENE_CLASS(RoulettItem, PrizeTile, objectsToRotateWhenRoulettRotates)

void RoulettItem::Initialize(const std::vector<std::any>& parameters) {
    Data = std::any_cast<RoulettItemInfo>(parameters.at(0));
    object.name = Format("Item_{0:00}", Data.sector);
    UpdateElements();
}

void RoulettItem::UpdateElements() {
    object.pose.rotation = Quat::Euler(0, 0, -AngleOffset());
    ShowPrize(Data.entity, Data.bgType);
}

void RoulettItem::EachFrameLate() {
    for (const auto& upright : objectsToRotateWhenRoulettRotates) upright->Rotation({});
}
