#pragma once

#include "engine/objects/Component.h"

// Shows either the gold icon or the silver one.
class MoneyIcon : public Component {
public:
    Ref<SceneObject> goGoldIcon, goSilverIcon;
    bool isGold = false;

    bool IsGold() const { return isGold; }
    void IsGold(bool gold);
    void SetState();

    void BeforeFirstFrame() override { SetState(); }
};
