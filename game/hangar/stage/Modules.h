#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/hangar/stage/Module.h"

class Animation;
class VehicleController;
struct ReceivedModule;

// Shows the pieces of a model that the player's upgrades have unlocked, in the hangar and in battle. In the armory, the piece that was just
// delivered glows.
class Modules : public Component {
public:
    Ref<Animation> animation;  // optional; animates `outlineAlpha`
    float outlineAlpha = 1;

    void ShowModules(int vehicleId);

    void WhenWoken() override;
    void EachFrame() override;

private:
    void OnTankJoinedBattle(int playerId);
    void OnPageChange(std::string previous, std::string page);
    void OnModuleReceived(const ReceivedModule& received);

    std::vector<Module> modules;               // found by their names when it wakes
    Ref<VehicleController> vehicleController;  // null in the hangar
    int shownVehicle = 0;
};
