#pragma once

#include "engine/sprites/BaseSprite.h"
#include "game/battle/course/BattleEvents.h"

// The fixed sight of a helicopter's machine gun. Hidden while a target is aimed at.
class StaticGunSightMKN : public Component {
public:
    Ref<BaseSprite> sprStaticGunSight;
    Colour activeColor, inactiveColor;  // inactiveColor is never seen, because the sight is hidden then

    void WhenWoken() override;

private:
    void OnTargetAimed(const AimedTarget& aiming);
};
