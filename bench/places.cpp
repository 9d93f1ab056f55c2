// What it costs to draw each place at 1280x720 and each quality level, in CPU time of all threads. `worst` is the slowest of a few views
// that players have. Each view counts with its best frame, because the others take much longer on a busy machine.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <regex>

#include "engine/content/ContentBundle.h"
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
#include "game/link/profile/DeviceSettings.h"
#include "game/world/map/Map.h"
#include "game/world/quality/QualityManager.h"

namespace {
constexpr size_t views = 4;

// From a few metres above the ground, as behind a tank, towards the middle from four sides.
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

// From above the map's four sides, over the roofs.
Pose FromAHelicopter(size_t view) {
    const Vec3 seats[views] = {{0, 34, -125}, {125, 34, 0}, {-70, 50, 110}, {-75, 30, -60}};
    return {seats[view], Quat::Look(Vec3::Up * 24 - seats[view])};
}

// The hangar's vehicle from all sides, slightly from above, beginning in front of its left side.
Pose RoundTheTurntable(size_t view) {
    const Quat turn = Quat::Euler(9, 139 + 90 * float(view), 0);
    return {Vec3::Up * 1.3f - turn.Forward() * 10.5f, turn};
}

using Seat = Pose (*)(size_t view);

struct Measured {
    std::string edition, place;
    Seat seat;
    std::string more = {};  // further lines of its scene
};

void Picture(benchmark::State& state, const Measured& one) {
    // 1. The place at this quality, after ten seconds, so that its smoke and snow are there.
    Resources::Open(PACKED_CONTENT "/../" + one.edition + "/resources");
    Window window({.title = "Benchmark", .width = 1280, .height = 720, .inMemory = true, .samples = 0});
    Renderer renderer(window);
    ScreenArea::Size(1280, 720);
    Templates::Build("place", "Level : " + one.place + one.more + "\nEye tag=MainCamera : Camera\nQuality : QualityManager");
    Camera::Main()->farthest = Map::Instance ? Map::Instance->CameraClippingDistance() : 1000;
    Preferences::SetInt("GraphicsLevel", int(state.range(0)));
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
        best[view] = std::min(best[view], 1000.0 * double(std::clock() - start) / CLOCKS_PER_SEC);
    }
    state.counters["worst"] = std::ranges::max(best);
    Frame::DestroyEverything();
}

void AtEachQuality(benchmark::internal::Benchmark* benchmark) {
    benchmark->DenseRange(0, 4)->Unit(benchmark::kMillisecond)->Iterations(60);
}

// The places of all battle maps, and two hangars.
std::vector<Measured> AllPlaces() {
    const std::pair<std::string, Seat> editions[] = {
        {"drovane", FromDriversSeat}, {"pemzik", FromDriversSeat},  {"quillon", FromDriversSeat}, {"yselle", FromDriversSeat},
        {"zentrik", FromDriversSeat}, {"nortage", FromDriversSeat}, {"halvren", FromTheAir},      {"kestrane", FromTheAir},
        {"orvalis", FromTheAir},      {"morkane", FromAHelicopter}};
    static const std::regex level("(?:^|\\n)Level : (\\w+)");
    std::vector<Measured> all;
    for (const auto& [edition, seat] : editions)
        for (const auto& file : std::filesystem::directory_iterator(PACKED_CONTENT "/../" + edition + "/Linux/" + edition)) {
            const auto bundle = ContentBundle::Open(file);
            for (const auto& scene : bundle->AssetsOfType("scene")) {
                const std::string text = bundle->Read(scene);
                if (std::smatch found; std::regex_search(text, found, level)) all.push_back({edition, found[1], seat});
            }
        }
    for (const char* hangar : {"HangarHall", "HangarPavilion"})  // with a vehicle on the turntable
        all.push_back({"drovane", hangar, RoundTheTurntable, "\nTank at=0,0.63,0 : Colossus"});
    return all;
}
}

int main(int count, char** arguments) {
    for (const Measured& one : AllPlaces())
        benchmark::RegisterBenchmark(("Picture/" + one.edition + "/" + one.place).c_str(), Picture, one)->Apply(AtEachQuality);
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
}
