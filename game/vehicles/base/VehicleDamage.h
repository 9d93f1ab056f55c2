#pragma once

struct EventInfo;
class VehicleController;
struct TakenHit;

// What hits do to a vehicle. The attacker's device says how much damage each one does. The victim's owner takes it off the armour and tells
// everyone, and the battle controller handles the death on each device.
class VehicleDamage {
public:
    explicit VehicleDamage(VehicleController& vehicle) : vehicle(vehicle) {}
    void Subscribe();

    bool NoteKill();  // false if the end of this life was reported before
    void BeginLife() { isKillNoted = false; }

private:
    void OnShellHit(EventInfo* info);
    void OnVehicleTakesDamage(EventInfo* info);
    void Take(const TakenHit& hit);

    VehicleController& vehicle;
    bool isKillNoted = false;
};
