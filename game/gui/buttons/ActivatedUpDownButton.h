#pragma once

#include <vector>

#include "engine/widgets/UpDownButton.h"
#include "game/gui/pages/IActivated.h"

// A button that can be disabled: it then looks disabled and ignores taps.
class ActivatedUpDownButton : public UpDownButton, public IActivated {
public:
    Ref<SceneObject> activatedGO, disactivatedGO;
    std::vector<Ref<SceneObject>> activatedObjects, disactivatedObjects;
    std::vector<Ref<SceneObject>> objectsToChangeAlpha;  // their alpha becomes activeAlpha or inactiveAlpha
    std::vector<Ref<SceneObject>> objectsToHide;         // their alpha becomes activeAlpha or 0
    float activeAlpha = 1, inactiveAlpha = 0.6f;
    bool alwaysActiveUIItem = false;  // accepts taps even while disabled
    bool isActivated = true;

    bool Activated() const override { return isActivated; }
    void Activated(bool on) override;
    int State() const override { return state; }
    void State(int newState) override { state = newState; }

    virtual void UseActivation();
    static void SetAlphaForAllWidgets(const Ref<SceneObject>& object, float alpha);

    void WhenWoken() override;

private:
    bool isInited = false;
    int state = 0;  // only stored: this button has no looks besides on and off
};
