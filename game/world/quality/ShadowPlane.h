#pragma once

#include <string>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// A flat shadow on the ground below its parent, a vehicle. The best quality does without it.
class ShadowPlane : public Component {
public:
    static constexpr int SHADOW_PLANE_MAX_QUALITY_LEVEL = 3;
    // Degrees between vehicle and ground, up to which it is laid along the ground. Beyond, it tilts with the vehicle.
    static constexpr float MAX_ANGLE = 5;

    float correctHeight = 0.05f;           // metres above the ground
    std::vector<std::string> ShadowLayer;  // the layers that are ground

    static bool IsRequired();

    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    uint32_t groundMask = 0;
    Vec3 scale;  // while the vehicle stands on the ground
};
