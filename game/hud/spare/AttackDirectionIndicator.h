#pragma once

#include "engine/sprites/BaseSprite.h"
#include "game/battle/course/BattleEvents.h"

// Spare: one arrow that points to where the last hit came from, as the camera saw it, and fades.
class AttackDirectionIndicator : public Component {
public:
    Ref<BaseSprite> indicator;
    Ref<SceneObject> wrapper;  // is turned
    float fadeOutSpeed = 1.5f;

    void WhenWoken() override;
    void EachFrame() override;

private:
    void DetermineAtackDirectrion(const AppliedDamage& hit);
};
