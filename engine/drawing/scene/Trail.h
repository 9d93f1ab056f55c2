#pragma once

#include <deque>

#include "engine/drawing/scene/Line.h"

// A ribbon along its object's path. `colour` and `width` apply at the object, `endColour` and `endWidth` at the far end.
class Trail : public Line {
public:
    float seconds = 1;     // after which a point disappears
    float minStep = 0.1f;  // metres between two points
    bool emitting = true;

    void Clear();

    void WhenEnabled() override;
    void EachFrameLate() override;

private:
    std::deque<double> times;  // when the object was at each point, newest first as in `points`
};
