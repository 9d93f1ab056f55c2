#include "engine/drawing/ScreenArea.h"
#include "engine/drawing/chip/PixelArea.h"
#include "engine/sprites/GlyphSheets.h"
#include "engine/sprites/SpritePainter.h"
#include "engine/widgets/DrawingOrder.h"
#include "engine/widgets/ShownInterface.h"
#include "engine/widgets/Widgets.h"

void Widgets::Draw(SpriteBatch& batch) {
    GlyphSheets::BeginFrame();

    // 1. How many pixels a unit covers, rounded as in the renderer.
    const Rect visible = VisibleArea();
    const PixelArea part(ScreenArea::Used(), int(ScreenArea::Size().x), int(ScreenArea::Size().y));
    static SpriteLayers layers;
    layers.Begin(visible);
    SpritePainter painter(layers, visible, {float(part.width) / visible.width, float(part.height) / visible.height});
    batch.Camera(visible, ScreenArea::Used());

    // 2. Everything, lowest first.
    const SeenBranches branches;
    const int lowest = DrawingOrder::Lowest();  // a curtain hides the cameras below it
    for (const auto& [camera, order, place, renderer] : DrawingOrder::Make()) {
        if (camera < lowest) continue;
        const Seen seen = branches.Of(renderer->object);
        if (seen.Nothing()) continue;
        painter.Enter(renderer->object.World(), seen.alpha);
        try {
            renderer->Paint(painter);
        } catch (...) {
            renderer->LogFailure("Paint");
        }
        layers.Finish(seen.window);
    }
    layers.Flush(batch);
}
