#include "game/vehicles/effects/VehicleEffectsControllerYS.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/VehicleEvents.h"
#include "game/vehicles/effects/DamageColours.h"
#include "game/world/map/MapParticles.h"

SCENE_CLASS(VehicleEffectsControllerYS, Component, fireEffect, smokeEffect, startEffect, dustEffectPoints)

static bool IsAcceleration(EngineState state) {
    return state == EngineState::ForwardAcceleration || state == EngineState::BackwardAcceleration;
}

bool VehicleEffectsControllerYS::ShowsEffects() {
    return DeviceSettings::GraphicsLevel() >= GraphicsLevel::normalQuality;
}

void VehicleEffectsControllerYS::BeforeFirstFrame() {
    vehicleController = object.Get<VehicleController>();
    SetDamageEffects();
    Dispatcher::Subscribe(EventId::TankHealthChanged, this, &VehicleEffectsControllerYS::OnVehicleHealthChanged);
    Dispatcher::Subscribe(EventId::EngineStateChanged, this, &VehicleEffectsControllerYS::OnEngineStateChanged);

    // The last change of its armour is reported before the vehicle explodes, and its new armour before it is back in play. So effects are
    // chosen again at both moments.
    Dispatcher::Subscribe(EventId::TankAvailabilityChanged, this, &VehicleEffectsControllerYS::OnVehicleHealthChanged);
}

// ---- Damage

void VehicleEffectsControllerYS::OnVehicleHealthChanged(EventId, EventInfo* info) {
    if (VehicleEvents::IsAbout(PlayerOf(*info), vehicleController)) SetDamageEffects();
}

void VehicleEffectsControllerYS::SetDamageEffects() {
    const float health = DamageColours::Health(*vehicleController);
    const auto show = [&](const Ref<ParticleSystemWrapper>& effect, float threshold, Colour colour) {
        if (!effect) return;
        effect->object.Active(health <= threshold && !vehicleController->IsExploded() && ShowsEffects());
        effect->SetChildrenColor(colour);
    };
    show(fireEffect, FIRE_START_HEALTH_RATIO_THRESHOLD, DamageColours::Fire(health));
    Colour smoke = DamageColours::Smoke(health);
    if (vehicleController->IsMain()) smoke.a = 0.25f;  // it rises in front of the player's sight
    show(smokeEffect, SMOKE_START_HEALTH_RATIO_THRESHOLD, smoke);
}

// ---- Driving off

void VehicleEffectsControllerYS::OnEngineStateChanged(const EngineChange& engine) {
    if (!VehicleEvents::IsAboutMain(engine.playerId, vehicleController) || !ShowsEffects()) return;
    SetStartEffect(engine.state);
    SetDustEffect(engine.state);
}

void VehicleEffectsControllerYS::SetStartEffect(EngineState state) {
    if (IsAcceleration(state) && startEffect && !startEffect->IsPlaying()) startEffect->Play();
}

// Doesn't ask IsPlaying: dust that is still settling counts as playing, and the tank would drive off again without any.
void VehicleEffectsControllerYS::SetDustEffect(EngineState state) {
    if (dustEffects.empty()) dustEffects = InstantiateDustEffects();
    for (auto& dust : dustEffects) {
        if (IsAcceleration(state)) dust->Play();
        if (state == EngineState::Idle) dust->Stop();
    }
}

std::vector<Ref<ParticleSystem>> VehicleEffectsControllerYS::InstantiateDustEffects() {
    const auto map = MapParticles::Instance;
    if (!map || !map->groundDustYS) {
        DT::LogWarning("Не навешен эффект MapParticles.groundDustYS!");  // the map has no such effect
        return {};
    }
    std::vector<Ref<ParticleSystem>> copies;
    for (auto& point : dustEffectPoints) {
        const auto copy = map->groundDustYS->object.Copy(point);
        copy->pose = {.scale = copy->pose.scale};
        copy->Active(true);
        copies.push_back(copy->Get<ParticleSystem>());
    }
    vehicleController->RefreshRenderers();  // so that they are hidden with the vehicle
    return copies;
}
