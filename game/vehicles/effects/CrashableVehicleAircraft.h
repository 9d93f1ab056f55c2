#pragma once

#include <vector>

#include "game/vehicles/effects/CrashableVehicleBase.h"

class Animation;
class ObjectRenderer;

// A plane's wreck. It falls as its animation says, trails the plane's smoke, and explodes on the way.
class CrashableVehicleAircraft : public CrashableVehicleBase {
public:
    Ref<Animation> animation;
    Ref<SceneObject> animatedBody;  // the part of the wreck that falls
    Ref<SceneObject> damageEffect;  // the plane's smoke and fire
    Ref<SceneObject> explosionTemplate;

    void WhenWoken() override;
    void EachPhysicsStep() override;

private:
    void Crash() override;
    void Restore() override;
    void ShowDamage(bool shown);
    void ShowEffects(bool shown);

    bool isCrashStarted = false, isExploded = false;
    float lastVehicleSpeed = 0;
    double animationStartTime = 0;
    Home animatedBodyHome, damageEffectHome;
    std::vector<Ref<ObjectRenderer>> effectsRenderers;  // of the wreck
};
