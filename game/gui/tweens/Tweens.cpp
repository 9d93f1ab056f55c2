/*
 * Implements four animations on top of TweenBase, which decides when they start and calls the
 * overrides here. The alpha and blink loops have no end and rely on Stop, while scaling and
 * shaking call Finish when their time is up. Progress is measured in seconds instead of frames, so
 * the speed doesn't depend on the frame rate.
 */
#include "game/gui/tweens/Tweens.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/sprites/BaseSprite.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/gui/tools/MiscToolsLooks.h"
#include "game/gui/tools/MiscToolsScene.h"

SCENE_CLASS(TweenAlpha, TweenBase, minAlpha, maxAlpha, objectsToAnimate, alphaInSecond)
SCENE_CLASS(TweenBlink, TweenBase, showingTime, pauseTime, objectsToAnimate, stateOnAwake)
SCENE_CLASS(TweenScale, TweenBase, animationType, tweenScale, tweenDuration)
SCENE_CLASS(TweenShake, TweenBase, animationType, duration, speed, magnitude)

bool TweenAlpha::IsParametersValid() const {
    // Equal bounds are refused too, because the alpha would have no way to go between them.
    return minAlpha >= 0 && maxAlpha <= 1 && minAlpha < maxAlpha && !objectsToAnimate.empty();
}

void TweenAlpha::OnInit() {
    // An empty element gets a 1 as a placeholder, so that both lists keep the same indices.
    for (const auto& sprite : objectsToAnimate) objectsInitialAlpha.push_back(sprite ? sprite->colour.a : 1);
}

void TweenAlpha::OnSetToInitialState() {
    // The list of sprites is public and can change after OnInit, so only indices present in both
    // lists are used.
    for (size_t i = 0; i < std::min(objectsToAnimate.size(), objectsInitialAlpha.size()); ++i)
        if (objectsToAnimate[i]) objectsToAnimate[i]->colour.a = objectsInitialAlpha[i];
}

// The direction changes in the frame after a bound was reached, so the alpha can pass that bound by up to one step.
Routine TweenAlpha::Animate() {
    direction = true;
    curAlpha = minAlpha;
    for (;; co_await NextFrame) {
        const float bound = direction ? maxAlpha : minAlpha;
        if (direction ? curAlpha >= bound : curAlpha <= bound) {
            curAlpha = bound;
            direction = !direction;
        } else {
            // With alphaInSecond at 1 and frames of 0.02 seconds, a step is 0.02, so the way from
            // 0 to 1 takes about 50 frames.
            curAlpha += (direction ? 1.f : -1.f) * Now::frameTime * alphaInSecond;
        }
        MiscTools::SetSpritesAlpha(objectsToAnimate, curAlpha);
    }
}

bool TweenBlink::IsParametersValid() const {
    return showingTime > 0 && pauseTime > 0 && !objectsToAnimate.empty();
}

void TweenBlink::State(bool shown) {
    state = shown;
    MiscTools::SetObjectsActivity(objectsToAnimate, shown);
}

Routine TweenBlink::Animate() {
    // The wait depends on the state just set, and the state is flipped only after it. Each run
    // starts with the objects shown.
    for (State(true);; State(!state)) co_await Seconds(state ? showingTime : pauseTime);
}

void TweenScale::OnInit() {
    startScale = object.pose.scale;
    // Worked out once, so changing tweenDuration later has no effect. The default of 0.5 gives
    // 0.25 seconds for each way.
    tweenHalfDuration = tweenDuration / 2;
}

void TweenScale::OnSetToInitialState() {
    object.pose.scale = startScale;
}

Routine TweenScale::Animate() {
    co_await Scale(startScale, tweenScale);
    co_await Scale(tweenScale, startScale);
    Finish();
}

Routine TweenScale::Scale(Vec3 from, Vec3 to) {
    // Ends without writing `to` itself: with a half of 0.25 and frames of 0.1 seconds, the shares
    // written are 0, 0.4 and 0.8. Finish restores the exact start scale if setToInitialStateAtStop
    // is set.
    for (float elapsed = 0; elapsed < tweenHalfDuration; elapsed += Now::frameTime) {
        object.pose.scale = Lerp(from, to, elapsed / tweenHalfDuration);
        co_await NextFrame;
    }
}

void TweenShake::OnInit() {
    startPosition = object.pose.position;
}

void TweenShake::OnSetToInitialState() {
    object.pose.position = startPosition;
}

Routine TweenShake::Animate() {
    using MiscTools::RandomBetween;
    // Chosen once for each run, so that the Perlin and Periodic paths are smooth but differ from
    // run to run.
    const float start = RandomBetween(-1000.f, 1000.f), startX = RandomBetween(-1000.f, 1000.f), startY = RandomBetween(-1000.f, 1000.f);

    for (float elapsed = 0; elapsed < duration; co_await NextFrame) {
        // Counted up before it is used, so the last pass has a share of at least 1, a calm of 1
        // and therefore no shift.
        elapsed += Now::frameTime;
        const float share = elapsed / duration, step = share * speed;
        Vec3 shift;  // -1..1
        switch (animationType) {
            case AnimationType::Perlin:
                shift = {2 * PerlinNoise(start + step, 0) - 1, 2 * PerlinNoise(0, start + step) - 1};
                break;
            case AnimationType::Random:
                shift = {RandomBetween(-1.f, 1.f), RandomBetween(-1.f, 1.f)};
                break;
            case AnimationType::Periodic:
                shift = {std::sin(startX + step), std::cos(startY + step)};
                break;
        }
        // Perlin noise fades out over the last half of the duration, the other types over the last quarter.
        const float calm = animationType == AnimationType::Perlin ? Clamp01(2 * share - 1) : Clamp01(4 * share - 3);
        // With a magnitude of 10 and a share of 0.75, Perlin noise has a calm of 0.5 and shifts by
        // up to 5 on each axis, while the other types still reach 10.
        object.pose.position = startPosition + shift * magnitude * (1 - calm);
    }
    Finish();
}
