#pragma once

#include "engine/sound/AudioClip.h"
#include "game/vehicles/consumables/BattleItem.h"

class SphereCollider;

// Lies on the ground until a vehicle comes near. Once it is armed, it hurts friends, too.
class Landmine : public BattleItem {
public:
    Ref<SceneObject> explosionEffect;
    Shared<AudioClip> explosionSound;

    void WhenEntered(Ref<Collider> visitor) override { CheckForExplode(visitor); }
    void WhileInside(Ref<Collider> visitor) override { CheckForExplode(visitor); }
    void WhenDestroyed() override;

protected:
    void SetUp() override;
    bool NeedsOwner() const override { return false; }

private:
    void ApplyParameters();
    void PutCorrectly();
    void Activation() { activated = true; }
    void CheckForExplode(const Ref<Collider>& collider);
    void PlayEffects();

    Ref<SphereCollider> sphereCollider;
    bool activated = false, exploded = false;  // only on its owner's device
};
