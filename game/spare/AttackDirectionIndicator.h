#pragma once

#include "engine/sprites/BaseSprite.h"
#include "game/battle/course/BattleEvents.h"

// Spare: an arrow that points to where the last hit came from, relative to the camera, and fades.
class AttackDirectionIndicator : public Component {
public:
    Ref<BaseSprite> indicator;
    Ref<SceneObject> wrapper;  // rotated to point at the attacker
    float fadeOutSpeed = 1.5f;

    void WhenWoken() override;
    void EachFrame() override;

private:
    void DetermineAtackDirectrion(const AppliedDamage& hit);
};
