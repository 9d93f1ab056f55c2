#pragma once

#include <memory>

#include "engine/models/GroundHeights.h"
#include "engine/objects/Component.h"

// Puts its object's children on uneven ground: their heights are relative to it. The copies of a MeshScatter below it stand there, too.
//     Village : StandsOnGround ground=valley
//         Cottage at=20,0,5 : MeshRenderer mesh=cottage
class StandsOnGround : public Component {
public:
    Shared<Mesh> ground;  // its origin is at this object

    float HeightAt(Vec3 point) const;             // of the ground below or above the point, both in the world
    bool IsRoad(Vec3 point, float margin) const;  // whether the point is on a road, or within `margin` metres of one

    void WhenWoken() override;

private:
    std::unique_ptr<GroundHeights> heights;
};
