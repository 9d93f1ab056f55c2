#include "game/vehicles/effects/CrashableVehicleAircraft.h"

#include "engine/animation/Animation.h"
#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/ObjectRenderer.h"
#include "engine/math/Maths.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/effects/CrashTransformVehicle.h"
#include "game/world/effects/EffectPoolDispatcher.h"

SCENE_CLASS(CrashableVehicleAircraft, CrashableVehicleBase, animation, animatedBody, damageEffect, explosionTemplate)

void CrashableVehicleAircraft::WhenWoken() {
    CrashableVehicleBase::WhenWoken();
    animatedBodyHome = Home(animatedBody);
    damageEffectHome = Home(damageEffect);
    if (crashObject) effectsRenderers = crashObject->object.GetBelow<ObjectRenderer>(HiddenToo);
}

void CrashableVehicleAircraft::Crash() {
    animatedBodyHome.Return();  // the last crash has left it on the ground
    if (damageEffect) damageEffect->Parent(animatedBody, /*keepWorldPose=*/true);
    ShowDamage(true);  // the smoke was hidden with the plane
    ShowEffects(true);

    animation->speed = 1;
    animation->Play();
    animationStartTime = Now::time;
    lastVehicleSpeed = vehicleController->CurrentSpeed();
    isCrashStarted = true;
}

void CrashableVehicleAircraft::EachPhysicsStep() {
    if (!isCrashStarted || !crashObject) return;
    constexpr float EXPLOSION_DELAY = 0.7f, ANIMATION_LENGTH = 0.95f;  // shares of the clip
    const double elapsed = Now::time - animationStartTime, clipTime = animation->clip->length / animation->speed;

    // The camera still follows the hidden plane, so the plane follows its wreck. In a physics step, frameTime is the step's length.
    if (vehicleController->IsMine())
        object.Position(MoveTowards(object.Position(), animatedBody->Position(), std::abs(lastVehicleSpeed) * Now::frameTime));

    if (!isExploded && elapsed >= EXPLOSION_DELAY * clipTime) {
        isExploded = true;
        EffectPoolDispatcher::GetFromPool(explosionTemplate, animatedBody->Position(), {});
    }
    if (elapsed < ANIMATION_LENGTH * clipTime) return;
    Restore();
    TellDeathAnimationDone();
}

void CrashableVehicleAircraft::Restore() {
    isCrashStarted = isExploded = false;
    if (animation) animation->Stop();  // a template without a wreck has none
    CrashableVehicleBase::Restore();
    ShowEffects(false);

    damageEffectHome.Return();
    ShowDamage(vehicleController->IsVisible());
}

// The smoke takes the layer of the plane or the wreck, whichever carries it now.
void CrashableVehicleAircraft::ShowDamage(bool shown) {
    if (!damageEffect) return;
    damageEffect->layer = damageEffect->Root()->layer;
    for (auto& part : damageEffect->Children()) part->layer = damageEffect->layer;
    for (auto& renderer : damageEffect->GetBelow<ObjectRenderer>(HiddenToo)) renderer->Enabled(shown);
}

void CrashableVehicleAircraft::ShowEffects(bool shown) {
    for (auto& renderer : effectsRenderers)
        if (renderer) renderer->Enabled(shown);
}
