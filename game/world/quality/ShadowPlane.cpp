#include "game/world/quality/ShadowPlane.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/QualityLevels.h"
#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "game/options/GameData.h"

SCENE_CLASS(ShadowPlane, Component, correctHeight, ShadowLayer)

bool ShadowPlane::IsRequired() {
    return (GameData::IsHangarScene() && isForcedInHangar) || QualityLevels::Current() <= SHADOW_PLANE_MAX_QUALITY_LEVEL;
}

void ShadowPlane::BeforeFirstFrame() {
    if (!IsRequired()) return object.Destroy();
    for (const std::string& layer : ShadowLayer) groundMask |= Layers::Mask({layer});
    scale = object.pose.scale;
}

void ShadowPlane::EachFrame() {
    const Pose vehicle = object.Parent()->World();
    const auto ground =
        Physics::Line(vehicle.position + Vec3::Up, vehicle.position - Vec3::Up * 10, groundMask, Physics::Triggers::Ignored);
    // The higher the vehicle, the smaller this shadow, because a real one would lie farther and farther away.
    constexpr float gone = 2;  // metres above the ground
    object.pose.scale = scale * Clamp01(1 - (ground ? vehicle.position.y - ground.point.y : gone) / gone);
    if (!ground) return;
    object.Position(ground.point + Vec3::Up * correctHeight);
    if (Angle(vehicle.rotation.Up(), ground.normal) <= MAX_ANGLE)
        object.Rotation(Quat::FromTo(Vec3::Up, ground.normal) * Quat::Euler(0, vehicle.rotation.EulerAngles().y, 0));
}
