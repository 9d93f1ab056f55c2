#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/hangar/stage/Module.h"

class Animation;
class VehicleController;
struct EventInfo;
enum class EventId;

// Shows on a model, in the hangar and in battle, the pieces that the player's upgrades have earned. In the armory the piece that
// was just delivered glows.
class Modules : public Component {
public:
    Ref<Animation> animation;  // of `outlineAlpha`; optional
    float outlineAlpha = 1;

    void ShowModules(int vehicleId);

    void WhenWoken() override;
    void EachFrame() override;

private:
    void OnVehicleShown(EventId id, EventInfo* info);
    void OnTankJoinedBattle(EventId id, EventInfo* info);
    void OnPageChange(std::string previous, std::string page);
    void OnModuleReceived(EventId id, EventInfo* info);

    std::vector<Module> modules;               // found by their names when it wakes
    Ref<VehicleController> vehicleController;  // none in the hangar
    int shownVehicle = 0;
};
