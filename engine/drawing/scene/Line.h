#pragma once

#include "engine/drawing/scene/SceneRenderer.h"

// A ribbon through some points, always turned to the camera.
class Line : public SceneRenderer {
public:
    std::vector<Vec3> points;
    bool inWorld = false;  // otherwise, the points are relative to the object and move with it
    float width = 0.1f, endWidth = 0.1f;
    Colour colour, endColour;
    bool glowing = false;

    Box Bounds() override;
    void AddTo(DrawList& solids, ParticleBatch& particles) override;
};
