#pragma once

#include <string>

#include "engine/net/NetValue.h"

class VehicleController;

// The values that the owner of a vehicle publishes as properties, such as KeyForHealth: of the player, or of the room for a bot. Other
// devices get most of them through the battle controller.
class PublishedValues {
public:
    explicit PublishedValues(VehicleController& vehicle) : vehicle(vehicle) {}

    void SetPropertyKeys();                                                                       // once it has its number
    std::string PropertyKey(const std::string& key) const { return beforeKey + key + afterKey; }  // a bot's contains its number
    void Begin();  // publishes the first values of this device's new bot; for others, reads what was published so far
    void RoomPropsChanged();

    // ---- For its owner
    void Publish(const std::string& key, NetValue value);
    void PublishArmor();
    // `count` is the value of kills, deaths and the like. Empty values remove the properties.
    void SetStartBotProperties(const NetValue& armor, const NetValue& count);

private:
    void FillVehicleData();
    void CheckAllBotStats();
    void TryGetBotParams();

    VehicleController& vehicle;
    std::string beforeKey, afterKey;
    bool hasReadStats = false;
};
