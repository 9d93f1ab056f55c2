#pragma once

#include <map>
#include <vector>

#include "engine/drawing/ParticleSystem.h"

// Shows short effects: shots, hits, explosions. Each template has a pool of copies that are played again and again.
//     EffectPoolDispatcher::GetFromPool(hitTemplate, hit.point, Quat::LookRotation(hit.normal));
class EffectPoolDispatcher : public Component {
public:
    static inline Ref<EffectPoolDispatcher> singleton;

    // The copy that now plays, or none. With an effect mover it follows `moverTarget`, and turns with it if wished.
    static Ref<SceneObject> GetFromPool(const Ref<SceneObject>& effect, Vec3 position, Quat rotation, bool useEffectMover = false,
                                        const Ref<SceneObject>& moverTarget = {}, bool keepRotationOfTarget = false);
    static Ref<SceneObject> GetEffectsParent();

    struct Effect {
        Ref<SceneObject> transform;
        Ref<ParticleSystem> particleSystem;  // on the copy itself, else the first below it

        explicit Effect(const Ref<SceneObject>& effectObject);
        bool isFree() const;
        void Play(Vec3 position, Quat rotation) const;
    };

    struct EffectPool {
        static constexpr size_t maxPoolSize = 50;

        Ref<SceneObject> effectObject;
        std::vector<Effect> effects;

        Effect GetEffect();  // a free one
    };

    void WhenWoken() override;
    void WhenDestroyed() override;

private:
    Routine DestroyWhenFinished(Effect effect);

    std::map<Ref<SceneObject>, EffectPool> effectPoolsDict;
};
