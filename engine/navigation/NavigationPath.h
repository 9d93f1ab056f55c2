#pragma once

#include <vector>

#include "engine/math/Vec.h"

// A way over the ground by its turning points, start and end included.
struct NavigationPath {
    enum class Status { Complete, Partial, Invalid };  // partial: it ends at the reachable point nearest to the goal

    Status status = Status::Invalid;
    std::vector<Vec3> corners;

    void Clear() { *this = {}; }
};
