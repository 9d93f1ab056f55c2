#include "game/vehicles/consumables/ActiveEffects.h"

#include <set>

#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/EventInfo_IE.h"

// The others get the event first. The owner's own handler publishes the changed value. If that value arrived before the event, the
// others would apply the effect to it a second time.
template <class Contents>
static void TellAll(VehicleController& vehicle, EventOf<std::type_identity_t<Contents>> id, Contents contents) {
    if (vehicle.IsMine()) Dispatcher::Send(id, contents, Dispatcher::EventTargetType::ToOthers);
    Dispatcher::Send(id, contents);
}

void ActiveEffects::ApplyEffect(const VehicleEffect& effect) {
    if (!vehicle.IsMine()) return;
    // Id 0 becomes a new one, which all devices then use. An effect that only lasts longer keeps its id: players who joined since it began
    // learn of it only now, and of its end by that id.
    const VehicleEffect* active = FindRelatedEffect(effect);
    const VehicleEffect begun(active ? active->Id() : 0, effect.Type(), effect.ModType(), effect.ModValue(), effect.Duration(),
                              Realtime().Time(), effect.Source(), effect.Icon(), effect.ConsumableId());
    TellAll(vehicle, EventId::TankEffectApply, EventInfo_IE(vehicle.data->playerId, begun));
}

bool ActiveEffects::FixateEffect(const VehicleEffect& effect) {
    std::vector<VehicleEffect*> sameCell;
    std::set<int> replacedCells;
    for (auto& [effectId, active] : effects) {
        if (active.UI_Id() == effect.UI_Id())
            sameCell.push_back(&active);
        else if (active.Type() == effect.Type())
            replacedCells.insert(active.UI_Id());
    }

    // Only one cell of the effects panel may change a value, so the new effect replaces the others.
    for (int cell : replacedCells) CancelAllEffectsForUI_ID(cell);

    // Effects that are already in the same cell last longer. The new effect only starts if none of them changes the same value.
    for (auto* active : sameCell) active->SetEndTime(std::max(active->EndTime(), effect.EndTime()));
    if (!FindRelatedEffect(effect)) EffectItself(effect, /*inverted=*/false);
    return sameCell.empty() && effect.MustBeReturned();
}

void ActiveEffects::EffectItself(VehicleEffect effect, bool inverted) {
    if (vehicle.IsBot() && effect.Source() != BonusType::Consumable) return;  // bonuses don't make a bot stronger
    effect.ApplyToVehicle(&vehicle, inverted);
    if (!effect.MustBeReturned()) return;  // it is permanent
    if (inverted) {
        effects.erase(effect.Id());
        return;
    }
    VehicleEffect::NoteId(effect.Id());  // so that no later effect gets the same id
    effects[effect.Id()] = effect;
}

void ActiveEffects::TakeEffectAway(int effectId) {
    if (const auto effect = effects.find(effectId); effect != effects.end()) EffectItself(effect->second, /*inverted=*/true);
}

const VehicleEffect* ActiveEffects::FindRelatedEffect(const VehicleEffect& effect) const {
    for (const auto& [effectId, active] : effects)
        if (active.UI_Id() == effect.UI_Id() && active.Type() == effect.Type()) return &active;
    return nullptr;
}

// Every device replaces effects by itself, so only the owner sends the event to the others.
void ActiveEffects::Cancel(auto isOver) {
    for (auto next = effects.begin(); next != effects.end();) {
        const int effectId = next->first;
        if (isOver(next->second)) TellAll(vehicle, EventId::TankEffectCancelled, PlayerAction{vehicle.data->playerId, effectId});
        next = effects.upper_bound(effectId);  // the event has removed the effect
    }
}

void ActiveEffects::UpdateEffects() {
    Cancel([](const VehicleEffect& effect) { return effect.EndTime() <= Realtime().Time(); });
}

void ActiveEffects::CancelAllEffects() {
    Cancel([](const VehicleEffect&) { return true; });
}

void ActiveEffects::CancelAllEffectsForUI_ID(int uiId) {
    Cancel([uiId](const VehicleEffect& effect) { return effect.UI_Id() == uiId; });
}

// The battle controller has already forgotten the vehicle, so events would no longer end its effects. They have to end here because the
// next connection reuses the vehicle's data, which they have changed.
void ActiveEffects::OnReconnect() {
    while (!effects.empty()) TakeEffectAway(effects.begin()->first);
}

// ---- Functions of the vehicle that only call these

void VehicleController::ApplyEffect(const VehicleEffect& effect) {
    effects->ApplyEffect(effect);
}

bool VehicleController::FixateEffect(const VehicleEffect& effect) {
    return effects->FixateEffect(effect);
}

void VehicleController::TakeEffectAway(int effectId) {
    effects->TakeEffectAway(effectId);
}

void VehicleController::UpdateEffects() {
    effects->UpdateEffects();
}
