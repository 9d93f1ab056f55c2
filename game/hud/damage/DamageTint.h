#pragma once

#include "engine/sprites/BaseSprite.h"
#include "game/battle/course/BattleEvents.h"

// Tints the whole picture when the player's vehicle is hit. Derived classes decide how strongly and for how long; a screen has one.
class DamageTint : public Component {
public:
    Ref<BaseSprite> sprDamageEffectScreen;
    Colour startColor, endColor;  // at rest, at full strength

    void WhenWoken() override;

protected:
    virtual void OnVehicleTakesDamage(const AppliedDamage& hit) = 0;  // for hits on any vehicle; derived classes pick out the player's
    void ShowStrength(float strength);                                // 0..1
    void Fading(bool on);                                             // shows the overlay and starts the fading, or ends both

    bool isFading = false;
};
