#pragma once

#include "engine/sprites/BaseSprite.h"
#include "game/battle/course/BattleEvents.h"

// Tints the whole picture when the own vehicle is hit. The kinds differ in how strongly and how long; a screen has one of them.
class DamageTint : public Component {
public:
    Ref<BaseSprite> sprDamageEffectScreen;
    Colour startColor, endColor;  // at rest, at full strength

    void WhenWoken() override;

protected:
    virtual void OnVehicleTakesDamage(const AppliedDamage& hit) = 0;  // any vehicle: each kind picks out the own one
    void ShowStrength(float strength);                                // 0..1
    void Fading(bool on);                                             // shows the overlay and lets it fade

    bool isFading = false;
};
