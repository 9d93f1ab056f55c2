#include "game/hud/markers/TankIndicators.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/hud/markers/KeptClear.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(TankIndicators, Component, tankIndicatorTemplate)

void TankIndicators::WhenWoken() {
    instance = this;
    for (int i = 0; i < GameData::maxPlayers; ++i) preloadedIndicators.push_back(MakeIndicator());

    using enum EventId;
    Dispatcher::Subscribe(NetJoinedRoom, this, [this] { lastOffenderForMainId = 0; });  // that id may now belong to another player
    Dispatcher::Subscribe(MainTankAppeared, this, &TankIndicators::ShowGoldRush);
    Dispatcher::Subscribe(GoldRushChanged, this, &TankIndicators::OnGoldRushChanged);
    Dispatcher::Subscribe(TankJoinedBattle, this, &TankIndicators::OnTankJoinedBattle);
    Dispatcher::Subscribe(SideChanged, this, &TankIndicators::OnSideChanged);
    Dispatcher::Subscribe(TankLeftTheGame, this, &TankIndicators::OnTankLeftTheGame);
    Dispatcher::Subscribe(TankAvailabilityChanged, this, &TankIndicators::OnTankAvailabilityChanged);
    Dispatcher::Subscribe(TankDamageApplied, this, &TankIndicators::OnTankDamageApplied);
    Dispatcher::Subscribe(TankHealthChanged, this, &TankIndicators::OnTankHealthChanged);
    Dispatcher::Subscribe(TankKilled, this, &TankIndicators::OnTankKilled);
    if (tankIndicatorTemplate->chatMessageWrapper) Dispatcher::Subscribe(BattleChatCommand, this, &TankIndicators::OnBattleChatCommand);
    if (tankIndicatorTemplate->usedConsumableWrapper) Dispatcher::Subscribe(ConsumableUsed, this, &TankIndicators::OnConsumableUsed);
}

Ref<TankIndicator> TankIndicators::MakeIndicator() {
    const auto copy = tankIndicatorTemplate->object.Copy(&object);
    copy->Active(false);
    return copy->Get<TankIndicator>();
}

Ref<TankIndicator> TankIndicators::AddIndicator(const Ref<VehicleController>& vehicle) {
    if (!instance) return {};
    RemoveIndicator(vehicle);
    auto& ready = instance->preloadedIndicators;
    if (ready.empty()) ready.push_back(instance->MakeIndicator());
    const auto indicator = ready.back();
    ready.pop_back();

    indicator->Vehicle = vehicle;
    indicator->object.name = vehicle->data->playerName;
    indicator->object.Active(true);
    indicator->RedrawHealthBar(vehicle->data->armor);
    indicator->Init();
    // The player may already be the leader of the gold rush, have destroyed the local player, or be waiting to respawn.
    indicator->Award(vehicle->data->playerId == instance->goldLeaderId ? instance->goldRushAward : 0);
    indicator->IsOffenderForMain(vehicle->data->playerId == instance->lastOffenderForMainId);
    indicator->Hidden(!vehicle->IsAvailable());
    return instance->indicators[vehicle->data->playerId] = indicator;
}

void TankIndicators::RemoveIndicator(const Ref<VehicleController>& vehicle) {
    if (vehicle && vehicle->data) RemoveIndicator(vehicle->data->playerId);
}

void TankIndicators::RemoveIndicator(int playerId) {
    if (const auto indicator = GetIndicator(playerId)) indicator->object.Destroy();
    if (instance) instance->indicators.erase(playerId);
}

Ref<TankIndicator> TankIndicators::GetIndicator(int playerId) {
    return instance ? CollectionExtensions::GetValueOrDefault(instance->indicators, playerId) : nullptr;
}

// Where names overlap, only one stays readable: the current target's or, without a target, the nearest vehicle's. Faded names
// don't cover others.
void TankIndicators::EachFrameLate() {
    const auto own = BattleController::MyVehicle();
    const auto target = own ? own->Target() : nullptr;
    std::vector<Ref<TankIndicator>> firstToLast;
    for (const auto& [playerId, indicator] : indicators)
        if (indicator) firstToLast.push_back(indicator);
    std::ranges::sort(firstToLast, {}, [&](const auto& indicator) { return indicator->Vehicle == target ? 0 : indicator->Depth(); });

    int order = 0;
    std::vector<Box> taken;
    for (const auto& indicator : firstToLast) {
        const Box& name = indicator->NameOnScreen();
        const bool isCovered =
            KeptClear::Covers(name) || std::ranges::any_of(taken, [&](const Box& other) { return name.Overlaps(other); });
        indicator->SortingOrder(--order);
        indicator->Fade(isCovered);
        if (!isCovered && !name.Empty()) taken.push_back(name);
    }
}

// --- the gold rush

void TankIndicators::OnGoldRushChanged() {
    SetGoldRushAward(GoldRush::TotalStake());
    SetGoldRushLeader(GoldRush::Leader());
}

void TankIndicators::SetGoldRushAward(int award) {
    if (!instance) return;
    instance->goldRushAward = award;
    instance->ShowGoldRush();
}

void TankIndicators::SetGoldRushLeader(int playerId) {
    if (!instance) return;
    instance->goldLeaderId = playerId;
    instance->ShowGoldRush();
}

void TankIndicators::ShowGoldRush() {
    for (const auto& [playerId, indicator] : indicators)
        if (indicator) indicator->Award(playerId == goldLeaderId ? goldRushAward : 0);
}

// --- what happens to the vehicles

void TankIndicators::OnTankJoinedBattle(int playerId) {
    if (const auto vehicle = BattleController::Vehicle(playerId); vehicle && !vehicle->IsMain()) AddIndicator(vehicle);
}

// A friend's nameplate has other colours, and names the clan.
void TankIndicators::OnSideChanged(int playerId) {
    if (GetIndicator(playerId)) AddIndicator(BattleController::Vehicle(playerId));
}

void TankIndicators::OnTankLeftTheGame(int playerId) {
    RemoveIndicator(playerId);
}

void TankIndicators::OnTankAvailabilityChanged(const AvailabilityChange& change) {
    if (const auto indicator = GetIndicator(change.playerId)) indicator->Hidden(!change.isAvailable);
}

Ref<TankIndicator> TankIndicators::IndicatorOfPerson(int playerId) {
    const auto indicator = GetIndicator(playerId);
    return indicator && indicator->Vehicle && !indicator->Vehicle->IsBot() && !indicator->Hidden() ? indicator : nullptr;
}

void TankIndicators::OnBattleChatCommand(const ChatCall& call) {
    if (const auto indicator = IndicatorOfPerson(call.playerId))
        indicator->SetupChatMessage({call.playerId, static_cast<BattleChatCommands::Id>(call.id), Now::realTime});
}

void TankIndicators::OnConsumableUsed(const PlayerAction& use) {
    if (const auto indicator = IndicatorOfPerson(use.playerId))
        indicator->SetupUsedConsumable({use.playerId, use.id, float(Now::realTime)});
}

void TankIndicators::OnTankDamageApplied(const AppliedDamage& hit) {
    if (hit.attackerId != BattleController::MyPlayerId()) return;
    if (const auto indicator = GetIndicator(hit.victimId)) indicator->AnimateLblPopupDamage(hit.damage);
}

void TankIndicators::OnTankHealthChanged(const HealthChange& health) {
    if (const auto indicator = GetIndicator(health.playerId)) indicator->RedrawHealthBar(health.armor);
}

// Whoever destroyed the player's vehicle is marked until the player takes revenge.
void TankIndicators::OnTankKilled(const Kill& kill) {
    const int me = BattleController::MyPlayerId();
    if (kill.victimId == me)
        MarkOffender(kill.attackerId);
    else if (kill.victimId == lastOffenderForMainId && kill.attackerId == me)
        MarkOffender(0);  // no player has this id
}

void TankIndicators::MarkOffender(int playerId) {
    if (const auto earlier = GetIndicator(lastOffenderForMainId)) earlier->IsOffenderForMain(false);
    if (const auto now = GetIndicator(playerId)) now->IsOffenderForMain(true);
    lastOffenderForMainId = playerId;
}
