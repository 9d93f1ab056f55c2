#include "game/vehicles/shells/Hits.h"

#include <algorithm>

#include "engine/physics/Physics.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/vehicles/base/VehicleController.h"

std::vector<Ref<VehicleController>> Hits::VehiclesInSphere(Vec3 centre, float radius, unsigned layers) {
    std::vector<Ref<VehicleController>> vehicles;
    for (const auto& collider : Physics::InSphere(centre, radius, layers)) {
        const auto vehicle = collider->object.GetAbove<VehicleController>();
        if (vehicle && vehicle->IsInitialized() && !std::ranges::count(vehicles, vehicle)) vehicles.push_back(vehicle);
    }
    // Physics finds them in no order, and a battle with the same seed must repeat.
    std::ranges::sort(vehicles, {}, [](const auto& vehicle) { return vehicle->data->playerId; });
    return vehicles;
}

void Hits::TellOwner(const Ref<VehicleController>& vehicle, EventId id, EventInfo&& info) {
    using enum Dispatcher::EventTargetType;
    Dispatcher::Send(id, info, vehicle->IsBot() ? ToMaster : ToSpecific, vehicle->data->playerId);
}

void Hits::SendDamage(const Ref<VehicleController>& victim, int damage, int attackerId, GunShellInfo::ShellType shellType) {
    constexpr int hits = 1;
    TellOwner(victim, EventId::TankTakesDamage,
              EventInfo_U({victim->data->playerId, damage, attackerId, static_cast<int>(shellType), hits, Vec3{}}));
}

// Victim, damage, attacker, kind of projectile, number of hits, where. Nobody heals another by shooting at him.
bool Hits::IsPlausible(const EventInfo_U& hit) {
    constexpr int mostDamage = 1'000'000, mostHits = 1000, lastKind = static_cast<int>(GunShellInfo::ShellType::MachineGun);
    constexpr float farthest = 100'000;
    const auto within = [&](size_t index, int least, int most) { return hit[index].As<int>() >= least && hit[index].As<int>() <= most; };
    return hit[0].As<int>() > 0 && within(1, 0, mostDamage) && within(3, 0, lastKind) && within(4, 1, mostHits) &&
           hit[5].As<Vec3>().Length() < farthest;
}
