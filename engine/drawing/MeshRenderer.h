#pragma once

#include "engine/drawing/Mesh.h"
#include "engine/drawing/SceneRenderer.h"

// Shows a mesh where its object stands.
class MeshRenderer : public SceneRenderer {
public:
    Shared<Mesh> mesh;
    bool castsShadow = true;  // ground that lies under everything needn't
    bool onlyShadow = false;  // it stands inside something whose own shadow would cost more, and hides what is behind it

    Box Bounds() override;
    void AddTo(DrawList& solids, ParticleBatch& particles) override;
};
