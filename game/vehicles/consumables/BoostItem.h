#pragma once

#include "engine/sound/AudioClip.h"
#include "game/vehicles/consumables/WornItem.h"

// Shows everyone that a vehicle is being repaired, or is faster or stronger for a while.
class BoostItem : public WornItem {
public:
    Shared<AudioClip> startSound;
    float leastDuration = 2;  // seconds; a repair takes no time, and would not be seen
    Ref<SceneObject> token;   // turns above the vehicle
    float tokenSpin = 140;    // degrees a second

    void EachFrame() override;

protected:
    float Duration() const override;
    void Show(bool shown) override;
};
