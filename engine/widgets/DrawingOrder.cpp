#include "engine/widgets/DrawingOrder.h"

#include <algorithm>

#include "engine/widgets/Curtain.h"
#include "engine/widgets/InterfaceCamera.h"
#include "engine/widgets/ShownInterface.h"

const std::vector<DrawingOrder::Entry>& DrawingOrder::Make() {
    auto& renderers = FlatRenderer::shown;
    static std::vector<Entry> entries;
    entries.clear();
    for (FlatRenderer* renderer : renderers) {
        const InterfaceCamera* camera = ShownInterface::CameraOf(renderer->object);
        entries.push_back({camera ? camera->order : Nowhere, renderer->sortingOrder, renderer->object.TreeOrder(), renderer});
    }

    // Put the renderers in the same order, so that the next frame finds them sorted.
    if (!std::ranges::is_sorted(entries, {}, &Entry::Height)) {
        std::ranges::sort(entries, {}, &Entry::Height);
        for (size_t i = 0; i < entries.size(); ++i) {
            renderers[i] = entries[i].renderer;
            renderers[i]->place = i;  // its index in `shown`; an entry's `place` is in the scene's tree
        }
    }
    return entries;
}

int DrawingOrder::Lowest() {
    return Curtain::Highest().value_or(Nowhere + 1);  // without a curtain, only what no camera shows is hidden
}
