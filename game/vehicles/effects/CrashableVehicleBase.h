#pragma once

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"
#include "game/battle/course/BattleEvents.h"

class CrashTransformVehicle;
class VehicleController;

// Shows a vehicle's wreck, which hangs hidden below it, from its death until it is back. Every client does so by itself. The
// player's return waits until his wreck has had its time.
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

    virtual void Crash() = 0;                         // breaks the wreck, which stands in the world by now
    virtual void Restore();                           // puts the wreck away
    virtual void OnMainTankAppeared() { Restore(); }  // whosever vehicle this is: the player's battle begins without wrecks
    void TellDeathAnimationDone();                    // from now on the player may return, if this was his vehicle

    Ref<VehicleController> vehicleController;
    Ref<CrashTransformVehicle> crashObject;

private:
    bool IsAbout(int playerId) const;
    void OnTankKilled(const Kill& kill);
    void OnTankRespawned(int playerId);

    Home wreckHome;
};
