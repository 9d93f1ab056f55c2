#pragma once

#include "engine/sprites/BaseSprite.h"

// For sights that only mark targets: without a target, a circle shows where a shell would hit.
class GunSightCircle : public Component {
public:
    Ref<BaseSprite> circle;

    void EachFrameLate() override;
    static constexpr int frameOrder = 1;  // after the camera has moved, or the circle would tremble
};
