/*
 * Runs at most one animation at a time, and lets Play and Stop act only after OnInit has
 * remembered the initial state.
 */
#include "game/gui/tweens/TweenBase.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/SceneObject.h"

SCENE_CLASS(TweenBase, Component, restartIfInProgress, setToInitialStateAtStop, playOnEnable, Play, Stop)

void TweenBase::WhenWoken() {
    OnInit();
    isInited = true;
}

void TweenBase::WhenEnabled() {
    SetToInitialState();
    if (playOnEnable) Play();
}

void TweenBase::Play() {
    if (!object.Shown() || !isInited || !IsParametersValid()) return;
    if (tweenInProgress && !restartIfInProgress) return;
    // Needed even if nothing is running: with setToInitialStateAtStop, each run then begins from
    // the initial state.
    Stop();
    tweenInProgress = true;
    animateRoutine = Run(Animate());
}

void TweenBase::Stop() {
    if (!isInited) return;
    animateRoutine.Stop();
    Finish();
}

void TweenBase::Finish() {
    tweenInProgress = false;
    if (setToInitialStateAtStop) OnSetToInitialState();
}

void TweenBase::SetToInitialState() {
    if (isInited) OnSetToInitialState();
}
