// What the picture of each place costs at 1280x720 and each quality level, in CPU time of all threads. `worst` is the dearest of a
// few views as a player has them, each at its best frame: a busy machine adds much to the others.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <ctime>

#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/device/Preferences.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/ScreenArea.h"
#include "engine/drawing/chip/Window.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/drawing/scene/SceneDrawing.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Physics.h"
#include "game/options/DeviceSettings.h"
#include "game/world/map/Map.h"
#include "game/world/quality/QualityManager.h"

namespace {
constexpr size_t views = 4;

// From a few metres above the ground, as behind a tank, towards the middle from all sides.
Pose FromDriversSeat(size_t view) {
    const Vec3 seats[views] = {{0, 0, -120}, {2, 0, -50}, {-80, 0, 4}, {110, 0, 10}};
    const Vec3 ground = Physics::Ray(seats[view] + Vec3::Up * 50, -Vec3::Up, 100, Layers::Mask({"Terrain"})).point;
    return {ground + Vec3::Up * 4.6f, Quat::Look(-seats[view]) * Quat::Euler(8, 0, 0)};
}

// Across the map, low over its busiest part, and down on it.
Pose FromTheAir(size_t view) {
    const Vec3 seats[views] = {{0, 330, -750}, {700, 300, 0}, {-300, 70, -200}, {0, 450, 700}};
    return {seats[view], Quat::Look(Vec3::Up * 100 - seats[view])};
}

// From above its four sides, over the roofs.
Pose FromAHelicopter(size_t view) {
    const Vec3 seats[views] = {{0, 34, -125}, {125, 34, 0}, {-70, 50, 110}, {-75, 30, -60}};
    return {seats[view], Quat::Look(Vec3::Up * 24 - seats[view])};
}

// The hangar's vehicle from all sides, a little from above: first from before its left side.
Pose RoundTheTurntable(size_t view) {
    const Quat turn = Quat::Euler(9, 139 + 90 * float(view), 0);
    return {Vec3::Up * 1.3f - turn.Forward() * 10.5f, turn};
}

struct Measured {
    const char *edition, *place;
    Pose (*seat)(size_t) = FromDriversSeat;
    const char* more = "";  // further lines of its scene
};

void Picture(benchmark::State& state, const Measured& one) {
    // 1. The place at this quality, with its smoke and snow under way.
    Resources::Open(std::string(PACKED_CONTENT "/../") + one.edition + "/resources");
    Window window({.title = "Benchmark", .width = 1280, .height = 720, .inMemory = true, .samples = 0});
    Renderer renderer(window);
    ScreenArea::Size(1280, 720);
    Templates::Build("place", std::string("Level : ") + one.place + one.more + "\nEye tag=MainCamera : Camera\nQuality : QualityManager");
    Camera::Main()->farthest = Map::Instance ? Map::Instance->CameraClippingDistance() : 1000;
    Preferences::SetInt("GraphicsLevel", static_cast<int>(state.range(0)));
    DeviceSettings::SetQuality();
    for (int frame = 0; frame < 100; ++frame) StepFrame(0.1);

    // 2. Each view in turn.
    std::vector<double> best(views, INFINITY);
    size_t turn = 0;
    for (auto _ : state) {
        const size_t view = turn++ % best.size();
        Camera::Main()->object.pose = one.seat(view);
        StepFrame();
        const std::clock_t start = std::clock();
        renderer.Begin();
        SceneDrawing::Draw(renderer);
        glFinish();
        best[view] = std::min(best[view], 1000.0 * static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC);
    }
    state.counters["worst"] = std::ranges::max(best);
    Frame::DestroyEverything();
}

void AtEachQuality(benchmark::internal::Benchmark* benchmark) {
    benchmark->DenseRange(0, 4)->Unit(benchmark::kMillisecond)->Iterations(60);
}

// tools/new-map adds a line for a new place, and tools/try-map measures that place alone.
constexpr Measured all[] = {
    {"drovane", "Village"},
    {"drovane", "Snowfield"},
    {"drovane", "Canyon"},
    {"drovane", "Perron"},
    {"drovane", "SpacePort"},
    {"pemzik", "ToyTown"},
    {"pemzik", "Sandpit"},
    {"pemzik", "Bathtub"},
    {"pemzik", "Quilt"},
    {"pemzik", "ToyFarm"},
    {"quillon", "CrystalValley"},
    {"quillon", "IceMoon"},
    {"quillon", "Hive"},
    {"quillon", "TwinSuns"},
    {"quillon", "RedWorld"},
    {"yselle", "Harbour"},
    {"yselle", "WinterFront"},
    {"yselle", "OldBridge"},
    {"yselle", "DuskTown"},
    {"yselle", "AutumnVillage"},
    {"zentrik", "Stadium"},
    {"zentrik", "Fairground"},
    {"zentrik", "WinterNight"},
    {"zentrik", "IceRace"},
    {"zentrik", "DesertTrack"},
    {"nortage", "WinterCity"},
    {"nortage", "Siberia"},
    {"nortage", "Sinai"},
    {"nortage", "Korea"},
    {"nortage", "NightCanyon"},
    {"halvren", "Islands", FromTheAir},
    {"halvren", "Mohave", FromTheAir},
    {"halvren", "Mountain", FromTheAir},
    {"halvren", "Nyday", FromTheAir},
    {"kestrane", "IceCoast", FromTheAir},
    {"kestrane", "Vulcan", FromTheAir},
    {"kestrane", "Ural", FromTheAir},
    {"kestrane", "Dubai", FromTheAir},
    {"kestrane", "Iraq", FromTheAir},
    {"orvalis", "Asteroids", FromTheAir},
    {"orvalis", "BlueAbyss", FromTheAir},
    {"orvalis", "Infinity", FromTheAir},
    {"morkane", "CanyonSky", FromAHelicopter},
    {"morkane", "Observatory", FromAHelicopter},
    {"morkane", "Skyline", FromAHelicopter},
    {"morkane", "Docks", FromAHelicopter},
    // In a hangar a vehicle stands on the turntable.
    {"drovane", "HangarHall", RoundTheTurntable, "\nTank at=0,0.63,0 : Colossus"},
    {"drovane", "HangarPavilion", RoundTheTurntable, "\nTank at=0,0.63,0 : Colossus"},
};
}

int main(int count, char** arguments) {
    for (const Measured& one : all)
        benchmark::RegisterBenchmark((std::string("Picture/") + one.edition + "/" + one.place).c_str(), Picture, one)->Apply(AtEachQuality);
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
}
