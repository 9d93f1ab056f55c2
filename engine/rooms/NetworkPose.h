#pragma once

#include <deque>

#include "engine/rooms/NetworkView.h"
#include "engine/rooms/ShownDelay.h"

// Shows an object where its owner had it a moment ago, between the poses that he told. Switched off it stays where it is, and goes on
// listening.
class NetworkPose : public Component, public StreamedState {
public:
    static constexpr int frameOrder = -500;  // its object is in place before others look

    float delay = 0.3f;       // seconds, at least; most vehicles glide by code of their own, with 0.6
    float jumpDistance = 20;  // between two poses farther apart it doesn't glide

    Vec3 Velocity() const { return velocity; }  // of what is shown
    void ShowNewest();                          // for whoever takes the object over
    Vec3 NewestPlace() const { return told.empty() ? object.Position() : told.back().position; }

    void WriteState(NetValue::Array& state) override;
    void ReadState(const NetValue::Array& state, double sendTime) override;
    void EachFrame() override;

private:
    struct Told {
        double time = 0;  // on the service's clock
        Vec3 position;
        Quat rotation;
    };
    void Show(Vec3 position, Quat rotation);

    std::deque<Told> told;  // the oldest first
    ShownDelay shown;
    Vec3 velocity;
};
