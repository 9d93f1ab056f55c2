#include "game/world/effects/EffectPoolDispatcher.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "game/foundation/tools/DT.h"
#include "game/world/effects/EffectMover.h"

SCENE_CLASS(EffectPoolDispatcher, Component)

void EffectPoolDispatcher::WhenWoken() {
    if (!singleton) {
        singleton = this;
        return;
    }
    DT::Log(Ref(&object), "There are more than one EffectPoolDispatcher on the scene");
    Enabled(false);
}

void EffectPoolDispatcher::WhenDestroyed() {
    if (singleton == Ref(this)) singleton = {};
}

Ref<SceneObject> EffectPoolDispatcher::GetEffectsParent() {
    return singleton ? Ref(&singleton->object) : Ref<SceneObject>();
}

Ref<SceneObject> EffectPoolDispatcher::GetFromPool(const Ref<SceneObject>& effect, Vec3 position, Quat rotation,
                                                   const Ref<SceneObject>& moverTarget, bool keepRotationOfTarget) {
    if (!effect) {
        DT::LogError("An effect without a template was not shown");
        return {};
    }
    if (!singleton) {
        DT::LogError("Effect {0} was not showing, EffectPool don't ready yet", effect->name);
        return {};
    }
    if (singleton->isPaused) return {};
    const Effect shown = singleton->GetEffect(effect);
    shown.Play(position, rotation);

    auto mover = shown.transform->Get<EffectMover>();
    if (moverTarget && !mover) {
        DT::LogError(
            "There is no EffectMover component attached to effect ({0}). Added. This will affect performance. "
            "Please fix effect template.",
            effect->name);
        mover = shown.transform->Add<EffectMover>();
    }
    if (mover) mover->SetTarget(moverTarget, keepRotationOfTarget);
    return shown.transform;
}

EffectPoolDispatcher::Effect EffectPoolDispatcher::GetEffect(const Ref<SceneObject>& effectObject) {
    auto& pool = effectPoolsDict[effectObject];
    std::erase_if(pool, [](const Effect& effect) { return !effect.transform; });  // destroyed with its parent
    const auto free = std::ranges::find_if(pool, &Effect::isFree);
    if (free != pool.end()) return *free;

    const Effect fresh(effectObject, &object);
    if (pool.size() < maxPoolSize)
        pool.push_back(fresh);
    else {
        DT::LogError("Overflow effects stack");
        Run(DestroyWhenFinished(fresh));
    }
    return fresh;
}

Routine EffectPoolDispatcher::DestroyWhenFinished(Effect effect) {
    do co_await NextFrame;
    while (!effect.isFree());
    if (effect.transform) effect.transform->Destroy();
}

EffectPoolDispatcher::Effect::Effect(const Ref<SceneObject>& effectObject, const Ref<SceneObject>& parent) {
    // Far below the map until it is placed.
    transform = effectObject->Copy(Pose{{0, -10000, 0}}, parent);
    particleSystems = transform->GetBelow<ParticleSystem>();
    sounds = transform->GetBelow<AudioSource>();
    if (particleSystems.empty()) DT::LogError(transform, "There is no ParticleSystem component on effect");
    for (auto& system : particleSystems) system->Stop();
}

bool EffectPoolDispatcher::Effect::isFree() const {
    const auto plays = [](auto& part) { return part && part->IsPlaying(); };
    return std::ranges::none_of(particleSystems, plays) && std::ranges::none_of(sounds, plays);
}

void EffectPoolDispatcher::Effect::Play(Vec3 position, Quat rotation) const {
    const auto parent = GetEffectsParent();
    if (transform->Parent() != parent) transform->Parent(parent);  // something has moved it to another parent since
    transform->Position(position);
    transform->Rotation(rotation);
    for (auto& system : particleSystems) system->Play();
    for (auto& sound : sounds) sound->Play();
}
