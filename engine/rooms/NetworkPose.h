#pragma once

#include "engine/rooms/NetworkView.h"

// Shows an object where its owner has it, for things that need no more than that. Switched off it stays where it is.
class NetworkPose : public Component, public StreamedState {
public:
    float catchUpTime = 0.1f;  // seconds in which a copy reaches the pose that it was told
    float jumpDistance = 20;   // farther away it doesn't glide there

    void WriteState(NetValue::Array& state) override;
    void ReadState(const NetValue::Array& state, double sendTime) override;
    void EachFrame() override;

private:
    Vec3 position;
    Quat rotation;
    double newest = 0;  // sending time; 0: nothing was told yet
};
