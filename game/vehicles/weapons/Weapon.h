#pragma once

#include "engine/objects/Tracked.h"
#include "game/vehicles/weapons/GunShellInfo.h"

class VehicleController;

// How far a vehicle is with reloading one kind of projectile, and how hot the barrel is.
class Weapon {
public:
    using ShellType = GunShellInfo::ShellType;
    static constexpr float FIRE_RATE_SECONDS = 60;  // rates of fire count shots a minute

    Weapon(Ref<VehicleController> vehicle, ShellType shellType) : vehicleController(vehicle), shellType(shellType) {}

    bool IsReloaded = false;
    float ReloadingProgress = 0;  // reloaded at 1
    float HeatingProgress = 0;    // 0: cold

    bool IsReady() const { return IsReloaded && !IsOverheat(); }
    bool IsOverheat() const;  // tells the player each time
    float ReloadingTimeSeconds() const;
    float ReloadRemainingSeconds() const { return ReloadingTimeSeconds() * (1 - ReloadingProgress); }

    void UpdateReloadingProgress();  // each frame
    void RegisterShot();
    void InstantReload();  // ready from its next frame on

private:
    Ref<VehicleController> vehicleController;
    ShellType shellType;
};
