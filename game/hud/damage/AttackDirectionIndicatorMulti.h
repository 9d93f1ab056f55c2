#pragma once

#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"

class VehicleController;

// An arrow that follows one attacker for a moment, with the damage of his last hit.
class AttackDirectionIndicatorMulti : public Component {
public:
    Ref<BaseSprite> sprIndicator;
    Ref<TextMesh> lblDamage;
    Ref<SceneObject> wrapper;                       // is turned
    float duration = 1.5f, fadeOutDuration = 0.5f;  // seconds

    bool CheckAvailability(const Ref<VehicleController>& forAttacker) const { return !attacker || attacker == forAttacker; }
    void Indicate(const Ref<VehicleController>& byAttacker, int hitDamage);  // in place of what it shows
    static Vec3 CalcShotDirection(const Ref<VehicleController>& attacker);   // on the screen; up is where the own turret points

    void WhenWoken() override;
    void EachFrame() override;
    void WhenDisabled() override { Free(); }

private:
    void SetValues();
    void SetAlpha(float alpha);
    void BeforeReconnecting() { attacker = {}; }  // it fades where it points
    void Free();

    Ref<VehicleController> attacker;
    int damage = 0;
    float remaining = 0;  // seconds, with the fading
};
