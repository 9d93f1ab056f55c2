#include "game/spare/Array_Particle_Collision.h"

#include <algorithm>

#include "engine/data/SceneClass.h"

SCENE_CLASS(Array_Particle_Collision, WaveSurface, speed, obj, hit)

void Array_Particle_Collision::EachFrame() {
    Advance(speed);
    Show();
}

void Array_Particle_Collision::WhenParticlesHit(Ref<ParticleSystem> ps) {
    const auto collisionEvents = ps->CollisionEvents(obj ? obj : target);
    for (const auto& event : collisionEvents) {
        const auto free = std::ranges::find_if(array, [](const Wave& wave) { return wave.phase >= 1; });
        if (free == array.end()) return;
        *free = {(event.intersection - target->Position()).Normalised(), 0};
        if (!hit) continue;
        hit->object.Position(event.intersection);
        hit->object.Rotation(Quat::Look(event.normal));
        hit->Play();
    }
}
