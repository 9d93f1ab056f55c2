#pragma once

#include <map>
#include <vector>

#include "engine/objects/Component.h"
#include "rules/CatalogueTypes.h"

namespace Bravik {
struct BgTypePair {
    BgType bgType = BgType::none;
    std::vector<Ref<SceneObject>> bgComponents;
};

// Shows one of the backgrounds of a reward's tile.
class BgChanger : public Component {
public:
    std::vector<BgTypePair> bgTypeList;

    void Init();
    void SetBg(BgType bgType);  // none changes nothing

private:
    std::map<BgType, BgTypePair> bgTypeDic;
    bool isInited = false;
};
}
