#pragma once

#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"

class VehicleController;

// An arrow that points at one attacker for a moment, and shows the damage of that attacker's last hit.
class AttackDirectionIndicatorMulti : public Component {
public:
    Ref<BaseSprite> sprIndicator;
    Ref<TextMesh> lblDamage;
    Ref<SceneObject> wrapper;                       // rotated to point at the attacker
    float duration = 1.5f, fadeOutDuration = 0.5f;  // seconds

    bool CheckAvailability(const Ref<VehicleController>& forAttacker) const { return !attacker || attacker == forAttacker; }
    void Indicate(const Ref<VehicleController>& byAttacker, int hitDamage);  // replaces what it was showing
    static Vec3 CalcShotDirection(const Ref<VehicleController>& attacker);   // on the screen; up is where the player's turret points

    void WhenWoken() override;
    void EachFrame() override;
    void WhenDisabled() override { Free(); }

private:
    void SetValues();
    void SetAlpha(float alpha);
    void BeforeReconnecting() { attacker = {}; }  // it fades without turning any more
    void Free();

    Ref<VehicleController> attacker;
    int damage = 0;
    float remaining = 0;  // seconds, including the fading
};
