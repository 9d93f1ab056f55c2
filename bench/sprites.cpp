// What 400 cells of five sprites and a text each cost the main thread in a frame.
#include <benchmark/benchmark.h>

#include "bench/EmptyOpenGl.h"
#include "engine/device/Files.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/ScreenArea.h"
#include "engine/drawing/SpriteBatch.h"
#include "engine/drawing/chip/Window.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "engine/sprites/Sprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/InterfaceCamera.h"
#include "engine/widgets/Widgets.h"

namespace {
struct Page {
    Window window{{.title = "Benchmark", .width = 1280, .height = 720, .inMemory = true}};
    Renderer renderer{window};
    SpriteBatch batch;
    std::vector<Ref<SceneObject>> rows;

    Page() {
        ScreenArea::Size(1280, 720);
        const auto font = Files::Read("/usr/share/fonts/truetype/roboto/unhinted/RobotoCondensed-Bold.ttf");
        FontData::Standard(Shared<FontData>::Make("benchmark", font.value()));
        SceneObject::Create("Camera")->Add<InterfaceCamera>();
        const auto picture = Shared<SpriteCollection>::Make("white", Shared<Texture>::Make("white", Image(16, 16)), Vec2{90, 50});
        const auto page = SceneObject::Create("Page");
        // On any screen a page is 1920 by 1080 units, which the cells fill.
        for (int y = 0; y < 20; ++y) {
            rows.push_back(SceneObject::Create("Row", page));
            for (int x = 0; x < 20; ++x) {
                const auto cell = SceneObject::Create("Cell", rows.back());
                cell->pose.position = {float(x) * 96 + 48, float(y) * 54 + 27, 0};
                for (int i = 0; i < 5; ++i) {
                    const auto sprite = SceneObject::Create("Picture", cell)->Add<Sprite>();
                    sprite->collection = picture;
                    sprite->picture = "whole";  // the only picture of a collection made like this
                }
                const auto text = SceneObject::Create("Text", cell)->Add<TextMesh>();
                text->text = "250";
                text->size = 14;
            }
        }
    }
    ~Page() { Frame::DestroyEverything(); }
};
}

static void ToBatch(benchmark::State& state) {
    Page page;
    for (auto _ : state) {
        page.batch.Clear();
        Widgets::Draw(page.batch);
    }
}
BENCHMARK(ToBatch)->Unit(benchmark::kMicrosecond);

// Each frame moves something to another place in the scene, so everything has to be sorted again.
static void ToBatchAfterAChange(benchmark::State& state) {
    Page page;
    for (auto _ : state) {
        page.rows.front()->Parent({});
        page.rows.front()->Parent(page.rows.back()->Parent());
        page.batch.Clear();
        Widgets::Draw(page.batch);
    }
}
BENCHMARK(ToBatchAfterAChange)->Unit(benchmark::kMicrosecond);

static void WithDrawing(benchmark::State& state) {
    Page page;
    openGlCalls = 0;
    for (auto _ : state) {
        page.renderer.Begin();
        page.batch.Clear();
        Widgets::Draw(page.batch);
        page.renderer.Draw(page.batch);
    }
    state.counters["calls"] = double(openGlCalls) / double(state.iterations());
}
BENCHMARK(WithDrawing)->Unit(benchmark::kMicrosecond);

BENCHMARK_MAIN();
