#pragma once

#include <vector>

#include "engine/math/Vec.h"

// A path over the ground: its corners, including start and end.
struct NavigationPath {
    enum class Status { Complete, Partial, Invalid };  // partial: it ends at the reachable point nearest to the goal

    Status status = Status::Invalid;
    std::vector<Vec3> corners;

    void Clear() { *this = {}; }
};
