#pragma once

#include "engine/objects/Component.h"
#include "game/battle/bonuses/BonusInfo.h"

// A bonus that lies on the map. Nobody can take one yet; it can be hidden until its time.
class BonusItem : public Component {
public:
    BonusInfo info;

    void SetVisible(bool visible);
};
