// A physics step with ten tanks among 2,000 colliders on 600 x 600 m of hills. It should take at most 1 ms of CPU time.
#include <benchmark/benchmark.h>

#include <cmath>

#include "engine/objects/Frame.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/HullCollider.h"
#include "engine/physics/Physics.h"

namespace {
struct Hills : Collider {
    PhysicsShape::Pointer Shape(Vec3) const override {
        constexpr int perSide = 201;  // points, 3 m apart
        std::vector<float> heights;
        for (int i = 0; i < perSide * perSide; ++i) heights.push_back(2 * std::sin(i % perSide * 0.3f) * std::cos(i / perSide * 0.25f));
        return PhysicsShape::Heights(heights, perSide, 3);
    }
    Form CurrentForm() const override { return {}; }  // a new Shape is made when this changes: never
};

struct Driver : Component {
    Ref<RigidBody> body;
    Ref<SceneObject> turret;
    void WhenEnabled() override { body = object.Get<RigidBody>(); }
    void EachPhysicsStep() override {
        const Vec3 ahead = object.Rotation() * Vec3{0, 0, 10};
        // These move only the dynamic tanks. For the others they are mere numbers.
        body->Velocity({ahead.x, body->Velocity().y, ahead.z});
        body->Spin({0, 0.3f, 0});
        // The turret rises and turns by next to nothing, so that its collider moves, too. Any angle will do, so its height serves as one.
        turret->pose.rotation = Quat::Euler(0, turret->pose.position.y += 1e-5f, 0);
    }
};

struct Country {
    // Physics moves `dynamic` of the ten tanks, as it moves a device's own. The others are only placed where their owners say.
    Country(int dynamic = 10) {
        Put<Hills>({-300, 0, -300})->object.layer = Layers::Named("Terrain");
        for (int i = 0; i < 2000; ++i) Put<BoxCollider>({Spread(i * 0.618034f), 0, Spread(i * 0.754878f)})->size = {2, 3, 2};
        for (int i = 0; i < 10; ++i) PutTank({i * 12.f - 60, 4, i * 7.f - 30}, i >= dynamic);
        for (int i = 0; i < 100; ++i) Step();  // until the tanks have landed
    }
    ~Country() { Frame::DestroyEverything(); }

    // Multiples of an irrational number spread evenly over the country, without a pattern.
    static float Spread(float v) { return (v - std::floor(v)) * 580 - 290; }

    template <class C>
    static Ref<C> Put(Vec3 place, Ref<SceneObject> parent = {}) {
        auto object = SceneObject::Create("", parent);
        object->pose.position = place;
        if (parent) object->layer = Layers::Named("Player");
        return object->Add<C>();
    }

    static void PutTank(Vec3 place, bool kinematic) {
        auto body = Put<RigidBody>(place);
        body->vehicle = true;
        body->kinematic = kinematic;
        body->mass = 1000;
        body->centreOfMass = {0, 0.6f, 0};
        Ref<SceneObject> tank = &body->object;
        for (float x : {-1.2f, 1.2f})
            Put<HullCollider>({x, 0, 0}, tank)->points = {{-0.3f, 0, -2.2f},  {0.3f, 0, -2.2f},  {-0.3f, 0, 2.2f},  {0.3f, 0, 2.2f},
                                                          {-0.3f, 0.45f, -3}, {0.3f, 0.45f, -3}, {-0.3f, 0.45f, 3}, {0.3f, 0.45f, 3},
                                                          {-0.3f, 0.9f, -3},  {0.3f, 0.9f, -3},  {-0.3f, 0.9f, 3},  {0.3f, 0.9f, 3}};
        auto hull = Put<BoxCollider>({0, 1.2f, 0}, tank), turret = Put<BoxCollider>({0, 0.65f, 0}, &hull->object);
        hull->size = {2.8f, 0.6f, 5};
        turret->size = {2, 0.7f, 2.5f};
        tank->Add<Driver>()->turret = &turret->object;
    }

    static void Step() {
        Frame::FirstFrameHooks();
        Frame::PhysicsStepHooks();
        Physics::Step();
    }
};

void Step(benchmark::State& state) {
    Country country(int(state.range(0)));
    for (auto _ : state) country.Step();
}
BENCHMARK(Step)->ArgName("dynamic")->Arg(10)->Arg(1)->Unit(benchmark::kMillisecond);

void Ray(benchmark::State& state) {
    Country country;
    float turn = 0;
    for (auto _ : state) benchmark::DoNotOptimize(Physics::Ray({0, 3, 0}, Quat::Euler(2, ++turn, 0).Forward(), 200));
}
BENCHMARK(Ray);

void SphereSweep(benchmark::State& state) {
    Country country;
    float turn = 0;
    for (auto _ : state) benchmark::DoNotOptimize(Physics::SphereSweep({0, 3, 0}, 0.05f, Quat::Euler(2, ++turn, 0).Forward(), 20));
}
BENCHMARK(SphereSweep);
}

BENCHMARK_MAIN();
