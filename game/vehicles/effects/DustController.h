#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class VehicleController;

// Raises the map's dust where the vehicle on the same object last hit something, once each time that it begins to pitch or roll.
class DustController : public Component {
public:
    int maxParticleSystems = 1;             // for one collision
    float angularVelocityThreshold = 0.5f;  // radians a second

    void WhenWoken() override;
    void WhenContactBegins(const Contact& contact) override;
    void EachFrame() override;

private:
    bool isDusting = false;
    std::vector<Vec3> groundContacts;
    double contactTime = -1;  // contacts that begin together are one collision
    Ref<VehicleController> vehicleController;
};
