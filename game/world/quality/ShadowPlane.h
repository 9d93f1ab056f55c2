#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// A flat shadow on the ground below its parent, a vehicle. At the best quality level, 4, the vehicle's real shadow is enough.
class ShadowPlane : public Component {
public:
    static constexpr int SHADOW_PLANE_MAX_QUALITY_LEVEL = 3;
    // Up to this angle between vehicle and ground, in degrees, the shadow lies along the ground. Beyond that, it tilts with the vehicle.
    static constexpr float MAX_ANGLE = 5;

    float correctHeight = 0.05f;           // metres above the ground
    std::vector<std::string> ShadowLayer;  // the layers that count as ground

    static bool IsRequired();
    static inline bool isForcedInHangar = false;  // at any quality; each hangar's HangarController sets it

    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    uint32_t groundMask = 0;
    Vec3 scale;  // its scale while the vehicle stands on the ground
};
