#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/vehicles/gear/EngineState.h"

class Animation;
class AnimationClip;
class VehicleController;
struct AimedBurst;
struct EngineChange;

// Rocks a tank's body when it starts, stops and fires, with the Animation on the same object.
class TankAnimationController : public Component {
public:
    static constexpr float FADE_LENGTH = 0.1f;  // seconds from one clip to the next

    Shared<AnimationClip> shotClip;
    Shared<AnimationClip> startClip, stopClip;  // the nose rises, or dips

    bool IsPlaying() const { return Now::time < lastClipEnds; }  // the suspension leaves the body alone meanwhile

    void WhenWoken() override;
    void CheckContent() override;

private:
    void OnEngineStateChanged(const EngineChange& engine);
    void OnStartBurstAimedFire(const AimedBurst& fire);
    Shared<AnimationClip> ChooseAnimationClip(EngineState state) const;
    void PlayClip(const Shared<AnimationClip>& clip);

    Ref<VehicleController> tankController;
    Ref<Animation> animation;
    double lastClipEnds = 0;  // in game time
};
