#pragma once

#include "engine/drawing/scene/SceneRenderer.h"
#include "engine/models/Mesh.h"

// Shows a mesh where its object stands.
class MeshRenderer : public SceneRenderer {
public:
    Shared<Mesh> mesh;
    bool castsShadow = true;  // ground that lies under everything needn't

    // Not seen itself: a simple body inside a house, say, which throws the shadow in place of the house's many walls. What is behind it
    // isn't drawn either, since the house hides that.
    bool onlyShadow = false;

    Box Bounds() override;
    void AddTo(DrawList& solids, ParticleBatch& particles) override;
};
