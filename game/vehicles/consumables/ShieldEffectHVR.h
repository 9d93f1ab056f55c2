#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

class MeshRenderer;
class ParticleSystem;

// The shield of a warplane: particles in the shape of each of its parts, and different ones while the shield runs out.
class ShieldEffectHVR : public Component {
public:
    Ref<ParticleSystem> startEffectTemplate, endEffectTemplate;

    void Play();
    void SetActive(bool value);
    void SetEndEffectDelay(float duration);  // `duration` is the shield's; the end effect finishes with it

    void WhenDisabled() override;

private:
    void SetEffects(std::vector<Ref<ParticleSystem>>& list, const Ref<ParticleSystem>& effectTemplate);
    void PlayEndEffect();
    static bool CheckLODLevel(const MeshRenderer& part);
    static bool CheckParts(const MeshRenderer& part);

    std::vector<Ref<ParticleSystem>> startEffects, endEffects;
    bool isActive = false;
};
