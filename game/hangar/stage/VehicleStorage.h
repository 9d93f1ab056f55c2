#pragma once

#include <map>

#include "engine/objects/Component.h"

class HangarVehicle;

// Has a HangarVehicle for each vehicle in the catalogue, and shows the one that VehicleSelected names.
class VehicleStorage : public Component {
public:
    static inline Ref<VehicleStorage> Instance;  // null until the game server's data have arrived
    std::map<int, Ref<HangarVehicle>> hangarVehicles;

    static Ref<HangarVehicle> Find(int vehicleId);    // null outside the hangar, and if the catalogue lacks that id
    static Ref<HangarVehicle> Selected();             // the one that is shown
    static Ref<HangarVehicle> HangarVehicleInView();  // the vehicle shop's selection; null if there is no shop

    void WhenWoken() override;

private:
    void OnVehicleSelected(int vehicleId);

    int selectedId = 0;
};

namespace ProfileInfo {
Ref<HangarVehicle> InstalledHangarVehicle();  // null outside the hangar
}
