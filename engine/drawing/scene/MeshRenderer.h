#pragma once

#include "engine/drawing/scene/SceneRenderer.h"
#include "engine/models/Mesh.h"

// Shows a mesh where its object stands.
class MeshRenderer : public SceneRenderer {
public:
    Shared<Mesh> mesh;
    bool castsShadow = true;  // not needed for ground that lies under everything

    // Draws only the shadow, for example that of a simple body inside a house, which is cheaper than the house's many walls. Things behind
    // the body aren't drawn, because the house hides them.
    bool onlyShadow = false;

    Box Bounds() override;
    void AddTo(DrawList& solids, ParticleBatch& particles) override;
};
