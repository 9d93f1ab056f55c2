#include "game/hud/cameras/CameraCrack.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(CameraCrack, Component)

static constexpr std::string_view DISTORTION_SHADER_NAME = "Additive_Distort";
static constexpr std::string_view COLOR_PROPERTY_KEY = "_TintColor", DISTORTION_PROPERTY_KEY = "_BumpAmt";

void CameraCrack::WhenWoken() {
    particleSystem = object.Get<ParticleSystem>();
    for (const auto& renderer : object.GetBelow<SceneRenderer>())
        if (const auto glass = renderer->OwnMaterial(); glass && glass->Shader()->name.find(DISTORTION_SHADER_NAME) != std::string::npos)
            particleRenderers.push_back(renderer);

    if (particleRenderers.empty()) {
        DT::LogError("Initial values not found!");
    } else {
        const auto glass = particleRenderers.front()->OwnMaterial();
        initialDistortion = glass->Float(DISTORTION_PROPERTY_KEY);
        initialColor = glass->Colour(COLOR_PROPERTY_KEY);
    }
    Dispatcher::Subscribe(EventId::TankDamageApplied, this, &CameraCrack::OnTankDamageApplied);
    Dispatcher::Subscribe(EventId::TankRespawned, this, &CameraCrack::OnTankRespawned);
    Dispatcher::Subscribe(EventId::TankHealthChanged, this, &CameraCrack::OnTankHealthChanged);
    Dispatcher::Subscribe(EventId::BattleEnd, this, &CameraCrack::Disappear);
}

// ---- The player's health

static bool IsMe(int playerId) {
    return BattleController::MyVehicle() && playerId == BattleController::MyPlayerId();
}

static float MyHealthRatio() {
    const auto vehicle = BattleController::MyVehicle();
    return float(vehicle->Armor()) / float(vehicle->MaxArmor());
}

void CameraCrack::OnTankDamageApplied(const AppliedDamage& hit) {
    if (hit.IsToOwnVehicle() && MyHealthRatio() < HEALTH_RATIO_THRESHOLD && (!isPlaying || isDisappearingSmoothly)) Play();
}

void CameraCrack::OnTankHealthChanged(const HealthChange& change) {
    if (IsMe(change.playerId) && MyHealthRatio() > HEALTH_RATIO_THRESHOLD && isPlaying) DisappearSmoothly();
}

void CameraCrack::OnTankRespawned(int playerId) {
    if (IsMe(playerId)) Disappear();
}

// ---- The cracks

void CameraCrack::Play() {
    Disappear();
    isPlaying = true;
    particleSystem->Play();
}

void CameraCrack::Disappear() {
    StopSmoothDisappearing();
    ClearParticles();
}

void CameraCrack::DisappearSmoothly() {
    if (!isDisappearingSmoothly) disappearingRoutine = Run(Disappearing());
}

Routine CameraCrack::Disappearing() {
    isDisappearingSmoothly = true;
    for (float progress = 1; progress > 0;) {
        SetOpacity(progress);
        progress -= DISAPPEAING_SPEED * Now::frameTime;
        co_await NextFrame;
    }
    ClearParticles();
    isDisappearingSmoothly = false;
}

void CameraCrack::StopSmoothDisappearing() {
    disappearingRoutine.Stop();
    SetOpacity(1);
    isDisappearingSmoothly = false;
}

void CameraCrack::ClearParticles() {
    particleSystem->Stop();
    particleSystem->Clear();
    isPlaying = false;
}

// The glass is blended additively, so black is invisible.
void CameraCrack::SetOpacity(float opacity) {
    for (const auto& renderer : particleRenderers) {
        renderer->OwnMaterial()->Colour(COLOR_PROPERTY_KEY, Lerp(Colour{0, 0, 0, 1}, initialColor, opacity));
        renderer->OwnMaterial()->Float(DISTORTION_PROPERTY_KEY, initialDistortion * opacity);
    }
}
