#pragma once

#include <vector>

#include "engine/rooms/ShownDelay.h"
#include "game/vehicles/base/CloneSpin.h"

class VehicleController;

// What this device knows of a vehicle that another one runs: the states that its owner has sent, and which of them to show now.
class CloneStates {
public:
    static constexpr double interpolationBackTime = 0.6;  // seconds that a state is shown late; more on a slow connection

    // What its owner sent, and when.
    struct State {
        double timestamp = 0;  // on the room server's clock
        Vec3 pos;
        Quat rot;
        Vec3 vel;
        float tRot = 0;      // of the turret, degrees
        float steering = 0;  // only for kinds that show their wheels steering
        bool isAvailable = false;
    };

    explicit CloneStates(VehicleController& vehicle) : vehicle(vehicle) {}
    void Begin();  // called once its object stands where it first appears

    // ---- The states
    void StoreState(const State& state);                                       // drops impossible ones
    const std::vector<State>& All() const { return states; }                   // the newest first
    double ShownMoment() { return shownDelay.Moment(interpolationBackTime); }  // on the room server's clock; ask once a frame
    State StateToShow();                                                       // needs at least one stored state
    void ForgetBufferedStates();                                               // all but the newest
    void ForgetAll() { states.clear(); }                                       // when it gets another owner

    // ---- Its lives
    bool IsRespawned() const;                           // its owner has respawned it, but this device doesn't show it yet
    void LockAvailability(double seconds = deathLock);  // no state can bring it back for so long: some were sent before its death
    bool IsLockedAvailability() const;

    // ---- The latest from its owner
    Vec3 correctPosition;  // spare: nothing reads it
    Vec3 correctVelocity;
    Quat correctRotation;
    float correctTurretAngle = 0;

    CloneSpin spin;

private:
    static constexpr double deathLock = 1;

    VehicleController& vehicle;
    std::vector<State> states;
    ShownDelay shownDelay;
    double availabilityLockedUntil = 0;
};
