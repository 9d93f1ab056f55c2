#pragma once

#include "game/spare/WaveSurface.h"

// Spare: endless waves from anywhere on the upper half of the surface.
class Array_Mat_Test : public WaveSurface {
public:
    void BeforeFirstFrame() override;
    void EachFrame() override;
};
