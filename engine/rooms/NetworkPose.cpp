#include "engine/rooms/NetworkPose.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/objects/Now.h"

SCENE_CLASS(NetworkPose, Component, catchUpTime, jumpDistance)

void NetworkPose::WriteState(NetValue::Array& state) {
    const Pose world = object.World();
    state = {world.position, world.rotation};
}

void NetworkPose::ReadState(const NetValue::Array& state, double sendTime) {
    if (sendTime < newest) return;  // overtaken by a later one
    position = state.at(0).As<Vec3>();
    rotation = state.at(1).As<Quat>();
    newest = sendTime;
}

void NetworkPose::EachFrame() {
    const auto view = object.Get<NetworkView>();
    if (newest == 0 || !view || view->IsMine()) return;
    Pose world = object.World();
    const float share = Distance(world.position, position) > jumpDistance ? 1 : Clamp01(Now::frameTime / std::max(catchUpTime, 0.001f));
    world.position = Lerp(world.position, position, share);
    world.rotation = Slerp(world.rotation, rotation, share);
    object.World(world);
}
