#pragma once

#include <optional>

#include "engine/widgets/ItemControl.h"

class ToggleButtonGroup;

// On or off, switched by a tap or by code. In a group, it goes off only when another one goes on.
class ToggleButton : public ItemControl {
public:
    bool startsOn = false;
    Ref<SceneObject> onObject, offObject;  // shown while it is on or off; may be missing
    Binding toggled;

    Event<Ref<ToggleButton>> OnToggle;  // after every real change, when it already looks different

    bool IsOn() const { return on.value_or(startsOn); }
    void IsOn(bool now);

    void WhenWoken() override;

private:
    friend class ToggleButtonGroup;
    void Tapped();
    bool Change(bool now);  // without events; false if it was so already
    void Tell();

    Ref<ToggleButtonGroup> group;
    std::optional<bool> on;  // none until it is set
};
