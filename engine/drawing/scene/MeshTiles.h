#pragma once

#include "engine/drawing/scene/SceneRenderer.h"
#include "engine/models/Mesh.h"

// Shows a wide mesh, the ground of a map, in square pieces: cameras draw only those that they see.
class MeshTiles : public SceneRenderer {
public:
    Shared<Mesh> mesh;
    float tileSize = 50;
    bool castsShadow = false;  // ground that lies under everything needn't

    Box Bounds() override;
    void AddTo(DrawList& solids, ParticleBatch& particles) override;
    void WhenWoken() override;

private:
    std::vector<Shared<Mesh>> tiles;
};
