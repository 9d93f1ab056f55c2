#pragma once

#include "engine/sprites/BaseSprite.h"
#include "game/battle/course/BattleEvents.h"

// The frame of a helicopter's sight. It lights up when the guided missile is ready and should be launched.
class GunSightMKN : public Component {
public:
    Ref<BaseSprite> sprMissileAimed;
    Colour missileAimedActiveColor, missileAimedInactiveColor;

    void WhenWoken() override;

private:
    void OnSACLOSLaunchRequired(bool isRequired);
    void OnSecondaryWeaponUsed(const SecondaryShot& shot);
};
