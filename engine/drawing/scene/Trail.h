#pragma once

#include <deque>

#include "engine/drawing/scene/Line.h"

// A ribbon along the way that its object took, which fades towards its end. `colour` and `width` are those at the object.
class Trail : public Line {
public:
    float seconds = 1;     // after which a point of it is gone
    float minStep = 0.1f;  // metres between two points
    bool emitting = true;

    void Clear();

    void WhenEnabled() override;
    void EachFrameLate() override;

private:
    std::deque<double> times;  // when the object was at each point, newest first as in `points`
};
