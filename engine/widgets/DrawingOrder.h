#pragma once

#include <climits>
#include <tuple>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/sprites/FlatRenderer.h"

// Everything that is shown, sorted by camera, sorting order and place in the scene. The sorted row is kept, so that a frame
// in which nothing changed only looks through it. For this folder alone.
class DrawingOrder {
public:
    struct Entry {
        int camera, sortingOrder, place;  // `camera`: its order, or Nowhere; `place`: in the scene's tree
        FlatRenderer* renderer;

        // Higher ones lie on top; of several on one object, the one made last.
        auto Height() const { return std::tuple(camera, sortingOrder, place, renderer->number); }
    };

    static const std::vector<Entry>& Make();
    static int Lowest();  // cameras below it are hidden by a curtain

    static constexpr int Nowhere = INT_MIN;  // no camera shows it
};
