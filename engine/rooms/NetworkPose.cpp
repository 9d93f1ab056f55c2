#include "engine/rooms/NetworkPose.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"

SCENE_CLASS(NetworkPose, Component, delay, jumpDistance)

void NetworkPose::WriteState(NetValue::Array& state) {
    const Pose world = object.World();
    state = {world.position, world.rotation};
}

void NetworkPose::ReadState(const NetValue::Array& state, double sendTime) {
    constexpr size_t mostPoses = 20;
    constexpr float edgeOfTheWorld = 100'000;  // metres
    const SentPose pose{sendTime, state.at(0).As<Vec3>(), state.at(1).As<Quat>()};
    const bool possible = pose.position.Length() < edgeOfTheWorld && std::abs(Dot(pose.rotation, pose.rotation) - 1) < 0.1f;
    if (!possible) return;  // NaN fails both checks, too

    // Poses may arrive out of order. One that is older than all others isn't needed, or may even have been forgotten.
    if (!poses.empty() && sendTime < poses.front().time) return;
    if (poses.empty() || sendTime >= poses.back().time) shown.Heard(sendTime);
    poses.insert(std::ranges::upper_bound(poses, sendTime, {}, &SentPose::time), pose);
    if (poses.size() > mostPoses) poses.pop_front();
}

void NetworkPose::EachFrame() {
    const auto view = object.Get<NetworkView>();
    if (view && view->IsMine()) poses.clear();  // they would be out of date when another player takes the object over again
    if (poses.empty() || !view) return;

    // 1. Find the two poses around the moment that is shown. Without two, the object stands still.
    const double moment = shown.Moment(delay);
    const auto to = std::ranges::upper_bound(poses, moment, {}, &SentPose::time);
    velocity = {};
    if (to == poses.end()) return ShowNewest();
    const auto from = to == poses.begin() ? to : to - 1;
    if (from == to || Distance(from->position, to->position) > jumpDistance) return Show(to->position, to->rotation);

    // 2. Interpolate between them.
    const auto span = float(to->time - from->time), share = float(moment - from->time) / span;
    velocity = (to->position - from->position) / std::max(span, 0.01f);
    Show(Lerp(from->position, to->position, share), Slerp(from->rotation, to->rotation, share));
}

void NetworkPose::ForgetBefore(double sendTime) {
    std::erase_if(poses, [&](const SentPose& pose) { return pose.time < sendTime; });
}

void NetworkPose::ShowNewest() {
    if (!poses.empty()) Show(poses.back().position, poses.back().rotation);
}

void NetworkPose::Show(Vec3 position, Quat rotation) {
    object.World({position, rotation.Normalised(), object.World().scale});
}
