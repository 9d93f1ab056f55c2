#include "game/vehicles/shells/Hits.h"

#include <algorithm>

#include "engine/objects/Now.h"
#include "engine/physics/Physics.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/connection/GameManagerConstants.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/foundation/events/PeerPace.h"
#include "game/foundation/events/Refusals.h"
#include "game/foundation/options/GameData.h"
#include "game/vehicles/base/LineOfFire.h"
#include "game/vehicles/base/Presence.h"
#include "game/vehicles/base/Reach.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/Wounds.h"
#include "game/vehicles/consumables/ItemUses.h"
#include "game/vehicles/shells/ShellPoolManager.h"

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
    Wounds::Inflict(*victim, damage, attackerId, shellType);
    TellOwner(victim, EventId::TankTakesDamage,
              EventInfo_U({victim->data->playerId, damage, attackerId, static_cast<int>(shellType), hits, Vec3{}}));
}

// Victim, damage, attacker, kind of projectile, number of hits, where. Nobody heals another by shooting at him.
bool Hits::IsPlausible(const EventInfo_U& hit) {
    constexpr int mostDamage = 1'000'000, mostHits = 1000, lastKind = static_cast<int>(GunShellInfo::ShellType::MachineGun);
    constexpr float farthest = 100'000;
    const auto within = [&](size_t index, int least, int most) { return hit[index].As<int>() >= least && hit[index].As<int>() <= most; };
    return hit.objects.size() == 6 && hit[0].As<int>() > 0 && within(1, 0, mostDamage) && within(3, 0, lastKind) &&
           within(4, 1, mostHits) && hit[5].As<Vec3>().Length() < farthest;
}

// ---- What another player's vehicle can do

namespace {
// Guided missiles fly for some seconds, in which both go their own ways.
constexpr float guidedFlight = 10;

bool IsInRange(VehicleController& attacker, VehicleController& victim, GunShellInfo::ShellType shellType) {
    const bool isGun = shellType == GunShellInfo::ShellType::Usual;
    const auto shell = isGun ? attacker.primaryShellInfo : GunShellInfo::GetShellInfoForType(shellType);
    const float range = std::max(attacker.MaxAimDistance(), ShellPoolManager::RangeOf(shell.shellTemplateName));
    const float apart = ReachOf(attacker) + ReachOf(victim) + (isGun ? 0 : guidedFlight * (attacker.MaxSpeed() + victim.MaxSpeed()));
    const float away = Distance(PlaceOf(attacker), PlaceOf(victim));
    return Refusals::Unless(away <= range + apart, "{0} m away, and it reaches {1} m", away, range + apart);
}

bool HadLineOfFire(VehicleController& attacker, VehicleController& victim, GunShellInfo::ShellType shellType) {
    constexpr double lately = 3;
    const double late = shellType == GunShellInfo::ShellType::Usual ? lately : guidedFlight;
    const double since = late + PeerPace::Silence(attacker.data->playerId);
    return Refusals::Unless(LineOfFire::WasOpen(attacker, victim, Now::realTime - since), "no line of fire for {0} s, at {1} m", since,
                            Distance(PlaceOf(attacker), PlaceOf(victim)));
}

int AttackWith(GunShellInfo::ShellType shellType, const VehicleController::Firepower& firepower) {
    return shellType == GunShellInfo::ShellType::Usual ? firepower.attack : std::max(firepower.attack, firepower.rocketAttack);
}
}

int Hits::MostDamage(VehicleController& attacker, int attack) {
    using Rules = GameManagerConstants;
    const bool isBeginner = attacker.data->newbie && attacker.id == Rules::NEWBIE_VEHICLE_ID;
    const float most = Rules::RANDOM_DAMAGE_RATIO_UPPER_BOUND * std::max(GameData::critDamageRatio, GameData::normDamageRatio) *
                       (isBeginner ? Rules::NEWBIE_DAMAGE_RATIO : 1);
    return static_cast<int>(std::ceil(most * static_cast<float>(attack)));
}

// His shots come late: by a repetition at any time, and all together when his line was silent. Out of play he only hits with what still
// flies, so nobody feigns his death to shoot from there; nor does he hit more from where nobody can hit him.
bool Hits::CanHaveFired(VehicleController& attacker, GunShellInfo::ShellType shellType, int shots, PeerPace::Matter matter,
                        VehicleController* victim) {
    constexpr double repetition = 1.5, tolerance = 4 / 3.0, longestFlight = 3, shareOfFlights = 0.1, shareOfSilence = 0.25;
    constexpr int heldUp = 100;  // above all kinds of shells
    float perMinute = attacker.RecentFirepower().rof;
    if (shellType == GunShellInfo::ShellType::Missile_SACLOS)  // a warplane fires as often as it can aim
        perMinute = std::max(attacker.GetROF(shellType), Weapon::FIRE_RATE_SECONDS / GameManager::MissileAimingDuration());
    else if (shellType != GunShellInfo::ShellType::Usual)
        perMinute = attacker.GetROF(shellType);
    const double perSecond = tolerance * perMinute / Weapon::FIRE_RATE_SECONDS;
    const int player = attacker.data->playerId, which = static_cast<int>(shellType);
    const double silence = PeerPace::Silence(player), late = repetition + silence;
    // What was held up has a count of its own, or he would pay for it with what he fires afterwards.
    const bool wasHeldUp =
        silence > 0 && PeerPace::Allows(player, matter, heldUp + which, {1 + silence * perSecond, shareOfSilence * perSecond}, shots);
    return (wasHeldUp || PeerPace::Allows(player, matter, which, {1 + repetition * perSecond, perSecond}, shots)) &&
           ((attacker.IsAvailable() && (!victim || HadLineOfFire(attacker, *victim, shellType))) ||
            PeerPace::Allows(player, PeerPace::LateHit, which, {1 + (late + longestFlight) * perSecond, shareOfFlights * perSecond},
                             shots));
}

// What its last life has fired may still fly. Nobody falls for it faster than he can.
void Hits::Reloaded(VehicleController& attacker) {
    const int player = attacker.data->playerId, reloading = 2;
    if (PeerPace::Allows(player, PeerPace::Call, reloading, PeerPace::lives))
        PeerPace::Refill(player, {PeerPace::Hit, PeerPace::LateHit, PeerPace::Launch}, 1);
}

bool Hits::CanHaveLaunched(const EventInfo_IIIV& launch) {
    const auto owner = BattleController::Vehicle(launch.int1);
    const auto shellType = static_cast<GunShellInfo::ShellType>(launch.int2);
    if (!owner || !owner->IsInitialized()) return true;  // it is still being made here, and shows no launch
    return Refusals::Unless(owner->weapons.contains(shellType), "it has no such weapon") &&
           CanHaveFired(*owner, shellType, 1, PeerPace::Launch);
}

bool Hits::IsWithinMeans(const EventInfo_U& hit) {
    using enum GunShellInfo::ShellType;
    const auto victim = BattleController::Vehicle(hit[0].As<int>()), attacker = BattleController::Vehicle(hit[2].As<int>());
    const auto shellType = static_cast<GunShellInfo::ShellType>(hit[3].As<int>());
    const int damage = hit[1].As<int>(), hits = hit[4].As<int>();
    if (!victim) return true;  // it left while the shell flew: nobody is hurt
    if (!Refusals::Unless(attacker && shellType != IRCM, "nobody hits with {0}", shellType)) return false;
    if (shellType != Landmine && !Presence::MayStillHit(*attacker)) return false;

    // Mines and grenades know no friends.
    const bool sparesFriends = shellType != Landmine && shellType != Grenade_AGS;
    const bool areFriends = victim == attacker || VehicleController::AreFriends(attacker, victim);
    if (!Refusals::Unless(!sparesFriends || !areFriends, "they are friends")) return false;
    if (shellType != Landmine && !IsInRange(*attacker, *victim, shellType)) return false;
    if (ItemUses::IsItems(shellType)) return ItemUses::MayHit(*attacker, *victim, shellType, damage, hits);

    const int most = MostDamage(*attacker, AttackWith(shellType, attacker->RecentFirepower()));
    return Refusals::Unless(damage <= int64_t{hits} * most, "{0} damage of {1} hits that do {2} at most", damage, hits, most) &&
           CanHaveFired(*attacker, shellType, hits, PeerPace::Hit, &*victim);
}
