#pragma once

#include <deque>

#include "engine/rooms/NetworkView.h"
#include "engine/rooms/ShownDelay.h"

// Shows an object where its owner had it a moment ago, interpolated between the poses that were received. While disabled, it leaves the
// object where it is, but still receives poses.
class NetworkPose : public Component, public StreamedState {
public:
    static constexpr int frameOrder = -500;  // so that its object is in place before others look

    float delay = 0.3f;       // seconds, at least; most vehicles use code of their own instead, with 0.6
    float jumpDistance = 20;  // poses farther apart than this aren't interpolated

    Vec3 Velocity() const { return velocity; }  // of what is shown
    void ShowNewest();                          // for whoever takes the object over
    void ForgetBefore(double sendTime);         // so that it isn't shown on its way to where it has been put
    Vec3 NewestPlace() const { return poses.empty() ? object.Position() : poses.back().position; }

    void WriteState(NetValue::Array& state) override;
    void ReadState(const NetValue::Array& state, double sendTime) override;
    void EachFrame() override;

private:
    struct SentPose {
        double time = 0;  // on the service's clock
        Vec3 position;
        Quat rotation;
    };
    void Show(Vec3 position, Quat rotation);

    std::deque<SentPose> poses;  // oldest first
    ShownDelay shown;
    Vec3 velocity;
};
