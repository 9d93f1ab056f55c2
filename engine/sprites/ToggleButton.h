#pragma once

#include "engine/sprites/ItemControl.h"

class ToggleButtonGroup;

// On or off, changed by a tap or by code. In a group a tap only switches it on.
class ToggleButton : public ItemControl {
public:
    bool startsOn = false;
    Ref<SceneObject> onObject, offObject;  // shown as it stands; may be missing
    Binding toggled;

    Event<Ref<ToggleButton>> OnToggle;  // after every real change, when its looks have switched

    bool IsOn() const { return isOn; }
    void IsOn(bool on);

    void WhenWoken() override;

private:
    friend class ToggleButtonGroup;
    void Tapped();
    void Show();

    Ref<ToggleButtonGroup> group;
    bool isOn = false, isSet = false;
};
