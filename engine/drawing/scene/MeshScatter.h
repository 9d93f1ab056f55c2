#pragma once

#include "engine/drawing/scene/SceneRenderer.h"
#include "engine/models/Mesh.h"

// Many copies of a mesh, strewn over a piece of ground: a forest, stones. Nothing collides with them.
class MeshScatter : public SceneRenderer {
public:
    Shared<Mesh> mesh;
    int count = 50;
    Vec2 area{50, 50};      // along x and z, its middle in the object
    Vec2 clearing;          // a smaller piece in the middle that stays free
    Vec2 size{0.7f, 1.1f};  // each copy gets one between the two
    // Below a StandsOnGround only ground between these two heights bears copies. Elsewhere they float between the two.
    // Both 0: any ground.
    Vec2 heights;
    bool tumbled = false;  // turned every way, not only about the upright
    int seed = 1;          // another one strews them otherwise
    bool castsShadow = true;

    Box Bounds() override;
    void AddTo(DrawList& solids, ParticleBatch& particles) override;
    void WhenEnabled() override;

private:
    std::vector<Pose> places;  // in the object's frame
};
