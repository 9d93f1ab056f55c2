// A step with ten dynamic tanks among 2,000 colliders on 600 x 600 m of hills: at most 1 ms of CPU time.
#include <benchmark/benchmark.h>

#include <cmath>
#include <memory>

#include "engine/math/Quat.h"
#include "engine/physics/PhysicsBody.h"
#include "engine/physics/PhysicsCollider.h"
#include "engine/physics/PhysicsWorld.h"

namespace {
struct Country {
    Country(int tanks, int dynamic) {
        std::vector<float> heights;
        for (int i = 0; i < 201 * 201; ++i) heights.push_back(2 * std::sin(i % 201 * 0.3f) * std::cos(i / 201 * 0.25f));
        Put(PhysicsShape::Heights(heights, 201, 3), {-300, 0, -300}, "Terrain");
        for (int i = 0; i < 2000; ++i) Put(PhysicsShape::Box({2, 3, 2}), {Spread(i * 0.618034f), 0, Spread(i * 0.754878f)}, "Default");

        for (int i = 0; i < tanks; ++i) {
            bodies.push_back(std::make_unique<PhysicsBody>(
                world, Pose{{i * 12.f - 60, 4, i * 7.f - 30}},
                PhysicsBody::Settings{.centreOfMass = {0, 0.6f, 0}, .vehicle = true, .kinematic = i >= dynamic}));
            std::vector<Vec3> track;
            for (int corner = 0; corner < 8; ++corner)
                track.push_back({corner & 1 ? 0.3f : -0.3f, corner & 2 ? 0.9f : 0, corner & 4 ? 3.f : -3.f});
            for (float x : {-1.2f, 1.2f}) Put(PhysicsShape::Hull(track), {x, 0, 0}, "Player", bodies.back().get());
            Put(PhysicsShape::Box({2.8f, 0.6f, 5}), {0, 1.2f, 0}, "Player", bodies.back().get());
            Put(PhysicsShape::Box({2, 0.7f, 2.5f}), {0, 1.85f, 0}, "Player", bodies.back().get());
        }
    }

    static float Spread(float v) { return (v - std::floor(v)) * 580 - 290; }

    void Put(PhysicsShape::Pointer shape, Vec3 place, std::string_view layer, PhysicsBody* body = nullptr) {
        colliders.push_back(std::make_unique<PhysicsCollider>(
            world, PhysicsCollider::Settings{.shape = std::move(shape), .pose = {place}, .layer = Layers::Named(layer)}, body));
    }

    void Step() {
        for (auto& body : bodies) {
            const Vec3 ahead = body->Current().rotation * Vec3{0, 0, 10};
            body->Velocity({ahead.x, body->Velocity().y, ahead.z});
            body->Spin({0, 0.3f, 0});
        }
        world.Step();
    }

    PhysicsWorld world;
    std::vector<std::unique_ptr<PhysicsBody>> bodies;
    std::vector<std::unique_ptr<PhysicsCollider>> colliders;
};

void Step(benchmark::State& state) {
    Country country(10, static_cast<int>(state.range(0)));
    for (int i = 0; i < 100; ++i) country.Step();
    for (auto _ : state) country.Step();
}
BENCHMARK(Step)->ArgName("dynamic")->Arg(10)->Arg(1)->Unit(benchmark::kMillisecond);

void Ray(benchmark::State& state) {
    Country country(10, 10);
    float turn = 0;
    for (auto _ : state) benchmark::DoNotOptimize(country.world.Ray({0, 3, 0}, Quat::Euler(2, ++turn, 0).Forward(), 200));
}
BENCHMARK(Ray);

void SphereSweep(benchmark::State& state) {
    Country country(10, 10);
    float turn = 0;
    for (auto _ : state) benchmark::DoNotOptimize(country.world.SphereSweep({0, 3, 0}, 0.05f, Quat::Euler(2, ++turn, 0).Forward(), 20));
}
BENCHMARK(SphereSweep);
}

BENCHMARK_MAIN();
