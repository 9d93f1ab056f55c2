#pragma once

#include <climits>
#include <tuple>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/sprites/FlatRenderer.h"

// Everything that is shown, sorted by camera, sorting order and place in the scene. The order is kept, so a frame without changes only has
// to check it. For this folder only.
class DrawingOrder {
public:
    struct Entry {
        int camera, sortingOrder, place;  // `camera`: its order, or Nowhere; `place`: in the scene's tree
        FlatRenderer* renderer;

        // Higher ones lie on top. On the same object, the one created last is on top.
        auto Height() const { return std::tuple(camera, sortingOrder, place, renderer->number); }
    };

    static const std::vector<Entry>& Make();
    static int Lowest();  // cameras below it are hidden by a curtain

    static constexpr int Nowhere = INT_MIN;  // no camera shows it
};
