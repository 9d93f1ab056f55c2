#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/sound/AudioClip.h"

class GrenadeLauncher;
class VehicleController;
struct ConsumableInfo;

// One grenade of a launcher's volley. It has a rigid body and a sphere that is a trigger, and explodes at the first thing that it touches.
class Grenade : public Component {
public:
    Ref<SceneObject> explosionEffect;
    std::vector<Shared<AudioClip>> explosionSounds;
    float speed = 185;  // metres a second; the slower, the higher its arc

    void Init(const Ref<GrenadeLauncher>& launcher, const ConsumableInfo& info);
    // It can't explode before `activationDuration` seconds are over.
    void Throw(Vec3 fromPosition, Quat rotation, Vec3 aimPosition, float activationDuration);
    static Vec3 CalculateThrowForce(Vec3 origin, Vec3 target, float timeToTarget);  // the velocity that takes it there in that time

    void WhenEntered(Ref<Collider> visitor) override { TryExplode(visitor); }
    void WhileInside(Ref<Collider> visitor) override { TryExplode(visitor); }

private:
    bool IsActivated() const { return Now::time > activationTime; }
    bool CheckExplosion(const Ref<Collider>& collider) const;
    void TryExplode(const Ref<Collider>& collider);
    void Explode();
    void PlayEffects();

    Ref<GrenadeLauncher> launcher;
    Ref<VehicleController> owner;
    unsigned hitMask = 0;
    double activationTime = 0;
    bool isExploded = false;
};
