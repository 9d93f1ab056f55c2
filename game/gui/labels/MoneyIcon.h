#pragma once

#include "engine/objects/Component.h"

// Gold or silver, one at a time.
class MoneyIcon : public Component {
public:
    Ref<SceneObject> goGoldIcon, goSilverIcon;
    bool isGold = false;

    bool IsGold() const { return isGold; }
    void IsGold(bool gold);
    void SetState();

    void BeforeFirstFrame() override { SetState(); }
};
