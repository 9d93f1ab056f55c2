#include <algorithm>

#include "engine/drawing/PixelArea.h"
#include "engine/objects/SceneObject.h"
#include "engine/sprites/Curtain.h"
#include "engine/sprites/FlatRenderer.h"
#include "engine/sprites/GlyphSheets.h"
#include "engine/sprites/InterfaceCamera.h"
#include "engine/sprites/ShownInterface.h"
#include "engine/sprites/SpritePainter.h"
#include "engine/sprites/Sprites.h"

// Everything that is shown, sorted by camera, sorting order and place in the scene. The sorted row is kept, so that a frame
// in which nothing changed only looks through it.
class DrawingOrder {
public:
    struct Entry {
        int camera, sortingOrder, place;
        FlatRenderer* renderer;

        auto Height() const { return std::tuple(camera, sortingOrder, place, renderer->number); }
    };

    static const std::vector<Entry>& Make() {
        auto& renderers = ShownInterface::renderers;
        static std::vector<Entry> entries;
        entries.clear();
        for (FlatRenderer* renderer : renderers) {
            const InterfaceCamera* camera = ShownInterface::CameraOf(renderer->object);
            entries.push_back({camera ? camera->order : Nowhere, renderer->sortingOrder, renderer->object.TreeOrder(), renderer});
        }

        if (!std::ranges::is_sorted(entries, {}, &Entry::Height)) {
            std::ranges::sort(entries, {}, &Entry::Height);
            for (size_t i = 0; i < entries.size(); ++i) {
                renderers[i] = entries[i].renderer;
                renderers[i]->place = i;
            }
        }
        return entries;
    }

    static constexpr int Nowhere = INT_MIN;  // no camera shows it
};

void Sprites::Draw(SpriteBatch& batch) {
    GlyphSheets::BeginFrame();

    // 1. The pixels that a unit covers, as the renderer will have it.
    const Rect visible = VisibleArea();
    const PixelArea part(ScreenPart(), static_cast<int>(ScreenSize().x), static_cast<int>(ScreenSize().y));
    static SpriteLayers layers;
    layers.Begin(visible);
    SpritePainter painter(layers, visible,
                          {static_cast<float>(part.width) / visible.width, static_cast<float>(part.height) / visible.height});
    batch.Camera(visible, ScreenPart());

    // 2. Everything, from the lowest up.
    const SeenBranches branches;
    const int lowest = Curtain::Highest().value_or(DrawingOrder::Nowhere + 1);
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
