#include "engine/drawing/scene/LeansWithGround.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/StandsOnGround.h"
#include "engine/objects/SceneObject.h"

SCENE_CLASS(LeansWithGround, Component)

void LeansWithGround::WhenWoken() {
    constexpr float reach = 2.5f;  // metres from the object's centre to where it touches the ground
    const auto ground = object.GetAbove<StandsOnGround>();
    if (!ground) return;
    const Pose place = object.World();
    const auto foot = [&](Vec3 side) {
        const Vec3 at = place.position + place.rotation * side * reach;
        return Vec3{at.x, ground->HeightAt(at), at.z};
    };
    const Vec3 front = foot(Vec3::Forward), back = foot(-Vec3::Forward), right = foot(Vec3::Right), left = foot(-Vec3::Right);
    const float crest = ground->HeightAt(place.position) - (front.y + back.y + right.y + left.y) / 4;  // on which it would rock
    object.World(
        {place.position - Vec3::Up * std::max(0.f, crest), Quat::Look(front - back, Cross(front - back, right - left)), place.scale});
}
