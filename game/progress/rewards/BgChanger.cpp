#include "game/progress/rewards/BgChanger.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Log.h"
#include "game/gui/tools/MiscToolsScene.h"

namespace Bravik {
SCENE_RECORD(BgTypePair, bgType, bgComponents)
SCENE_CLASS(BgChanger, Component, bgTypeList)

void BgChanger::Init() {
    isInited = true;
    bgTypeDic.clear();
    for (auto& pair : bgTypeList)
        if (!pair.bgComponents.empty()) bgTypeDic[pair.bgType] = pair;
}

void BgChanger::SetBg(BgType bgType) {
    if (!isInited) Init();
    if (bgType == BgType::none) return;
    for (auto& [type, pair] : bgTypeDic) MiscTools::SetObjectsActivity(pair.bgComponents, false);

    const auto found = bgTypeDic.find(bgType);
    if (found == bgTypeDic.end()) return Log::Error("Cant turn on bg of type " + ToString(bgType) + " on item " + object.Path());
    MiscTools::SetObjectsActivity(found->second.bgComponents, true);
}
}
