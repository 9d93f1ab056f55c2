#pragma once

#include <map>

#include "engine/objects/Component.h"

class HangarVehicle;

// Keeps a hangar vehicle for each vehicle of the catalogue, and shows the one that VehicleSelected names.
class VehicleStorage : public Component {
public:
    static inline Ref<VehicleStorage> Instance;  // none until the game server's data are there
    std::map<int, Ref<HangarVehicle>> hangarVehicles;

    static Ref<HangarVehicle> Find(int vehicleId);  // none outside the hangar, and for an id that the catalogue lacks
    static Ref<HangarVehicle> Selected();

    void WhenWoken() override;

private:
    void OnVehicleSelected(int vehicleId);

    int selectedId = 0;
};
