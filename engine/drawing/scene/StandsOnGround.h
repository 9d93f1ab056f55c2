#pragma once

#include <memory>

#include "engine/models/GroundHeights.h"
#include "engine/objects/Component.h"

// Puts its object's children onto uneven ground: their heights count from there. What a MeshScatter below it strews lies there, too.
//     Village : StandsOnGround ground=valley
//         Cottage at=20,0,5 : MeshRenderer mesh=cottage
class StandsOnGround : public Component {
public:
    Shared<Mesh> ground;  // at the place of this object

    float HeightAt(Vec3 point) const;             // of the ground below or above that point, both in the world
    bool IsRoad(Vec3 point, float margin) const;  // or within so many metres of one

    void WhenWoken() override;

private:
    std::unique_ptr<GroundHeights> heights;
};
