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
    const Told pose{sendTime, state.at(0).As<Vec3>(), state.at(1).As<Quat>()};
    const bool possible = pose.position.Length() < edgeOfTheWorld && std::abs(Dot(pose.rotation, pose.rotation) - 1) < 0.1f;
    if (!possible) return;  // NaN fails both questions, too

    // Poses may come in another order than they were sent.
    if (told.empty() || sendTime >= told.back().time) shown.Heard(sendTime);
    told.insert(std::ranges::upper_bound(told, sendTime, {}, &Told::time), pose);
    if (told.size() > mostPoses) told.pop_front();
}

void NetworkPose::EachFrame() {
    const auto view = object.Get<NetworkView>();
    if (view && view->IsMine()) told.clear();  // when it passes to another player again, these will be out of date
    if (told.empty() || !view) return;

    // 1. The two poses around the moment that is shown. Without two it stands.
    const double moment = shown.Moment(delay);
    const auto to = std::ranges::upper_bound(told, moment, {}, &Told::time);
    velocity = {};
    if (to == told.end()) return ShowNewest();
    const auto from = to == told.begin() ? to : to - 1;
    if (from == to || Distance(from->position, to->position) > jumpDistance) return Show(to->position, to->rotation);

    // 2. Between them.
    const auto span = static_cast<float>(to->time - from->time), share = static_cast<float>(moment - from->time) / span;
    velocity = (to->position - from->position) / std::max(span, 0.01f);
    Show(Lerp(from->position, to->position, share), Slerp(from->rotation, to->rotation, share));
}

void NetworkPose::ShowNewest() {
    if (!told.empty()) Show(told.back().position, told.back().rotation);
}

void NetworkPose::Show(Vec3 position, Quat rotation) {
    object.World({position, rotation.Normalised(), object.World().scale});
}
