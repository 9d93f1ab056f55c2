#pragma once

#include <vector>

#include "engine/widgets/UpDownButton.h"
#include "game/gui/pages/IActivated.h"

// A button that can be switched off: then it looks so and hears no taps.
class ActivatedUpDownButton : public UpDownButton, public IActivated {
public:
    Ref<SceneObject> activatedGO, disactivatedGO;
    std::vector<Ref<SceneObject>> activatedObjects, disactivatedObjects;
    std::vector<Ref<SceneObject>> objectsToChangeAlpha;  // to activeAlpha or inactiveAlpha
    std::vector<Ref<SceneObject>> objectsToHide;         // to activeAlpha or 0
    float activeAlpha = 1, inactiveAlpha = 0.6f;
    bool alwaysActiveUIItem = false;  // it hears taps while it is off, too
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
    int state = 0;  // only kept: the looks of this button are on and off
};
