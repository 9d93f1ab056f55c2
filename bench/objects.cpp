// What the frame loop and the copying of objects cost, without the game's own work.
#include <benchmark/benchmark.h>

#include "engine/data/SceneClass.h"
#include "engine/data/Templates.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"

namespace {
struct Still : Component {
    float size = 1;
    Vec3 place;
    Ref<SceneObject> other;
};
SCENE_CLASS(Still, Component, size, place, other)

struct Moving : Component {
    int frames = 0;
    void EachFrame() override { ++frames; }
};
SCENE_CLASS(Moving, Component, frames)

struct Waiting : Component {
    Routine Wait() {
        for (;;) co_await NextFrame;
    }
};

void FrameOf5000Objects(benchmark::State& state) {
    for (int i = 0; i < 5000; ++i) {
        auto object = SceneObject::Create("Object");
        object->Add<Still>();
        if (i % 10 == 0) object->Add<Moving>();
    }
    for (auto _ : state) StepFrame();
    Frame::DestroyEverything();
}
BENCHMARK(FrameOf5000Objects)->Unit(benchmark::kMicrosecond);

void FrameOf500Routines(benchmark::State& state) {
    auto waiting = SceneObject::Create("Waiting")->Add<Waiting>();
    for (int i = 0; i < 500; ++i) waiting->Run(waiting->Wait());
    for (auto _ : state) StepFrame();
    Frame::DestroyEverything();
}
BENCHMARK(FrameOf500Routines)->Unit(benchmark::kMicrosecond);

// A tank: 60 objects with 4 components each.
void CopyOfATemplate(benchmark::State& state) {
    auto tank = SceneObject::Create("Tank");
    tank->Active(false);
    for (int i = 1; i < 60; ++i) SceneObject::Create("Part", i % 4 ? tank : tank->Children().front());
    std::vector<Ref<SceneObject>> parts = tank->Below(HiddenToo);
    parts.push_back(tank);
    for (auto& part : parts) {
        for (int i = 0; i < 3; ++i) part->Add<Still>()->other = tank;
        part->Add<Moving>();
    }
    for (auto _ : state) {
        auto copy = tank->Copy();
        state.PauseTiming();
        copy->Destroy();
        Frame::End();
        state.ResumeTiming();
    }
    Frame::DestroyEverything();
}
BENCHMARK(CopyOfATemplate)->Unit(benchmark::kMicrosecond);
}

BENCHMARK_MAIN();
