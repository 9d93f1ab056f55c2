#pragma once

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"
#include "game/battle/course/BattleEvents.h"

class CrashTransformVehicle;
class VehicleController;

// Shows a vehicle's wreck from its death until it respawns; before and after, the wreck is a hidden part of the vehicle. Every device does
// this by itself. The player's own respawn waits until the wreck's animation is over.
class CrashableVehicleBase : public Component {
public:
    void WhenWoken() override;
    void WhenDestroyed() override;

protected:
    // A part that is moved away for a crash, and where it belongs.
    struct Home {
        Home() = default;
        explicit Home(const Ref<SceneObject>& part);
        void Return() const;

        Ref<SceneObject> part, parent;
        Pose pose;
    };

    virtual void Crash() = 0;                         // starts the crash; the wreck already stands in the world
    virtual void Restore();                           // puts the wreck away
    virtual void OnMainTankAppeared() { Restore(); }  // for every vehicle: the player's battle begins without wrecks
    void TellDeathAnimationDone();                    // lets the player respawn, if this was their vehicle

    Ref<VehicleController> vehicleController;
    Ref<CrashTransformVehicle> crashObject;  // the wreck; null if the model has none

private:
    bool IsAbout(int playerId) const;
    void OnTankKilled(const Kill& kill);
    void OnTankRespawned(int playerId);

    Home wreckHome;
};
