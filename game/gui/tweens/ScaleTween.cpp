#include "game/gui/tweens/ScaleTween.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"

SCENE_CLASS(ScaleTween, Component, onDownScale, tweenDuration, startDelay, ButtonDown)

void ScaleTween::WhenWoken() {
    onUpScale = object.pose.scale;
}

void ScaleTween::WhenEnabled() {
    CancelCalls(&ScaleTween::StartAnimation);  // left over from a press before it was hidden
    internalTweenInProgress = false;
    ButtonDown();
}

void ScaleTween::ButtonDown() {
    if (tweenDuration <= 0) {
        object.pose.scale = onDownScale;
        return;
    }
    // A press during a pulse doesn't start another one, it only restarts the shrinking.
    object.pose.scale = tweenStartingScale = onUpScale;
    tweenTargetScale = onDownScale;
    if (!internalTweenInProgress && !IsCallPending(&ScaleTween::StartAnimation)) CallAfter(startDelay, &ScaleTween::StartAnimation);
}

void ScaleTween::StartAnimation() {
    if (object.Shown()) Run(Pulse());
}

Routine ScaleTween::Pulse() {
    internalTweenInProgress = true;
    // Shrinks, then grows back, unless ButtonDown has made it shrink again.
    for (bool hasGrownBack = false; !hasGrownBack;) {
        for (float elapsed = 0; elapsed < tweenDuration; elapsed += Now::realFrameTime) {
            object.pose.scale = Lerp(tweenStartingScale, tweenTargetScale, elapsed / tweenDuration);
            co_await NextFrame;
        }
        object.pose.scale = tweenTargetScale;
        hasGrownBack = tweenTargetScale == onUpScale;
        tweenStartingScale = object.pose.scale;
        tweenTargetScale = onUpScale;
    }
    internalTweenInProgress = false;
}
