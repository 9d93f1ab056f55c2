#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/sound/AudioClip.h"
#include "game/vehicles/weapons/GunShellInfo.h"

class VehicleController;
namespace Physics {
struct Hit;
}

// A projectile that can be seen flying. Every device has its own copy of a shot, but only the copy of whoever fired it does damage.
//     const auto shell = co_await ShellPoolManager::GetShell("Shell_1", muzzle.position, muzzle.rotation);
//     shell->Activate(vehicle, damage, vehicle->HitMask(), Shell::NoVictim, ShellType::Usual);
class Shell : public Component {
public:
    using ShellType = GunShellInfo::ShellType;
    static constexpr float SHELL_RADIUS = 0.05f;  // metres
    static constexpr int NoVictim = -1;           // fired at nobody: it hits whatever is in its way

    // ---- What its template sets
    bool trackingOwnersEnabled = false;  // SelectFirstShellOrDefault finds it
    float speed = 1000;                  // metres a second
    float maxDistance = 1500;
    Shared<AudioClip> shotSound, blowSound;
    std::vector<Shared<AudioClip>> shotSounds, blowSounds;  // if there are any, a random one replaces the single one
    Ref<SceneObject> hitTemplate;                           // a hit on an aircraft, which carries the effect along
    Ref<SceneObject> terrainHitTemplate;                    // every other explosion

    // ---- The shot
    std::string shellName;  // names its pool
    int Damage = 0;
    float OwnerSpeed = 0;  // added to `speed`; whoever fires sets it
    void SetPositionAndRotation(Vec3 position, Quat rotation);
    void SetAimPoint(Vec3 localToTarget) { aimPointLocalToTarget = localToTarget; }  // only used by guided missiles
    Shared<AudioClip> ShotSound() const;
    virtual void Activate(const Ref<VehicleController>& owner, int damage, unsigned hitMask, int victimId, ShellType shellType);
    virtual void Disactivate();  // returns it to its pool

    // ---- Owner
    bool IsMain() const;   // the local player's
    bool BotOwns() const;  // a bot's
    bool IsLocal() const;  // this device decides what it hits

    // ---- Its end
    void Explosion(Vec3 position, bool hitsVehicle, const Ref<VehicleController>& victim);
    void Explosion(const Physics::Hit& hit, bool hitsVehicle, const Ref<VehicleController>& victim);
    void PlayEffect(bool hitsVehicle, Vec3 position, Quat rotation, const Ref<VehicleController>& victim);
    virtual bool UseEffectMover() const;  // whether the effect of a hit moves along with the victim
    // Whether this device has just shown a shell of this owner explode near the place.
    static bool HasJustStruck(int ownerId, Vec3 place);

    std::string ToString() const;

    void WhenWoken() override;
    void WhenEnabled() override;
    void EachFrame() override;
    void WhenPaused(bool paused) override;
    void WhenDisabled() override;

    // Spare: nothing calls these.
    template <class T>
    static Ref<T> SelectFirstShellOrDefault(int ownerId);  // the oldest of this class that still flies

protected:
    void Arm(const Ref<VehicleController>& owner, int damage, unsigned hitMask, int victimId, ShellType shellType);
    void Launch();
    virtual bool AnnouncesState() const { return false; }  // tells helicopters when its flight begins and ends

    ShellType shellType = ShellType::Usual;
    int id = 0;  // counts all shots of the process
    int ownerId = 0, victimId = NoVictim;
    unsigned hitMask = 0;
    float flightDistance = 0;
    Vec3 aimPointLocalToTarget;
    bool isExploded = false;

private:
    void Announce(bool flies) const;
    bool BreakThrough(const Physics::Hit& hit);
    void Strike(const Physics::Hit& hit);
    void HitEnemy(const Physics::Hit& hit, const Ref<VehicleController>& victim, const Ref<VehicleController>& shooter);
    void Explode(bool hitsVehicle, Vec3 position, Quat rotation, const Ref<VehicleController>& victim);

    static inline int currentId = 0;
    static std::map<int, std::vector<Ref<Shell>>> allActiveShells;  // by owner
    static std::map<int, std::pair<double, Vec3>> lastStrikes;      // each owner's last one: when, in game time, and where
};

template <class T>
Ref<T> Shell::SelectFirstShellOrDefault(int ownerId) {
    if (const auto owned = allActiveShells.find(ownerId); owned != allActiveShells.end())
        for (const auto& shell : owned->second)
            if (auto match = shell.As<T>()) return match;
    return {};
}
