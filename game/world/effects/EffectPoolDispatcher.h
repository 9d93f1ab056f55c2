#pragma once

#include <unordered_map>
#include <vector>

#include "engine/drawing/scene/ParticleSystem.h"
#include "engine/sound/AudioSource.h"

// Shows short effects: shots, hits, explosions. Each template has a pool of copies that are reused.
//     EffectPoolDispatcher::GetFromPool(hitTemplate, hit.point, Quat::Look(hit.normal));
class EffectPoolDispatcher : public Component {
public:
    static inline Ref<EffectPoolDispatcher> singleton;

    // Returns the copy that now plays; may be null. It follows `moverTarget`, if there is one, and rotates with it if requested.
    static Ref<SceneObject> GetFromPool(const Ref<SceneObject>& effect, Vec3 position, Quat rotation,
                                        const Ref<SceneObject>& moverTarget = {}, bool keepRotationOfTarget = false);
    static Ref<SceneObject> GetEffectsParent();  // effects that are moved below it outlive their vehicle; may be null

    void WhenWoken() override;
    void WhenPaused(bool paused) override { isPaused = paused; }
    void WhenDestroyed() override;

private:
    struct Effect {
        Ref<SceneObject> transform;
        std::vector<Ref<ParticleSystem>> particleSystems;
        std::vector<Ref<AudioSource>> sounds;

        Effect(const Ref<SceneObject>& effectObject, const Ref<SceneObject>& parent);
        bool isFree() const;
        void Play(Vec3 position, Quat rotation) const;
    };
    using EffectPool = std::vector<Effect>;
    static constexpr size_t maxPoolSize = 50;

    Effect GetEffect(const Ref<SceneObject>& effectObject);  // one that isn't playing
    Routine DestroyWhenFinished(Effect effect);

    std::unordered_map<Ref<SceneObject>, EffectPool> effectPoolsDict;
    // The application is in the background. Others fight on, but all their effects would appear at once when the player returns.
    bool isPaused = false;
};
