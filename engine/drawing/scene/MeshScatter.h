#pragma once

#include "engine/drawing/scene/SceneRenderer.h"
#include "engine/models/Mesh.h"

// Many copies of a mesh, scattered over a piece of ground: a forest, stones. Nothing collides with them.
class MeshScatter : public SceneRenderer {
public:
    Shared<Mesh> mesh;
    int count = 50;
    Vec2 area{50, 50};      // along x and z, centred on the object
    Vec2 clearing;          // a smaller area in the middle that stays free
    Vec2 size{0.7f, 1.1f};  // each copy gets a scale between the two
    // Below a StandsOnGround, copies stand only on ground between these two heights, or on any ground if both are 0. Elsewhere, they float
    // between the two.
    Vec2 heights;
    bool tumbled = false;  // rotated in every way, not only about the vertical axis
    int seed = 1;          // each seed scatters them differently
    bool castsShadow = true;

    Box Bounds() override;
    void AddTo(DrawList& solids, ParticleBatch& particles) override;
    void WhenEnabled() override;

private:
    std::vector<Pose> places;  // relative to the object
};
