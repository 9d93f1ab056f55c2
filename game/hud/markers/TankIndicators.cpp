#include "game/hud/markers/TankIndicators.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(TankIndicators, Component, tankIndicatorTemplate)

std::map<int, Ref<TankIndicator>> TankIndicators::indicators;

void TankIndicators::WhenWoken() {
    instance = this;
    Dispatcher::Subscribe(EventId::MainTankAppeared, {this, &TankIndicators::OnMainTankAppeared});
    Dispatcher::Subscribe(EventId::TankHealthChanged, {this, &TankIndicators::OnTankHealthChanged});
    Dispatcher::Subscribe(EventId::TankKilled, {this, &TankIndicators::OnTankKilled});
}

void TankIndicators::WhenDestroyed() {
    indicators.clear();
}

Ref<TankIndicator> TankIndicators::AddIndicator(const Ref<VehicleController>& vehicle) {
    if (!instance) return {};
    const auto object = instance->tankIndicatorTemplate->object.Copy(&instance->object);
    object->name = vehicle->data->playerName;
    object->Active(true);
    const auto indicator = object->Get<TankIndicator>();
    indicator->Vehicle = vehicle;
    indicator->Init();
    return indicators[vehicle->data->playerId] = indicator;
}

void TankIndicators::RemoveIndicator(const Ref<VehicleController>& vehicle) {
    if (vehicle && vehicle->data) RemoveIndicator(vehicle->data->playerId);
}

void TankIndicators::RemoveIndicator(int playerId) {
    if (const auto indicator = GetIndicator(playerId)) indicator->object.Destroy();
    indicators.erase(playerId);
}

Ref<TankIndicator> TankIndicators::GetIndicator(int playerId) {
    const auto found = indicators.find(playerId);
    return found == indicators.end() ? Ref<TankIndicator>() : found->second;
}

// Who is a friend is known only now.
void TankIndicators::OnMainTankAppeared() {
    for (const auto& [id, indicator] : indicators)
        if (indicator) indicator->UpdateElements();
}

void TankIndicators::OnTankHealthChanged(EventId, EventInfo* info) {
    const auto* health = info->As<EventInfo_II>();
    if (!health) return;
    if (const auto indicator = GetIndicator(health->int1)) indicator->RedrawHealthBar(health->int2);
}

// The one who destroyed the player bears a mark until the player takes revenge.
void TankIndicators::OnTankKilled(EventId, EventInfo* info) {
    const auto* kill = info->As<EventInfo_III>();
    if (!kill) return;
    const int me = BattleController::MyPlayerId();
    if (kill->int1 == me)
        MarkOffender(kill->int2);
    else if (kill->int1 == lastOffenderForMainId && kill->int2 == me)
        MarkOffender(0);
}

void TankIndicators::MarkOffender(int playerId) {
    if (const auto earlier = GetIndicator(lastOffenderForMainId)) earlier->IsOffenderForMain(false);
    if (const auto now = GetIndicator(playerId)) now->IsOffenderForMain(true);
    lastOffenderForMainId = playerId;
}
