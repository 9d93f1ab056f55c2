#pragma once

#include "engine/sprites/BaseSprite.h"
#include "game/battle/course/BattleEvents.h"

// The frame of a helicopter's sight: it lights up when the guided missile should be launched and can be.
class GunSightMKN : public Component {
public:
    Ref<BaseSprite> sprMissileAimed;
    Colour missileAimedActiveColor, missileAimedInactiveColor;

    void WhenWoken() override;

private:
    void OnSACLOSLaunchRequired(bool isRequired);
    void OnSecondaryWeaponUsed(const SecondaryShot& shot);

    bool launchRequired = false;
};
