#pragma once

#include "game/world/spare/WaveSurface.h"

// Waves without end, from anywhere on the upper half.
class Array_Mat_Test : public WaveSurface {
public:
    void BeforeFirstFrame() override;
    void EachFrame() override;
};
