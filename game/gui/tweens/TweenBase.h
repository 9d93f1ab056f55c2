#pragma once

#include "engine/objects/Component.h"

// A small animation of the interface. It starts only while its object is visible.
class TweenBase : public Component {
public:
    bool restartIfInProgress = false;
    bool setToInitialStateAtStop = true;
    bool playOnEnable = false;

    virtual void Play();
    virtual void Stop();
    void SetActiveAnimation(bool on) { on ? Play() : Stop(); }
    void SetToInitialState();

    void WhenWoken() override;
    void WhenEnabled() override;
    void WhenDisabled() override { Stop(); }

    // Spare: nothing calls these.
    bool IsTweenInProgress() const { return tweenInProgress; }

protected:
    virtual void OnInit() {}               // remembers the initial state
    virtual void OnSetToInitialState() {}  // restores the initial state
    virtual Routine Animate() = 0;
    virtual bool IsParametersValid() const { return true; }
    void Finish();  // for animations that end by themselves

    bool tweenInProgress = false;

private:
    bool isInited = false;
    Routine animateRoutine;
};
