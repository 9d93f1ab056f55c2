#include "game/vehicles/base/VehicleDamage.h"

#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/vehicles/base/PublishedValues.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/shells/Shell.h"
#include "game/vehicles/shells/ShellPoolManager.h"

using ShellType = GunShellInfo::ShellType;

void VehicleDamage::Subscribe() {
    // Armour changes before other handlers learn of the hit.
    Dispatcher::Subscribe(
        EventId::TankTakesDamage, &vehicle, [this](EventId, EventInfo* info) { OnVehicleTakesDamage(info); }, Dispatcher::EARLY_PRIORITY);
    Dispatcher::Subscribe(EventId::ShellHit, &vehicle, [this](EventId, EventInfo* info) { OnShellHit(info); });
}

bool VehicleDamage::NoteKill() {
    return !std::exchange(isKillNoted, true);
}

// Whether the event has the six fields of TankTakesDamage or ShellHit. If not, it is logged, and doesn't reach any further handlers.
static bool IsWellFormedHit(EventInfo* info) {
    if (const auto hit = TakenHit::Of(info); hit && VehicleController::IsPossible(hit->point)) return true;
    DT::LogWarning("A malformed hit was dropped");
    info->CancelForNextPriority();
    return false;
}

static Task<> DoShellExplosionAsync(Ref<VehicleController> vehicle, ShellType shellType, Vec3 point) {
    const auto shell = co_await ShellPoolManager::GetShell(GunShellInfo::GetShellInfoForType(shellType).shellTemplateName, {}, {});
    if (vehicle) shell->Explosion(point, /*hitsVehicle=*/true, vehicle);
}

// The event sums up one attacker's hits on one vehicle within a short time. Only the victim's owner gets it.
void VehicleDamage::OnShellHit(EventInfo* info) {
    if (!IsWellFormedHit(info)) return;
    TakenHit hit = *TakenHit::Of(info);
    if (hit.victimId != vehicle.data->playerId) return;
    hit.point = vehicle.object.World().Point(hit.point);  // ShellHit gives it in the victim's local space
    Dispatcher::Send(EventId::TankTakesDamage, hit);

    // Shells have already exploded on the device that fired them. Copies on other devices may miss.
    const auto attacker = BattleController::Vehicle(hit.attackerId);
    const bool hasExplodedHere = (attacker && attacker->IsMine()) || Shell::HasJustStruck(hit.attackerId, hit.point);
    if (hit.shellType == ShellType::Usual && !hasExplodedHere) DoShellExplosionAsync(&vehicle, ShellType::Usual, hit.point);
}

void VehicleDamage::OnVehicleTakesDamage(EventInfo* info) {
    if (!IsWellFormedHit(info)) return;
    const TakenHit hit = *TakenHit::Of(info);
    if (hit.victimId != vehicle.data->playerId) return;
    if (vehicle.IsMine()) Take(hit);
    vehicle.OnVehicleTakesDamage(hit);
}

// Negative damage repairs.
void VehicleDamage::Take(const TakenHit& hit) {
    const int damage = hit.damage;
    if (damage > 0 && !vehicle.IsAvailable() && vehicle.Armor() == 0) return;  // a wreck takes no more damage

    // Shields reduce damage, but not repairs.
    const int applied = damage > 0 ? TruncateToInt(vehicle.TakenDamageRatio() * damage) : damage, before = vehicle.Armor();
    vehicle.Armor(int(std::clamp<int64_t>(int64_t{vehicle.Armor()} - applied, 0, vehicle.MaxArmor())));
    if (vehicle.TakenDamageRatio() * damage > 0)  // also sent for a hit that is rounded down to 0
        Dispatcher::Send(EventId::TankDamageApplied,
                         AppliedDamage{vehicle.data->playerId, applied, hit.attackerId, hit.shellType, hit.point},
                         Dispatcher::EventTargetType::ToAll);
    // If hits without damage were published too, the room server could drop this player for sending too much.
    if (vehicle.Armor() != before) vehicle.published->PublishArmor();
    if (vehicle.IsAvailable() && vehicle.Armor() == 0) vehicle.OnArmorGone(hit.attackerId, hit.shellType);

    if (!vehicle.IsMain()) return;
    if (damage > 0) vehicle.OurVehicleTakeDamage();
    if (const auto weapon = BattleStatisticsManager::WeaponOf(hit.shellType)) {
        auto& counters = BattleStatisticsManager::BattleStats();
        ++counters[OfWeapon(BattleCounter::TakenHits, *weapon)];
        int& taken = counters[OfWeapon(BattleCounter::TakenDamage, *weapon)];
        taken = int(std::clamp<int64_t>(int64_t{taken} + damage, INT_MIN, INT_MAX));  // the attacker can send any number
    }
}
