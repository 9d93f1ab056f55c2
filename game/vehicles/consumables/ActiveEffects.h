#pragma once

#include <map>

#include "game/vehicles/consumables/VehicleEffect.h"

class VehicleController;

// The temporary changes to a vehicle's values. Every device has its own copy of them; the vehicle's owner starts and ends them.
class ActiveEffects {
public:
    explicit ActiveEffects(VehicleController& vehicle) : vehicle(vehicle) {}

    const std::map<int, VehicleEffect>& All() const { return effects; }  // those that will end, by id

    // ---- For its owner: an event tells all devices, including this one
    void ApplyEffect(const VehicleEffect& effect);
    void UpdateEffects();  // each frame; ends those whose time is over
    void CancelAllEffects();
    void CancelAllEffectsForUI_ID(int uiId);  // those that share a cell of the effects panel

    // ---- What each device then does
    bool FixateEffect(const VehicleEffect& effect);  // starts or prolongs it; true if nothing in its cell of the effects panel was active
    void TakeEffectAway(int effectId);
    void OnReconnect();

private:
    void EffectItself(VehicleEffect effect, bool inverted);                     // `inverted` ends it
    const VehicleEffect* FindRelatedEffect(const VehicleEffect& effect) const;  // same cell and same value; null if there is none
    void Cancel(auto isOver);

    VehicleController& vehicle;
    std::map<int, VehicleEffect> effects;
};
