#include "engine/drawing/scene/ParticleSystem.h"

#include <algorithm>
#include <random>

#include "engine/data/SceneClass.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/ParticleBatch.h"
#include "engine/drawing/chip/PaintedPictures.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/math/Maths.h"
#include "engine/objects/Now.h"
#include "engine/physics/Physics.h"

SCENE_CLASS(ParticleSystem, Component, picture, mesh, glowing, playWhenShown, loop, duration, emissionRate, burst, limit, shape, radius,
            angle, boxSize, lifetime, speed, size, turn, spin, startColour, colours, alphas, sizes, gravity, drag, followsObject, collides,
            sharedMaterials, Play, Stop, Clear)

// A random number from 0 to below 1. Particles have their own generator, so they don't disturb the game's and look the same in every run.
static float Share() {
    static std::minstd_rand random;
    return float(random() % 65536) / 65536;
}
static float Between(Vec2 range) {
    return range.x + (range.y - range.x) * Share();
}

static Vec3 InsideSphere() {
    for (;;) {
        const Vec3 point{Between({-1, 1}), Between({-1, 1}), Between({-1, 1})};
        if (point.LengthSquared() <= 1) return point;
    }
}

// Interpolates evenly spaced values at `share` of a life.
template <class T>
static T Over(const std::vector<T>& values, float share, T none) {
    if (values.empty()) return none;
    const float place = Clamp01(share) * float(values.size() - 1);
    const size_t before = size_t(place), after = std::min(before + 1, values.size() - 1);
    return Lerp(values[before], values[after], place - float(before));
}

Colour ParticleSystem::ColourAt(float share) const {
    const Colour colour = Over(colours, share, Colour());
    return alphas.keys.empty() ? colour : colour.WithAlpha(colour.a * alphas.At(share));
}

void ParticleSystem::Play() {
    for (auto& system : object.GetBelow<ParticleSystem>()) {
        if (!system->emitting) system->played = system->due = 0;
        system->emitting = true;
    }
}

void ParticleSystem::Stop() {
    for (auto& system : object.GetBelow<ParticleSystem>()) system->emitting = false;
}

void ParticleSystem::Clear() {
    for (auto& system : object.GetBelow<ParticleSystem>()) system->flying.clear();
}

void ParticleSystem::WhenEnabled() {
    SceneRenderer::WhenEnabled();
    emitting = playWhenShown;
    played = due = 0;
}

void ParticleSystem::WhenDisabled() {
    SceneRenderer::WhenDisabled();
    emitting = false;
    flying.clear();
}

Pose ParticleSystem::Frame() const {
    return followsObject ? object.World() : Pose();
}

void ParticleSystem::EachFrame() {
    const float seconds = Now::frameTime;

    // 1. Move the particles in flight.
    const float kept = std::max(0.f, 1 - drag * seconds);
    for (Flying& one : flying) {
        one.age += seconds;
        one.velocity = (one.velocity - Vec3::Up * (gravity * seconds)) * kept;
        one.position += one.velocity * seconds;
        one.turn += one.spin * seconds;
    }
    if (collides) Collide(seconds);
    std::erase_if(flying, [](const Flying& one) { return one.age >= one.life; });
    if (!emitting) return;

    // 2. Emit what is due.
    if (played == 0) due += float(burst);
    due += emissionRate * seconds;
    const int count = int(due);
    due -= float(count);
    Emit(count);

    // 3. Begin again, or end.
    played += seconds;
    if (played < duration) return;
    played = 0;
    emitting = loop;
}

void ParticleSystem::Collide(float seconds) {
    // 1. Check the line along which each particle has just moved.
    collisions.clear();
    std::vector<Ref<SceneObject>> hitObjects;
    const Pose frame = Frame();
    for (Flying& one : flying) {
        const auto hit = Physics::Line(frame.Point(one.position - one.velocity * seconds), frame.Point(one.position), Layers::All,
                                       Physics::Triggers::Ignored);
        if (!hit) continue;
        one.age = one.life;
        collisions.push_back({hit.Object(), hit.point, hit.normal});
        if (std::ranges::find(hitObjects, hit.Object()) == hitObjects.end()) hitObjects.push_back(hit.Object());
    }

    // 2. Tell the objects only now, because they may stop or clear this system.
    for (const auto& hitObject : hitObjects)
        for (const auto& target : hitObject->GetAll<IParticleTarget>()) target->WhenParticlesHit(this);
}

std::vector<ParticleSystem::CollisionEvent> ParticleSystem::CollisionEvents(const Ref<SceneObject>& with) const {
    std::vector<CollisionEvent> events = collisions;
    std::erase_if(events, [&](const CollisionEvent& event) { return event.object != with; });
    return events;
}

void ParticleSystem::Emit(int count) {
    const Pose start = object.World().Inside(Frame());
    for (; count > 0 && int(flying.size()) < limit; count--) {
        Vec3 from, way = Vec3::Forward;
        switch (shape) {
            case Shape::Point:
                break;
            case Shape::Sphere:
                from = InsideSphere() * radius;
                way = InsideSphere().Normalised();
                break;
            case Shape::Box:
                from = Vec3{Between({-0.5f, 0.5f}), Between({-0.5f, 0.5f}), Between({-0.5f, 0.5f})} * boxSize;
                break;
            case Shape::Cone: {
                const float round = Between({0, 360}), out = std::sqrt(Share());
                const Vec3 side = Quat::AngleAxis(round, Vec3::Forward) * Vec3::Right;
                from = side * (radius * out);
                way = Vec3::Forward + side * (std::tan(Clamp(angle, 0, 89) * Radians) * out);
                break;
            }
        }
        const float scale = start.scale.x;
        const Vec3 velocity = start.Direction(way.Normalised()) * (Between(speed) * scale);
        flying.push_back(
            {start.Point(from), velocity, 0, std::max(Between(lifetime), 0.01f), Between(size) * scale, Between(turn), Between(spin)});
    }
}

Box ParticleSystem::Bounds() {
    const Pose frame = Frame();
    Box bounds{object.Position(), object.Position()};
    const Box shape = mesh ? mesh->Bounds().Moved({{}, object.Rotation()}) : Box::Around({}, Vec3::One);
    for (const Flying& one : flying) bounds.Hold(shape.Moved({frame.Point(one.position), {}, frame.scale * one.size}));
    return bounds;
}

void ParticleSystem::AddTo(DrawList& solids, ParticleBatch& particles) {
    // 1. Use the picture and tint of its material, or one of the painted pictures.
    const Material* material = sharedMaterials.empty() ? nullptr : sharedMaterials[0].Pointer().get();
    const Texture* texture = material ? material->Texture("_MainTex").Pointer().get() : nullptr;
    const Rect part = texture ? Rect::Unit : PaintedPictures::Particle(picture);
    // The picture is transparent outside this oval. Zero means that it fills its square.
    const Vec2 oval = texture ? Vec2{} : PaintedPictures::ParticleOval(picture);
    if (!texture) texture = &PaintedPictures::Particles();
    const Colour tint = material && material->Sets("_TintColor") ? startColour * material->Colour("_TintColor") : startColour;
    if (mesh) return AddMeshes(solids, tint);

    // 2. Draw every particle at its age.
    const Pose frame = Frame();
    for (const Flying& one : flying) {
        const float share = one.age / one.life;
        const Colour colour = tint * ColourAt(share);
        particles.Add(*texture, {.position = frame.Point(one.position),
                                 .size = one.size * frame.scale.x * Over(sizes, share, 1.f),
                                 .turn = one.turn,
                                 .part = part,
                                 .colour = glowing ? PackedColour::Glowing(colour) : PackedColour::Premultiplied(colour),
                                 .oval = oval,
                                 .shines = picture == "fire"});  // fire glows by itself; others have a dark side
    }
}

void ParticleSystem::AddMeshes(DrawList& solids, Colour tint) {
    while (tinted.size() < flying.size())
        tinted.push_back(sharedMaterials.empty() ? Material(glowing ? "Glowing" : "Blended") : FirstMaterial());

    const Pose frame = Frame();
    const Quat rotation = object.Rotation();
    for (size_t i = 0; i < flying.size(); ++i) {
        const Flying& one = flying[i];
        const float share = one.age / one.life;
        tinted[i].Colour("_Color", tint * ColourAt(share));
        const Pose pose{frame.Point(one.position), rotation, frame.scale * (one.size * Over(sizes, share, 1.f))};
        solids.Add(*mesh, tinted[i], pose, sortingOrder, /*castsShadow=*/false);
    }
}
