#pragma once

#include <vector>

#include "engine/animation/Animation.h"

// Animates a mine that a warplane has left in the air. It unfolds and turns upright, however the plane was tilted.
class AirMineHVR : public Component {
public:
    static constexpr float STABILIZATION_SPEED = 1;  // radians a second, about

    void WhenWoken() override;
    void WhenEnabled() override;
    void EachFrame() override;

private:
    Ref<Animation> animation;
    std::vector<Shared<AnimationClip>> clips;  // in the order in which they play
};
