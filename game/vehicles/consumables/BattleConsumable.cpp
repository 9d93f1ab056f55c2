#include "game/vehicles/consumables/BattleConsumable.h"

#include <ranges>

#include "engine/math/Maths.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/InstantiationData.h"
#include "game/battle/report/BattleServer.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/link/requests/HttpManager.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/VehicleLayers.h"
#include "game/vehicles/consumables/EventInfo_IE.h"
#include "game/vehicles/consumables/ItemKinds.h"
#include "game/vehicles/shells/Hits.h"

static constexpr auto spawnEvent = uint8_t(BattleController::BattleEvent::BattleItemSpawn);

BattleConsumable::BattleConsumable(Ref<VehicleController> owner, Shared<ConsumableInfo> info)
    : consumableInfo(info), id(info->id), owner(owner), readyTime(Now::time + info->firstDelay) {}

int BattleConsumable::Amount() const {
    return CollectionExtensions::GetValueOrDefault(BattleController::battleInventory, id);
}

void BattleConsumable::Amount(int value) {
    BattleController::battleInventory[id] = value;
}

// ---- The wait between two uses

bool BattleConsumable::ReadyForUse() const {
    return Now::time >= readyTime;
}

float BattleConsumable::ReloadProgress() const {
    const float length = firstReload ? consumableInfo->firstDelay : consumableInfo->reloadTime;
    return HelpTools::Approximately(length, 0.f) ? 0 : Clamp01(1 - float(readyTime - Now::time) / length);
}

bool BattleConsumable::Reloaded() {
    return !std::exchange(wasReadyBefore, ReadyForUse()) && wasReadyBefore;
}

void BattleConsumable::Reload() {
    readyTime = Now::time;
}

// ---- Use

bool BattleConsumable::IsForFriend() const {
    return !consumableInfo->isSuperWeapon && consumableInfo->targetType == ConsumableTargetType::Friend;
}

// The gun doesn't aim at friends. As with enemies, it is enough that a friend is straight ahead, at any height.
static Ref<VehicleController> FriendAhead(const Ref<VehicleController>& user) {
    const Pose gun = user->ShotPoint()->World();
    Ref<VehicleController> nearest;
    float reach = user->MaxAimDistance();
    for (const auto& [id, vehicle] : BattleController::allVehicles) {
        if (!vehicle || vehicle == user || !vehicle->IsAvailable() || !VehicleController::AreFriends(user, vehicle)) continue;
        const Box bounds = vehicle->GetEntireAimBounds();
        const Vec3 middle = gun.PointInside(bounds.Centre()), way = gun.Point({0, middle.y, middle.z}) - gun.position;
        if (middle.z <= 0 || !bounds.Ray(gun.position, way)) continue;
        const auto hit =
            Physics::Ray(gun.position, way.Normalised(), reach, user->layers->HitExceptSelfLayer(), Physics::Triggers::Ignored);
        if (!hit || hit.collider->Body() != vehicle->rb) continue;
        nearest = vehicle;
        reach = hit.distance;
    }
    return nearest;
}

Ref<VehicleController> BattleConsumable::TargetOf(const Ref<VehicleController>& user) const {
    return IsForFriend() ? FriendAhead(user) : user->Target();
}

bool BattleConsumable::CanBeUsed(const Ref<VehicleController>& user) const {
    if (!Realtime().CurrentRoom() || Amount() < 1 || !ReadyForUse() || user->IsCrashing()) return false;
    const auto target = TargetOf(user);
    // Super weapons are only fired at enemies, whatever their effects are for.
    switch (consumableInfo->isSuperWeapon ? ConsumableTargetType::Enemy : consumableInfo->targetType) {
        case ConsumableTargetType::None:
            return CheckOtherConditions(user);
        case ConsumableTargetType::Friend:
            return target && VehicleController::AreFriends(user, target);
        case ConsumableTargetType::Enemy:
            return target && !VehicleController::AreFriends(user, target);
    }
    return false;
}

bool BattleConsumable::CheckOtherConditions(const Ref<VehicleController>& user) const {
    return !consumableInfo->IsHealthKit() || user->Armor() != user->MaxArmor();
}

bool BattleConsumable::Use() {
    if (!CanBeUsed(owner)) return false;

    // 1. What it costs. Super weapons are never used up.
    Http::BattleServer::Instance()->UseConsumable(id);
    if (!consumableInfo->isSuperWeapon) Amount(Amount() - 1);
    readyTime = Now::time + consumableInfo->reloadTime;
    firstReload = false;

    // 2. What it does.
    ApplyEffects();
    if (!consumableInfo->templateName.empty()) SpawnItem();
    if (owner->NetView && owner->IsMine())
        Dispatcher::Send(EventId::ConsumableUsed, PlayerAction{owner->data->playerId, id}, Dispatcher::EventTargetType::ToAll);
    return true;
}

void BattleConsumable::ApplyEffects() {
    for (const VehicleEffect& effect : consumableInfo->effects) {
        using enum Dispatcher::EventTargetType;
        if (consumableInfo->targetType == ConsumableTargetType::None)
            owner->ApplyEffect(effect);
        else if (const auto target = TargetOf(owner))
            Dispatcher::Send(EventId::TankEffectRequest, EventInfo_IE(target->data->playerId, effect),
                             target->IsBot() ? ToMaster : ToSpecific, target->data->playerId);
    }
}

// ---- Its item in the world

void BattleConsumable::SpawnItem() {
    const std::string& templateName = consumableInfo->templateName;
    const int ownerId = owner->data->playerId, viewId = Realtime().AllocateViewId();
    const NetValue::Array data =
        consumableInfo->isSuperWeapon
            ? InstantiationDataSuperWeapon(ownerId, id, owner->TargetId(), owner->AimPointLocalToTarget()).GetObjectArray()
            : InstantiationDataConsumable(ownerId, id).GetObjectArray();
    const NetValue::Table content = {{"prefabName", templateName},
                                     {"position", owner->GetConsumableInstantiatePosition(templateName)},
                                     {"rotation", owner->object.Rotation()},
                                     {"photonId", viewId},
                                     {"data", data}};

    auto cachableConsumables = itemKinds | std::views::filter(&ItemKind::isCachable);
    const bool isBuffered = std::ranges::count(cachableConsumables, templateName, &ItemKind::templateName) > 0;
    PrepareToHandleConsumableDestroyed(isBuffered, viewId);
    Realtime().RaiseEvent(spawnEvent, content, {.receivers = Receivers::All, .caching = isBuffered ? Caching::AddAsSender : Caching::None});
}

void BattleConsumable::PrepareToHandleConsumableDestroyed(bool isBuffered, int networkId) {
    if (!isBuffered) return;
    if (cachedConsumablesViewId.empty())
        Dispatcher::Subscribe(EventId::CachedBattleConsumableDestroyed, this, &BattleConsumable::UnregistreCachedConsumable);
    // The error says that the id is already registered, so the end of its last item was missed.
    if (!cachedConsumablesViewId.insert(networkId).second)
        DT::LogError("Ошибка: ID - {0} уже зарегистрирован, возможно предыдущий объект не был корректно уничтожен", networkId);
}

// An item may announce its end more than once.
void BattleConsumable::UnregistreCachedConsumable(int viewId) {
    if (!owner || !owner->IsMine() || cachedConsumablesViewId.erase(viewId) == 0) return;
    if (cachedConsumablesViewId.empty())
        Dispatcher::Unsubscribe(EventId::CachedBattleConsumableDestroyed, this, &BattleConsumable::UnregistreCachedConsumable);
    if (Realtime().CurrentRoom()) Realtime().RaiseEvent(spawnEvent, NetValue::Table{{"photonId", viewId}}, {.caching = Caching::Remove});
}
