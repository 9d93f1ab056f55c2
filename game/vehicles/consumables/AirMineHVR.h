#pragma once

#include <vector>

#include "engine/animation/Animation.h"

// The looks of a mine that a warplane has left in the air: it unfolds, and rights itself however the plane lay.
class AirMineHVR : public Component {
public:
    static constexpr float STABILIZATION_SPEED = 1;  // radians a second, about

    void WhenWoken() override;
    void WhenEnabled() override;
    void EachFrame() override;

private:
    Ref<Animation> animation;
    std::vector<Shared<AnimationClip>> clips;  // the clips of this mine, in their order
};
