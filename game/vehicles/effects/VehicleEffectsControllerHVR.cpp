#include "game/vehicles/effects/VehicleEffectsControllerHVR.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/vehicles/base/VehicleEvents.h"
#include "game/vehicles/effects/DamageColours.h"
#include "game/vehicles/flying/AircraftController.h"
#include "game/world/effects/EffectPoolDispatcher.h"

SCENE_CLASS(VehicleEffectsControllerHVR, Component, speedEffect, trailEffects, fireEffect, smokeEffect, soundBarrierEffectTemplate,
            soundBarrierEffectPoint)

static void Show(const Ref<SceneObject>& effect, bool shown, Colour colour) {
    if (!effect) return;
    effect->Get<ParticleSystem>()->startColour = colour;
    effect->Active(shown);
}

// True from normal quality up, and never for other players' planes.
static bool ShowsRichEffects(AircraftController& aircraft) {
    return aircraft.QualityLevel() > 1;
}

void VehicleEffectsControllerHVR::WhenWoken() {
    aircraftController = object.Get<AircraftController>();
    Dispatcher::Subscribe(EventId::TankJoinedBattle, this, &VehicleEffectsControllerHVR::OnAircraftJoinedBattle);
    Dispatcher::Subscribe(EventId::TankHealthChanged, this, &VehicleEffectsControllerHVR::OnAircraftHealthChanged);
    Dispatcher::Subscribe(EventId::TankKilled, this, &VehicleEffectsControllerHVR::OnAircraftKilled);
    Dispatcher::Subscribe(EventId::TankRespawned, this, &VehicleEffectsControllerHVR::OnAircraftRespawned);
}

void VehicleEffectsControllerHVR::OnAircraftJoinedBattle(int playerId) {
    if (!VehicleEvents::IsAbout(playerId, aircraftController)) return;
    CollectEffects();
    SetDamageEffects();
    UpdateEffects(1);
}

void VehicleEffectsControllerHVR::OnAircraftHealthChanged(const HealthChange& health) {
    if (VehicleEvents::IsAbout(health.playerId, aircraftController)) SetDamageEffects();
}

void VehicleEffectsControllerHVR::OnAircraftKilled(const Kill& kill) {
    if (VehicleEvents::IsAbout(kill.victimId, aircraftController)) SetDeathEffects();
}

// The change of its armour has already put out the fire.
void VehicleEffectsControllerHVR::OnAircraftRespawned(int playerId) {
    if (VehicleEvents::IsAbout(playerId, aircraftController)) UpdateEffects(1);
}

void VehicleEffectsControllerHVR::CollectEffects() {
    if (speedEffect) {
        speedEffects = speedEffect->GetBelow<ParticleSystem>(HiddenToo);
        speedEffect->Active(aircraftController->IsMain());
    }
    for (auto& trail : trailEffects) trail->object.Active(ShowsRichEffects(*aircraftController));
}

// ---- Damage

void VehicleEffectsControllerHVR::SetDamageEffects() {
    AircraftController& aircraft = *aircraftController;
    const float health = DamageColours::Health(aircraft);
    const bool shown = aircraft.IsMain() && !aircraft.IsExploded() && ShowsRichEffects(aircraft);
    Show(fireEffect, shown && health <= FIRE_START_HEALTH_RATIO_THRESHOLD, DamageColours::Fire(health));
    Show(smokeEffect, shown && health <= SMOKE_START_HEALTH_RATIO_THRESHOLD, DamageColours::Smoke(health));
}

// Even weak devices show a falling wreck burning.
void VehicleEffectsControllerHVR::SetDeathEffects() {
    const bool isMain = aircraftController->IsMain();
    Show(fireEffect, isMain, DamageColours::FIRE_FINAL_COLOR);
    Show(smokeEffect, isMain && ShowsRichEffects(*aircraftController), DamageColours::SMOKE_FINAL_COLOR);
}

// ---- Speed

void VehicleEffectsControllerHVR::UpdateEffects(float accelerationDirection) {
    UpdateSpeedEffect(accelerationDirection);
    UpdateSoundBarrierEffect();
}

void VehicleEffectsControllerHVR::UpdateSpeedEffect(float acceleration) {
    if (!HelpTools::Approximately(acceleration, 0.f))
        SetEffectsAlpha(speedEffects, Lerp(0.f, SPEED_EFFECT_ALPHA, aircraftController->PureAccelerationProgress()));
}

void VehicleEffectsControllerHVR::SetEffectsAlpha(const std::vector<Ref<ParticleSystem>>& effects, float alpha) {
    for (auto& effect : effects) effect->startColour.a = alpha;
}

void VehicleEffectsControllerHVR::UpdateSoundBarrierEffect() {
    if (!soundBarrierEffectPoint || !aircraftController->IsMain()) return;
    const float progress = aircraftController->PureAccelerationProgress();
    const bool breaksThrough = progress > SOUND_BARRIER_ACCELERATION_PROGRESS_THRESHOLD && progress > previousAccelerationProgress;
    if (breaksThrough && Now::time - lastSoundBarrierTime > SOUND_BARRIER_INTERVAL) {
        const Pose point = soundBarrierEffectPoint->World();
        EffectPoolDispatcher::GetFromPool(soundBarrierEffectTemplate, point.position, point.rotation, aircraftController->Body());
        lastSoundBarrierTime = Now::time;
    }
    if (progress >= 0) previousAccelerationProgress = progress;  // below the plane's lowest speed it is negative, and doesn't count
}
