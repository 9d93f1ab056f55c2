#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "engine/math/Vec.h"
#include "game/gui/tweens/TweenBase.h"

class BaseSprite;

// Fades sprites in and out until it is stopped.
class TweenAlpha : public TweenBase {
public:
    float minAlpha = 0, maxAlpha = 1;
    std::vector<Ref<BaseSprite>> objectsToAnimate;
    float alphaInSecond = 1;

    // Spare: nothing calls these.
    bool Direction() const { return direction; }  // true while the alpha rises

protected:
    void OnInit() override;
    void OnSetToInitialState() override;
    Routine Animate() override;
    bool IsParametersValid() const override;

private:
    std::vector<float> objectsInitialAlpha;
    float curAlpha = 0;
    bool direction = true;
};

// Shows and hides objects until it is stopped.
class TweenBlink : public TweenBase {
public:
    float showingTime = 0.4f, pauseTime = 0.4f;
    std::vector<Ref<SceneObject>> objectsToAnimate;
    bool stateOnAwake = false;  // whether the objects are visible before it starts and after it stops

    bool State() const { return state; }
    void State(bool shown);

protected:
    void OnInit() override { State(stateOnAwake); }
    void OnSetToInitialState() override { State(stateOnAwake); }
    Routine Animate() override;
    bool IsParametersValid() const override;

private:
    bool state = true;
};

// Grows its object once and shrinks it back.
class TweenScale : public TweenBase {
public:
    INNER_ENUM(AnimationType, Wow)

    AnimationType animationType = AnimationType::Wow;  // spare: there is no other type yet
    Vec3 tweenScale{1.2f, 1.2f, 1};                    // the largest scale, not a factor
    float tweenDuration = 0.5f;

protected:
    void OnInit() override;
    void OnSetToInitialState() override;
    Routine Animate() override;
    bool IsParametersValid() const override { return tweenDuration > 0; }

private:
    Routine Scale(Vec3 from, Vec3 to);

    Vec3 startScale;
    float tweenHalfDuration = 0;
};

// Shakes its object once until it comes to rest.
class TweenShake : public TweenBase {
public:
    INNER_ENUM(AnimationType, Perlin, Random, Periodic)

    AnimationType animationType = AnimationType::Perlin;
    float duration = 0.5f;
    float speed = 5;  // radians or noise steps in a whole shake, whatever its duration
    float magnitude = 10;

protected:
    void OnInit() override;
    void OnSetToInitialState() override;
    Routine Animate() override;
    bool IsParametersValid() const override { return duration > 0; }

private:
    Vec3 startPosition;
};
