#include "game/battle/course/BattleEvents.h"

#include <array>

#include "game/battle/course/BattleController.h"
#include "game/foundation/events/EventInfo_U.h"

using ShellType = GunShellInfo::ShellType;

std::optional<AboutPlayer> AboutPlayer::Of(EventInfo* info) {
    const auto* told = info->As<EventInfo_I>();
    return told ? std::optional(AboutPlayer{told->int1}) : std::nullopt;
}

std::optional<AboutWeapon> AboutWeapon::Of(EventInfo* info) {
    const auto* told = info->As<EventInfo_I>();
    return told ? std::optional(AboutWeapon{ShellType(told->int1)}) : std::nullopt;
}

std::optional<Kill> Kill::Of(EventInfo* info) {
    const auto* told = info->As<EventInfo_III>();
    return told ? std::optional(Kill{told->int1, told->int2, ShellType(told->int3)}) : std::nullopt;
}

std::optional<HelicopterKill> HelicopterKill::Of(EventInfo* info) {
    const auto* told = info->As<EventInfo_IIV>();
    return told ? std::optional(HelicopterKill{told->int1, told->int2, told->vector}) : std::nullopt;
}

// The list's numbers, when it holds so many and then a point.
template <size_t count>
static std::optional<std::array<int, count>> NumbersBeforePoint(const EventInfo_U* list) {
    if (!list || list->objects.size() != count + 1 || !(*list)[count].Is<Vec3>()) return {};
    std::array<int, count> numbers;
    for (size_t i = 0; i < count; ++i) {
        const int* number = (*list)[i].Get<int>();
        if (!number) return {};
        numbers[i] = *number;
    }
    return numbers;
}

std::optional<TakenHit> TakenHit::Of(EventInfo* info) {
    const auto* told = info->As<EventInfo_U>();
    const auto numbers = NumbersBeforePoint<5>(told);
    if (!numbers) return {};
    const auto [victimId, damage, attackerId, shellType, hits] = *numbers;
    return TakenHit{victimId, damage, attackerId, ShellType(shellType), hits, (*told)[5].As<Vec3>()};
}

std::optional<AppliedDamage> AppliedDamage::Of(EventInfo* info) {
    const auto* told = info->As<EventInfo_U>();
    const auto numbers = NumbersBeforePoint<4>(told);
    if (!numbers) return {};
    const auto [victimId, damage, attackerId, shellType] = *numbers;
    return AppliedDamage{victimId, damage, attackerId, ShellType(shellType), (*told)[4].As<Vec3>()};
}

std::optional<AppliedDamage> AppliedDamage::ToOwnVehicle(EventInfo* info) {
    const auto hit = Of(info);
    return hit && BattleController::MyVehicle() && hit->victimId == BattleController::MyPlayerId() ? hit : std::nullopt;
}

EventInfo_U TakenHit::Payload() const {
    return EventInfo_U({victimId, damage, attackerId, static_cast<int>(shellType), hits, point});
}

std::optional<HealthChange> HealthChange::Of(EventInfo* info) {
    const auto* told = info->As<EventInfo_II>();
    return told ? std::optional(HealthChange{told->int1, told->int2}) : std::nullopt;
}

std::optional<AvailabilityChange> AvailabilityChange::Of(EventInfo* info) {
    const auto* told = info->As<EventInfo_II>();
    return told ? std::optional(AvailabilityChange{told->int1, told->int2 == 1}) : std::nullopt;
}

std::optional<TakenItem> TakenItem::Of(EventInfo* info) {
    const auto* told = info->As<EventInfo_III>();
    return told ? std::optional(TakenItem{BonusType(told->int1), told->int2, told->int3}) : std::nullopt;
}

std::optional<PlayerAction> PlayerAction::Of(EventInfo* info) {
    if (const auto* pair = info->As<EventInfo_II>()) return PlayerAction{pair->int1, pair->int2};
    const auto* list = info->As<EventInfo_U>();
    if (!list || list->objects.size() < 2) return {};
    const auto playerId = (*list)[0].Get<int>(), id = (*list)[1].Get<int>();
    if (!playerId || !id) return {};
    return PlayerAction{*playerId, *id};
}

std::optional<Burst> Burst::Of(EventInfo* info) {
    if (const auto* aimed = info->As<EventInfo_III>()) return Burst{aimed->int1, ShellType(aimed->int2), aimed->int3};
    const auto* told = info->As<EventInfo_II>();
    return told ? std::optional(Burst{told->int1, ShellType(told->int2)}) : std::nullopt;
}

std::optional<Launch> Launch::Of(EventInfo* info) {
    const auto* told = info->As<EventInfo_IIIV>();
    return told ? std::optional(Launch{told->int1, ShellType(told->int2), told->int3, told->vector}) : std::nullopt;
}

std::optional<MissedShot> MissedShot::Of(EventInfo* info) {
    const auto* told = info->As<EventInfo_II>();
    return told ? std::optional(MissedShot{told->int1, ShellType(told->int2)}) : std::nullopt;
}

std::optional<Aiming> Aiming::Of(EventInfo* info) {
    const auto* told = info->As<EventInfo_IIB>();
    return told ? std::optional(Aiming{told->int1, told->int2, told->bool1}) : std::nullopt;
}

std::optional<LockOn> LockOn::Of(EventInfo* info) {
    const auto* told = info->As<EventInfo_IB>();
    return told ? std::optional(LockOn{told->int1, told->bool1}) : std::nullopt;
}

std::optional<ShellFlight> ShellFlight::Of(EventInfo* info) {
    const auto* told = info->As<EventInfo_BIIII>();
    return told ? std::optional(ShellFlight{told->bool1, told->int1, told->int2, ShellType(told->int3), told->int4}) : std::nullopt;
}
