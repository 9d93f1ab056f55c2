#pragma once

#include "engine/sprites/BaseSprite.h"

// For sights that mark only a target: while there is none, a circle shows where a shell would hit.
class GunSightCircle : public Component {
public:
    Ref<BaseSprite> circle;

    void EachFrameLate() override;
};
