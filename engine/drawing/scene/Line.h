#pragma once

#include "engine/drawing/scene/SceneRenderer.h"

// A ribbon through some points, always seen from its broad side.
class Line : public SceneRenderer {
public:
    std::vector<Vec3> points;
    bool inWorld = false;  // else the points are in the object's frame and move with it
    float width = 0.1f, endWidth = 0.1f;
    Colour colour, endColour;
    bool glowing = false;

    Box Bounds() override;
    void AddTo(DrawList& solids, ParticleBatch& particles) override;
};
