#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

class Collider;

// Hides the scenery that is so near to its object, a camera, that it would fill the picture.
class CameraObstacleController : public Component {
public:
    float radius = 1;
    std::vector<std::string> hideOnlyNameContains;  // in the name of a collider's object; none: anything is hidden

    void EachFrame() override;

private:
    bool IsExcluded(const Collider& collider) const;
    void SwitchRenderers(const std::vector<Ref<Collider>>& colliders, bool shown) const;

    std::vector<Ref<Collider>> storedColliders;  // obstacles that were near since the camera last stood in the open
};
