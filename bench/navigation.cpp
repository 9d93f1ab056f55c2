// A mesh for a map of 300 x 300 m with 300 houses, a path across it, and nine moving vehicles.
#include "engine/navigation/NavigationMesh.h"

#include <benchmark/benchmark.h>

#include <cmath>

namespace {
NavigationSource Map() {
    NavigationSource source;
    constexpr int points = 201;  // along a side, 1.5 m apart
    for (int z = 0; z < points; ++z)
        for (int x = 0; x < points; ++x) {
            source.points.push_back({x * 1.5f, 2 * std::sin(x * 0.15f) * std::cos(z * 0.12f), z * 1.5f});
            const int corner = z * points + x;
            if (x < points - 1 && z < points - 1)
                source.triangles.insert(source.triangles.end(),
                                        {corner, corner + points, corner + 1, corner + 1, corner + points, corner + points + 1});
        }
    for (int i = 0; i < 300; ++i) {  // multiples of these two numbers spread the houses evenly, but not in rows
        const Vec3 centre{std::fmod(i * 0.618034f, 1.f) * 300, 0, std::fmod(i * 0.754878f, 1.f) * 300};
        auto& house = source.solids.emplace_back();
        for (int corner = 0; corner < 8; ++corner)
            house.push_back(centre + Vec3{corner & 1 ? 3.f : -3.f, corner & 2 ? 5.f : -3.f, corner & 4 ? 2.f : -2.f});
    }
    return source;
}

void Build(benchmark::State& state) {
    const NavigationSource source = Map();
    for (auto _ : state) NavigationMesh mesh(source);
}
BENCHMARK(Build)->Unit(benchmark::kMillisecond);

void Path(benchmark::State& state) {
    const NavigationMesh mesh(Map());
    NavigationPath path;
    for (auto _ : state) mesh.FindPath({5, 0, 5}, {295, 0, 290}, path);
}
BENCHMARK(Path)->Unit(benchmark::kMillisecond);

void FrameWithNineMoving(benchmark::State& state) {
    NavigationMesh mesh(Map());
    std::vector<int> ids;
    for (int i = 0; i < 9; ++i) ids.push_back(mesh.AddObstacle(Box::Around({0, 1, 0}, {3, 2, 6}), /*pose=*/{}));
    float way = 0;
    for (auto _ : state) {
        way = std::fmod(way + 0.16f, 200.f);  // metres
        for (int i = 0; i < 9; ++i) mesh.MoveObstacle(ids[i], {{20.f + i * 30, 0, 20 + way}});
        mesh.Update();
    }
}
BENCHMARK(FrameWithNineMoving)->Unit(benchmark::kMillisecond);
}

BENCHMARK_MAIN();
