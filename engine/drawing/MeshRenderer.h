#pragma once

#include "engine/drawing/Mesh.h"
#include "engine/drawing/SceneRenderer.h"

// Shows a mesh where its object stands.
class MeshRenderer : public SceneRenderer {
public:
    Shared<Mesh> mesh;
    bool castsShadow = true;  // ground that lies under everything needn't

    // Not seen itself: a simple body inside a house, say, which throws the shadow in place of the house's many walls. What it hides from a
    // camera isn't drawn.
    bool onlyShadow = false;

    Box Bounds() override;
    void AddTo(DrawList& solids, ParticleBatch& particles) override;
};
