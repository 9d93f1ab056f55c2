#include "game/vehicles/effects/VehicleEffectsControllerNG.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/ParticleSystem.h"
#include "engine/math/Maths.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/VehicleLayers.h"
#include "game/world/map/Map.h"

SCENE_CLASS(VehicleEffectsControllerNG, VehicleEffectsControllerYS, headlampVolumeLeft, headlampVolumeRight, headlampVolumeTurret,
            tailLampsLeft, tailLampsRight)

void VehicleEffectsControllerNG::BeforeFirstFrame() {
    VehicleEffectsControllerYS::BeforeFirstFrame();
    headLampEnabled = Map::IsDark() && ShowsEffects();
    if (headlampVolumeLeft) headLampStartSourceColor = headlampVolumeLeft->startColour;

    // A tint needs a material, and plain particles have none.
    for (auto& lamp : {tailLampsLeft, tailLampsRight})
        if (lamp && lamp->sharedMaterials.empty()) lamp->MainMaterial(Shared<Material>::Make("Glowing"));
    if (tailLampsLeft && tailLampsLeft->OwnMaterial()->Sets(COLOR_PROPERTY_KEY))
        tailLampSourceColor = tailLampsLeft->OwnMaterial()->Colour(COLOR_PROPERTY_KEY);
    SetHeadLamp();
}

void VehicleEffectsControllerNG::SetHeadLamp() {
    for (auto& cone : {headlampVolumeLeft, headlampVolumeRight, headlampVolumeTurret})
        if (cone) cone->object.Active(headLampEnabled);
}

void VehicleEffectsControllerNG::EachFrame() {
    if (!vehicleController->IsInitialized()) return;
    UpdateTailLamps();
    UpdateHeadLamps();
}

// The controls of other players aren't known here, so their lamps stay dim.
void VehicleEffectsControllerNG::UpdateTailLamps() {
    const float throttle = vehicleController->IsMine() ? vehicleController->YAxisControl() : 1;
    const float wanted = Lerp(MIN_TAIL_ALPHA_MILTIPLIER, MAX_TAIL_ALPHA_MILTIPLIER, -throttle);
    if (HelpTools::Approximately(currentAlphaMultiplier, wanted)) return;

    currentAlphaMultiplier = MoveTowards(currentAlphaMultiplier, wanted, TAIL_ALPHA_SMOOTHING * Now::frameTime);
    const Colour tint = tailLampSourceColor.WithAlpha(tailLampSourceColor.a * currentAlphaMultiplier);
    for (auto& lamp : {tailLampsLeft, tailLampsRight})
        if (lamp) lamp->OwnMaterial()->Colour(COLOR_PROPERTY_KEY, tint);
}

void VehicleEffectsControllerNG::UpdateHeadLamps() {
    if (!headLampEnabled) return;
    UpdateHeadLamp(headlampVolumeLeft, lastAlphaKeyTimeLeft);
    UpdateHeadLamp(headlampVolumeRight, lastAlphaKeyTimeRight);
    UpdateHeadLamp(headlampVolumeTurret, lastAlphaKeyTimeTurret);
}

void VehicleEffectsControllerNG::UpdateHeadLamp(const Ref<ParticleSystem>& cone, float& lastAlphaKeyTime) {
    constexpr float reach = 4.5f;  // metres
    if (!cone) return;

    // 1. How much of the cone is free.
    const Pose lamp = cone->object.World();
    const auto hit = Physics::Ray(lamp.position, lamp.rotation.Forward(), reach, vehicleController->layers->HitExceptSelfLayer(),
                                  Physics::Triggers::Ignored);
    const float free = hit ? Clamp01(hit.distance / reach) : 1;
    if (HelpTools::Approximately(free, lastAlphaKeyTime)) return;
    lastAlphaKeyTime = free;

    // 2. Particles fade out before they reach the obstacle, and a shorter cone is brighter.
    auto& keys = cone->alphas.keys;
    for (auto& key : keys)
        if (HelpTools::Approximately(key.value, 0.f)) key.time = free;
    std::ranges::stable_sort(keys, {}, &Curve::Key::time);
    const float brightness = Lerp(MAX_HEAD_ALPHA_MILTIPLIER, MIN_HEAD_ALPHA_MILTIPLIER, free);
    cone->startColour = headLampStartSourceColor.WithAlpha(headLampStartSourceColor.a * brightness);
}
