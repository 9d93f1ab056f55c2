// What an analytics event costs the main thread with the stand-ins on. It is built, handed to both services, and written for posting.
#include <benchmark/benchmark.h>

#include "engine/device/Device.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "game/link/analytics/GoogleAnalytics.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "standins/Collector.h"
#include "standins/StandInTracker.h"

static void AnalyticsEvent(benchmark::State& state) {
    for (auto _ : state) {
        GoogleAnalyticsWrapper::LogEvent(CustomEventHitBuilder()
                                             .SetParameter(GAEvent::Category::ConsumableBuying)
                                             .AddTo<GAEvent::Action>(GAEvent::Subject::ConsumableID, 12)
                                             .SetPlayerLevelLabel());
        benchmark::DoNotOptimize(Collector::TakeBatch());
    }
}
BENCHMARK(AnalyticsEvent)->Unit(benchmark::kMicrosecond);

int main(int argc, char** argv) {
    Device::DebugBuild(false);               // a debug build sends no events
    Collector::Start("http://127.0.0.1:1");  // it posts in frames, and there are none here
    for (const auto kind : {Tracker::Kind::Hits, Tracker::Kind::Events}) Tracker::Install(kind, std::make_unique<StandInTracker>(kind));
    SceneObject::Create("Analytics")->Add<GoogleAnalytics>();

    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
    Frame::DestroyEverything();
}
