#pragma once

#include "engine/sprites/BaseSprite.h"
#include "game/battle/course/BattleEvents.h"

// The fixed sight of a helicopter's machine gun. It gives way while a target is aimed at.
class StaticGunSightMKN : public Component {
public:
    Ref<BaseSprite> sprStaticGunSight;
    Colour activeColor, inactiveColor;  // the second is never seen, as the sight is hidden then

    void WhenWoken() override;

private:
    void OnTargetAimed(const AimedTarget& aiming);
};
