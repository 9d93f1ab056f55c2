#pragma once

#include "engine/animation/Curve.h"
#include "engine/base/Enum.h"
#include "engine/drawing/scene/SceneRenderer.h"
#include "engine/models/Mesh.h"

class ParticleSystem;

// For components that want to know when particles hit their object.
struct IParticleTarget {
    virtual ~IParticleTarget() = default;
    virtual void WhenParticlesHit(Ref<ParticleSystem> other) = 0;  // once a frame
};

// Smoke, fire, dust, sparks: many small pictures that fly from its object and fade. They start along its z axis.
//     Smoke : ParticleSystem emissionRate=20 lifetime=2,3 speed=1,2 size=1,1.5 sizes=[1 3] colours=[#3A3836 #3A383600]
class ParticleSystem : public SceneRenderer {
public:
    INNER_ENUM(Shape, Point, Sphere, Box, Cone)

    std::string picture = "smoke";  // or "fire", "glow", "spark", "ring", "clod" (earth and scrap); a material's "_MainTex" goes first
    bool glowing = false;           // adds its light to what is behind it
    Shared<Mesh> mesh;              // drawn in place of the picture; it turns with the object, and a size of 1 is its own
    bool playWhenShown = true;
    bool loop = true;
    float duration = 5;       // seconds of emission
    float emissionRate = 10;  // particles a second
    int burst = 0;            // emitted at once, at the start of each duration
    int limit = 1000;         // of particles at a time

    Shape shape = Shape::Cone;  // where particles start; a sphere's fly in all directions, a cone's spread by `angle`
    float radius = 0.1f;        // metres
    float angle = 15;           // degrees from the z axis
    Vec3 boxSize = Vec3::One;

    // Each particle gets a value between the two.
    Vec2 lifetime{1, 1};  // seconds
    Vec2 speed{1, 1};     // metres a second
    Vec2 size{1, 1};      // metres
    Vec2 turn{0, 360};    // degrees
    Vec2 spin;            // degrees a second

    Colour startColour;
    std::vector<Colour> colours;  // over its life, evenly spaced; multiplied by the start colour
    Curve alphas;                 // over its life, with keys at any share of it: [0:1 0.3:0]
    std::vector<float> sizes;     // over its life, evenly spaced, as multiples of its size
    float gravity = 0;            // metres a second, each second; below 0, particles rise
    float drag = 0;               // share of its speed that a particle loses in a second
    bool followsObject = false;   // particles in flight move along with the object
    bool collides = false;        // particles end at colliders, whose objects are told

    struct CollisionEvent {
        Ref<SceneObject> object;
        Vec3 intersection, normal;
    };

    // These also apply to the particle systems below this one.
    void Play();
    void Stop();  // particles in flight finish their lives
    void Clear();
    bool IsPlaying() const { return emitting || !flying.empty(); }  // this system alone, until its last particle is gone

    Box Bounds() override;
    void AddTo(DrawList& solids, ParticleBatch& particles) override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void EachFrame() override;

    // Spare: nothing calls these.
    std::vector<CollisionEvent> CollisionEvents(const Ref<SceneObject>& with) const;  // of this frame

private:
    struct Flying {
        Vec3 position, velocity;
        float age, life, size, turn, spin;
    };
    void Emit(int count);
    void Collide(float seconds);
    Colour ColourAt(float share) const;  // of a life
    Pose Frame() const;                  // to which the particles' positions are relative
    void AddMeshes(DrawList& solids, Colour tint);

    std::vector<Flying> flying;
    std::vector<Material> tinted;  // one material for each particle that is a mesh, because a draw list has no colours of its own
    std::vector<CollisionEvent> collisions;
    bool emitting = false;
    float played = 0;  // seconds of this duration that are over
    float due = 0;     // particles to emit; the fraction waits for the next frame
};
