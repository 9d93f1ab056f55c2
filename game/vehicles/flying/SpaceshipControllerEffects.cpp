// Effects that show a spaceship's speed, as far as the graphics quality allows, and the flash of a respawn.

#include "engine/drawing/scene/LensFlare.h"
#include "engine/drawing/scene/ParticleSystem.h"
#include "engine/math/Maths.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/vehicles/flying/SpaceshipController.h"

static constexpr float FIXED_ENGINE_ALPHA = 50.f / 255, SPEED_EFFECT_ALPHA = 27.f / 255;
static constexpr float SPAWN_EFFECT_ALPHA = 0.7f, SPAWN_LENS_BRIGHTNESS = 0.5f;
static constexpr float SPAWN_EFFECT_TIME = 1.2f, SPAWN_EFFECT_FADE_OUT_TIME = 0.2f;  // seconds

static void Show(const SpaceshipController::Effects& systems, bool shown) {
    for (const auto& system : systems)
        if (system && system->object.Active() != shown) system->object.Active(shown);
}

void SpaceshipController::CollectEffects() {
    if (speedEffect) {
        speedEffects = speedEffect->GetBelow<ParticleSystem>(HiddenToo);
        speedEffect->Active(IsMain());
    }
    if (spawnEffect) {
        spawnEffects = spawnEffect->GetBelow<ParticleSystem>(HiddenToo);
        spawnEffect->Active(false);
    }
    if (spawnLens) spawnLens->object.Active(false);

    const auto root = shipTransform->Child("Effects");
    engines = FindEffects(root, "Engines");
    glows = FindEffects(root, "Glows");
    trails = FindEffects(root, "Trails");
    Show(engines, true);
    Show(glows, qualityLevel > 1);
    Show(trails, qualityLevel > 2);
}

SpaceshipController::Effects SpaceshipController::FindEffects(const Ref<SceneObject>& root, const std::string& childName) {
    const auto group = root ? root->Child(childName) : nullptr;
    const Effects found = group ? group->GetBelow<ParticleSystem>() : Effects();
    if (found.empty()) DT::LogError("Cannot collect '{0}' objects in {1}", childName, object.name);
    return found;
}

void SpaceshipController::SetEffectsAlpha(const Effects& systems, float alpha) {
    for (const auto& system : systems)
        if (system) system->startColour.a = alpha;
}

void SpaceshipController::DrawEngineJets() {
    constexpr float fullAlpha = 0.3f;
    constexpr float trailsFrom = 0.3f;  // of its top speed
    if (qualityLevel == 0) return SetEffectsAlpha(engines, FIXED_ENGINE_ALPHA);
    DrawEngineJet(engines, /*fromSpeed=*/0, MaxSpeed(), /*minAlpha=*/0, fullAlpha);
    if (qualityLevel > 1) DrawEngineJet(glows, /*fromSpeed=*/0, MaxSpeed(), /*minAlpha=*/0, fullAlpha);
    if (qualityLevel > 2) Show(trailEffects, currentSpeed >= trailsFrom * MaxSpeed());
}

void SpaceshipController::DrawEngineJet(const Effects& systems, float fromSpeed, float toSpeed, float minAlpha, float maxAlpha) {
    SetEffectsAlpha(systems, Lerp(minAlpha, maxAlpha, InverseLerp(fromSpeed, toSpeed, currentSpeed)));
}

void SpaceshipController::CheckSpeedEffect(float accelerationValue) {
    if (HelpTools::Approximately(accelerationValue, 0.f)) return;  // its speed is constant, and so are the streaks
    SetEffectsAlpha(speedEffects, SPEED_EFFECT_ALPHA * Clamp01(PureAccelerationProgress()));
}

Routine SpaceshipController::SpawnEffect() {
    const auto shine = [this](float share) {
        SetEffectsAlpha(spawnEffects, SPAWN_EFFECT_ALPHA * share);
        if (spawnLens) spawnLens->brightness = SPAWN_LENS_BRIGHTNESS * share;
    };
    const auto show = [this](bool shown) {
        if (spawnLens) spawnLens->object.Active(shown);
        if (spawnEffect) spawnEffect->Active(shown && IsMine());  // others only see the lens flare
    };

    show(true);
    shine(1);
    co_await Seconds(SPAWN_EFFECT_TIME);
    for (float faded = 0; faded < 1;) {
        faded += Now::frameTime / SPAWN_EFFECT_FADE_OUT_TIME;
        shine(Clamp01(1 - faded));
        co_await NextFrame;
    }
    show(false);
}
