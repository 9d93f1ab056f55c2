#pragma once

#include "engine/objects/Tracked.h"
#include "game/vehicles/weapons/GunShellInfo.h"

class VehicleController;

// How far a weapon has reloaded one kind of projectile, and how hot its barrel is.
class Weapon {
public:
    using ShellType = GunShellInfo::ShellType;
    static constexpr float FIRE_RATE_SECONDS = 60;  // rates of fire count shots a minute

    Weapon(Ref<VehicleController> vehicle, ShellType shellType) : vehicleController(vehicle), shellType(shellType) {}

    bool IsReloaded = false;
    float ReloadingProgress = 0;  // reloaded at 1
    float HeatingProgress = 0;    // 0: cold

    bool IsReady() const { return IsReloaded && !IsOverheat(); }
    bool IsOverheat() const;  // also notifies the player each time
    float ReloadingTimeSeconds() const;
    float ReloadRemainingSeconds() const { return ReloadingTimeSeconds() * (1 - ReloadingProgress); }

    void UpdateReloadingProgress();  // each frame
    void RegisterShot();
    void InstantReload();  // ready from the next frame on

private:
    Ref<VehicleController> vehicleController;
    ShellType shellType;
};
