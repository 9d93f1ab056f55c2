#pragma once

#include <memory>

#include "engine/drawing/GroundHeights.h"
#include "engine/objects/Component.h"

// Puts the objects directly below it onto uneven ground: their height counts from there. What a MeshScatter below it strews
// lies on it too.
//     Village : StandsOnGround ground=valley
//         Cottage at=20,0,5 : MeshRenderer mesh=cottage
class StandsOnGround : public Component {
public:
    Shared<Mesh> ground;  // it lies where this object does

    float HeightAt(Vec3 point) const;  // of the ground under it, both in the world
    bool IsRoad(Vec3 point, float margin) const;

    void WhenWoken() override;

private:
    std::unique_ptr<GroundHeights> heights;
};
