#pragma once

#include <vector>

#include "engine/drawing/MeshRenderer.h"

// What is thin, like a tree, doesn't stop the camera. While it stands before the vehicle, the vehicle shines through it.
class ClearView {
public:
    void Show(Vec3 camera, Vec3 vehicle);  // each frame; the same place twice: nothing is in the way

private:
    struct Obstacle {
        Ref<MeshRenderer> renderer;
        std::vector<Shared<Material>> sourceMaterials;
        float opacity = 1;
        bool inTheWay = true;
    };
    void Add(const Ref<MeshRenderer>& renderer);

    std::vector<Obstacle> obstacles;
};
