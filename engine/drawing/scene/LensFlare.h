#pragma once

#include "engine/drawing/scene/SceneRenderer.h"

// The glare around a bright light.
class LensFlare : public SceneRenderer {
public:
    float brightness = 1;
    float size = 2;  // metres
    Colour colour;

    Box Bounds() override;
    void AddTo(DrawList& solids, ParticleBatch& particles) override;
};
