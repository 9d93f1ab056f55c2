#pragma once

#include <vector>

#include "engine/sprites/BaseSprite.h"
#include "game/battle/course/BattleEvents.h"
#include "game/gui/labels/ProgressBar.h"

// The ring that shows a missile's lock-on. Its sectors light up one by one and pulse once all are lit. While the lock holds, the circle
// around them blinks.
class ProgressBarSectored : public Component, public IProgressBar {
public:
    INNER_ENUM(BarState, Disabled, InProgress, FullProgress)
    static constexpr float BLINKING_FREQUENCY = 0.4f;  // seconds of each phase

    std::vector<Ref<BaseSprite>> sectors;  // in the order of filling
    Ref<BaseSprite> externalCircle;
    Colour normalColor, targetLockedColor;
    float targetLockedColorStartAlpha = 1;
    float animationSpeed = 3, animationMinAlpha = 0.2f, animationMaxAlpha = 1;  // of the pulse; speed: alpha a second

    float Percentage() const override { return percentage; }
    void Percentage(float value) override;
    BarState State() const { return state; }
    void State(BarState value);
    void OnHideGunSight();

    void WhenWoken() override;
    void BeforeFirstFrame() override { Init(); }
    void EachPhysicsStep() override;
    void WhenDisabled() override { externalCircle->colour.a = 1; }  // hiding ends the blinking, perhaps in its dark phase

protected:
    virtual void Init();

private:
    void ShowState();
    void Refill();
    void Pulse();
    void OnSACLOSAimed(const LockOn& lock);
    Routine Blinking();

    bool isInited = false;
    float percentage = 0;
    BarState state = BarState::Disabled;
    float animationCurAlpha = 0, sign = 1;
    Routine blinkingRoutine;
};
