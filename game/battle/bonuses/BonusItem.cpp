#include "game/battle/bonuses/BonusItem.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/ObjectRenderer.h"
#include "engine/drawing/scene/QualityLevels.h"
#include "engine/objects/Now.h"
#include "engine/physics/Collider.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/bonuses/BonusPoints.h"
#include "game/battle/bonuses/MapBonus.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/InstantiationData.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/peers/Strength.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ActiveEffects.h"
#include "game/world/effects/EffectPoolDispatcher.h"

SCENE_RECORD(BonusItem::TimedEffect, type, modType, modifierValue, duration, icon)
SCENE_CLASS(BonusItem, Component, bonusType, tankEffect, syncByMaster, rotationSpeed, terrainMask, levitationHeight, shadowCorrectHeight,
            shadow, effect, takenEffect, takenSound)

void BonusItem::OnNetInstantiate() {
    netView = object.Get<NetworkView>();
    info = InstantiationDataBase::Parse<InstantiationDataBonus>(netView->instantiationData)->BonusInfo;
    const auto mapBonus = object.Get<MapBonus>();
    isMapBonus = bool(mapBonus);

    BonusDispatcher::RegisterBonusItem(this);
    if (isMapBonus) BonusPoints::LockPoint(info.pointIndex);
    object.name = "Bonus_" + std::to_string(Id());
    if (BonusDispatcher::Instance) object.Parent(&BonusDispatcher::Instance->object, /*keepWorldPose=*/true);

    SetHeight();
    SetShadow();
    mapBonus ? mapBonus->Show() : SetVisible(true);  // a map's bonus is announced before it appears
}

int BonusItem::Id() const {
    return netView->Id();
}

uint32_t BonusItem::GroundMask() const {
    uint32_t mask = 0;
    for (const std::string& layer : terrainMask) mask |= Layers::Mask({layer});
    return mask;
}

void BonusItem::SetHeight() {
    if (terrainMask.empty()) return;
    if (const auto ground = Physics::Ray(object.Position() + Vec3::Up * RAYCAST_OFFSET, -Vec3::Up, 200, GroundMask()))
        object.Position(ground.point + Vec3::Up * levitationHeight);
    else if (Realtime().IsMaster())
        BonusDispatcher::RemoveForAll(this);
}

void BonusItem::SetShadow() {
    if (!shadow) return;
    const Pose above = shadow->Parent()->World();
    const auto ground = Physics::Line(above.position + Vec3::Up, above.position - Vec3::Up, GroundMask());
    if (!ground) return;
    shadow->Position(ground.point + Vec3::Up * shadowCorrectHeight);
    shadow->Rotation(Quat::FromTo(Vec3::Up, ground.normal) * Quat::AngleAxis(above.rotation.EulerAngles().y, Vec3::Up));
}

void BonusItem::SetVisible(bool visible) {
    visible = visible && !isTaken;  // a map's bonus may be taken on another device before it appears here
    object.layer = visible ? Layers::Named("Bonus") : BattleController::ParallelWorldLayer();
    if (effect) effect->Active(visible);
    if (shadow) shadow->Active(visible && QualityLevels::Current() == 0);
    for (const auto& renderer : object.GetBelow<ObjectRenderer>(HiddenToo)) renderer->Enabled(visible);
}

void BonusItem::IsTaken(bool value) {
    if (value && !isTaken) {
        if (takenEffect) EffectPoolDispatcher::GetFromPool(takenEffect, object.Position(), {});
        if (takenSound) AudioDispatcher::PlayClipAtPosition(takenSound, object.Position());
    }
    isTaken = value;
    SetVisible(!value);
}

void BonusItem::CheckContent() {
    if (tankEffect.modifierValue > std::max(1.f, VehicleLimits::StrongestBonus(tankEffect.type)) ||
        tankEffect.duration > Peers::Strength::longestBonus)
        DT::LogError(&object, "Its effect is stronger or longer than the other players' devices believe");
}

void BonusItem::EachFrame() {
    object.pose.rotation = object.pose.rotation * Quat::AngleAxis(rotationSpeed * Now::frameTime, Vec3::Up);
}

// Each device reports its own vehicle; the master reports all of them.
void BonusItem::WhenEntered(Ref<Collider> visitor) {
    const int layer = visitor->object.layer;
    if (!netView || isTaken || layer == BattleController::ParallelWorldLayer()) return;
    if (layer != BattleController::PlayerLayer() && !Realtime().IsMaster()) return;
    const auto vehicle = visitor->object.GetAbove<VehicleController>();
    if (!vehicle || !vehicle->IsInitialized() || !vehicle->IsAvailable() || vehicle->IsCrashing()) return;

    // The other players must hear of the request first: without it, neither the effect nor the master's answer, which comes at once, means
    // anything to them.
    const BonusRequest request{Id(), vehicle->data->playerId};
    Dispatcher::Send(EventId::TryingTakeItem, request, Dispatcher::EventTargetType::ToOthers);
    GiveEffectTo(vehicle);
    Dispatcher::Send(EventId::TryingTakeItem, request);
}

std::optional<VehicleEffect> BonusItem::Effect() const {
    const auto& [type, modType, value, duration, icon] = tankEffect;
    if (type == VehicleEffect::ParameterType::None) return {};
    return VehicleEffect(/*id=*/0, type, modType, value, duration, Realtime().Time(), bonusType, icon, /*consumableId=*/0);
}

void BonusItem::GiveEffectTo(const Ref<VehicleController>& vehicle) const {
    const auto given = vehicle->IsMine() ? Effect() : std::nullopt;
    if (!given) return;

    // Effects that share a cell on the screen prolong each other. A speed bonus must end the slowness caused by a mine, not prolong it.
    const auto isRival = [&](const auto& entry) { return entry.second.UI_Id() == given->UI_Id() && entry.second.Icon() != given->Icon(); };
    if (std::ranges::any_of(vehicle->effects->All(), isRival)) vehicle->effects->CancelAllEffectsForUI_ID(given->UI_Id());
    vehicle->ApplyEffect(*given);
}

void BonusItem::WhenDestroyed() {
    if (!netView) return;  // it was destroyed before OnNetInstantiate
    if (isMapBonus) BonusPoints::UnlockPoint(info.pointIndex);
    BonusDispatcher::UnRegisterBonusItem(this);
    if (Realtime().IsMaster()) Dispatcher::Send(EventId::BonusDestroyed, DestroyedBonus{bonusType, Id()});
}
