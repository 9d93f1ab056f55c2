#include "game/vehicles/shells/Hits.h"

#include <algorithm>

#include "engine/physics/Physics.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/peers/Peer.h"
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
    Lives::Hurt(*victim, damage, attackerId, shellType);
    TellOwner(victim, EventId::TankTakesDamage,
              EventInfo_U({victim->data->playerId, damage, attackerId, static_cast<int>(shellType), hits, Vec3{}}));
}
