#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

class Collider;

// Sits on a camera and hides scenery that is so near that it would fill the picture.
class CameraObstacleController : public Component {
public:
    float radius = 1;                               // metres
    std::vector<std::string> hideOnlyNameContains;  // hides only objects whose names contain one of these; if empty, any object

    void EachFrame() override;

private:
    bool IsExcluded(const Collider& collider) const;
    void SwitchRenderers(const std::vector<Ref<Collider>>& colliders, bool shown) const;

    std::vector<Ref<Collider>> storedColliders;  // obstacles near the camera, and those it has left, which are visible again
};
