// Changes of the vehicle's values for a time. Every client has its own copy of the vehicle's effects; the owner begins and
// ends them.

#include <set>

#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_IE.h"
#include "game/hud/panels/IEPanel.h"
#include "game/vehicles/base/VehicleController.h"

// The others hear of it first. Heeding it, the owner publishes the changed value; if that came before the effect, they would
// change it a second time.
static void TellAll(VehicleController& vehicle, EventId id, EventInfo&& info) {
    if (vehicle.IsMine()) Dispatcher::Send(id, info, Dispatcher::EventTargetType::ToOthers);
    Dispatcher::Send(id, info);
}

void VehicleController::ApplyEffect(const VehicleEffect& effect) {
    if (!IsMine()) return;
    // For 0 it gets a new id, which all devices then know it by.
    const VehicleEffect begun(/*id=*/0, effect.Type(), effect.ModType(), effect.ModValue(), effect.Duration(), Realtime().Time(),
                              effect.Source(), effect.Icon(), effect.ConsumableId());
    TellAll(*this, EventId::TankEffectApply, EventInfo_IE(data->playerId, begun));
}

bool VehicleController::FixateEffect(const VehicleEffect& effect) {
    std::vector<VehicleEffect*> sameCell;
    std::set<int> replacedCells;
    for (auto& [effectId, active] : effects) {
        if (active.UI_Id() == effect.UI_Id())
            sameCell.push_back(&active);
        else if (active.Type() == effect.Type())
            replacedCells.insert(active.UI_Id());
    }

    // Only one cell of the panel of effects may change a value: the newer one stays.
    for (int cell : replacedCells) CancelAllEffectsForUI_ID(cell);

    // What the cell has already only lasts longer; an effect on a value that it didn't change yet begins.
    for (auto* active : sameCell) active->SetEndTime(std::max(active->EndTime(), effect.EndTime()));
    if (!FindRelatedEffect(effect)) EffectItself(effect, /*inverted=*/false);
    return sameCell.empty() && effect.MustBeReturned();
}

void VehicleController::EffectItself(VehicleEffect effect, bool inverted) {
    effect.ApplyToVehicle(this, inverted);
    if (!effect.MustBeReturned()) return;  // it lasts for good, so nobody has to end it
    if (inverted) {                        // its cell goes with it
        effects.erase(effect.Id());
        if (IsMain() && IEPanel::Instance) IEPanel::Instance->RemoveCell(effect.UI_Id());
        return;
    }
    VehicleEffect::NoteId(effect.Id());  // so that no later one gets the same
    effects[effect.Id()] = effect;
}

void VehicleController::TakeEffectAway(int effectId) {
    if (const auto effect = effects.find(effectId); effect != effects.end()) EffectItself(effect->second, /*inverted=*/true);
}

const VehicleEffect* VehicleController::FindRelatedEffect(const VehicleEffect& effect) const {
    for (const auto& [effectId, active] : effects)
        if (active.UI_Id() == effect.UI_Id() && active.Type() == effect.Type()) return &active;
    return nullptr;
}

// Every client finds by itself that an effect is replaced, so only the owner needs to tell the others.
template <class Condition>
static void CancelEffects(VehicleController& vehicle, const Condition& isOver) {
    for (auto next = vehicle.effects.begin(); next != vehicle.effects.end();) {
        const int effectId = next->first;
        if (isOver(next->second)) TellAll(vehicle, EventId::TankEffectCancelled, PlayerAction{vehicle.data->playerId, effectId});
        next = vehicle.effects.upper_bound(effectId);  // telling it removes the effect
    }
}

void VehicleController::UpdateEffects() {
    CancelEffects(*this, [](const VehicleEffect& effect) { return effect.EndTime() <= Realtime().Time(); });
}

void VehicleController::CancelAllEffects() {
    CancelEffects(*this, [](const VehicleEffect&) { return true; });
}

void VehicleController::CancelAllEffectsForUI_ID(int uiId) {
    CancelEffects(*this, [uiId](const VehicleEffect& effect) { return effect.UI_Id() == uiId; });
}

// The battle controller has forgotten the vehicle already, so events would end none of its effects. They have to end, for the next
// connection goes on with the vehicle's `data`, which they have changed.
void VehicleController::OnReconnect() {
    while (!effects.empty()) TakeEffectAway(effects.begin()->first);
}

void VehicleController::Regeneration(int value) {
    data->regeneration = value;
    if (!IsMine()) return;
    CancelCalls(&VehicleController::Regenerate);
    if (value != 0) CallEvery(1, &VehicleController::Regenerate);
}

void VehicleController::Regenerate() {
    if (isAvailable && !IsCrashing() && Armor() != MaxArmor())
        Dispatcher::Send(EventId::TankTakesDamage, TakenHit{data->playerId, -Regeneration()});  // damage below 0 mends
}
