#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/foundation/events/EventId.h"
#include "game/vehicles/gear/EngineState.h"

class ParticleSystem;
class ParticleSystemWrapper;
class VehicleController;
struct EngineChange;
struct EventInfo;

// Smoke and fire on a ground vehicle that has lost armour. The player's own also puffs and raises dust when it drives off. Nothing is shown
// below normal quality, and templates may lack any effect.
class VehicleEffectsControllerYS : public Component {
public:
    static constexpr float FIRE_START_HEALTH_RATIO_THRESHOLD = 0.25f, SMOKE_START_HEALTH_RATIO_THRESHOLD = 0.5f;

    Ref<ParticleSystemWrapper> fireEffect, smokeEffect;
    Ref<ParticleSystem> startEffect;                 // at the exhaust
    std::vector<Ref<SceneObject>> dustEffectPoints;  // each gets a copy of the map's dust

    void BeforeFirstFrame() override;

protected:
    static bool ShowsEffects();

    Ref<VehicleController> vehicleController;

private:
    void OnVehicleHealthChanged(EventId id, EventInfo* info);
    void OnEngineStateChanged(const EngineChange& engine);
    void SetDamageEffects();
    void SetStartEffect(EngineState state);
    void SetDustEffect(EngineState state);
    std::vector<Ref<ParticleSystem>> InstantiateDustEffects();

    std::vector<Ref<ParticleSystem>> dustEffects;  // created when first needed
};
