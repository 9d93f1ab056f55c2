#include "game/vehicles/gear/TankAnimationController.h"

#include "engine/animation/Animation.h"
#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/VehicleEvents.h"

SCENE_CLASS(TankAnimationController, Component, shotClip, startClip, stopClip)

void TankAnimationController::WhenWoken() {
    tankController = object.Get<VehicleController>();
    animation = object.Get<Animation>();
    Dispatcher::Subscribe(EventId::EngineStateChanged, this, &TankAnimationController::OnEngineStateChanged);
    Dispatcher::Subscribe(EventId::StartBurstAimedFire, this, &TankAnimationController::OnStartBurstAimedFire);
}

void TankAnimationController::CheckContent() {
    if (!object.Get<Animation>()) DT::LogError(&object, "The tank has no Animation to play its clips");
    if (!shotClip) DT::LogError(&object, "The tank has no shotClip");
    if (bool(startClip) != bool(stopClip)) DT::LogError(&object, "The tank lacks startClip or stopClip");  // cars have neither
}

// Other players' tanks rock only when they fire.
void TankAnimationController::OnEngineStateChanged(const EngineChange& engine) {
    if (VehicleEvents::IsAboutMain(engine.playerId, tankController)) PlayClip(ChooseAnimationClip(engine.state));
}

void TankAnimationController::OnStartBurstAimedFire(const AimedBurst& fire) {
    if (!VehicleEvents::IsAbout(fire.playerId, tankController)) return;
    if (tankController->IsMain() || DeviceSettings::GraphicsLevel() > GraphicsLevel::lowQuality) PlayClip(shotClip);
}

Shared<AnimationClip> TankAnimationController::ChooseAnimationClip(EngineState state) const {
    if (state == EngineState::ForwardAcceleration || state == EngineState::BackwardBrake) return startClip;
    if (state == EngineState::BackwardAcceleration || state == EngineState::ForwardBrake) return stopClip;
    return {};
}

void TankAnimationController::PlayClip(const Shared<AnimationClip>& clip) {
    if (!clip || !animation || animation->IsPlaying(clip)) return;
    animation->CrossFade(clip, FADE_LENGTH);
    lastClipEnds = Now::time + clip->length;
}
