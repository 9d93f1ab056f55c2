#pragma once

#include "engine/drawing/scene/SceneRenderer.h"
#include "engine/models/Mesh.h"

// Shows a wide mesh, such as the ground of a map, in square tiles. Cameras draw only the tiles that they see.
class MeshTiles : public SceneRenderer {
public:
    Shared<Mesh> mesh;
    float tileSize = 50;
    bool castsShadow = false;  // not needed for ground that lies under everything

    Box Bounds() override;
    void AddTo(DrawList& solids, ParticleBatch& particles) override;
    void WhenWoken() override;

private:
    std::vector<Shared<Mesh>> tiles;
};
