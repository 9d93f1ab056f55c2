#include "engine/widgets/ToggleButton.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/ToggleButtonGroup.h"
#include "engine/widgets/ToggleControl.h"
#include "engine/widgets/Widgets.h"

SCENE_CLASS(ToggleButton, ItemControl, startsOn, onObject, offObject, toggled)
SCENE_CLASS(ToggleControl, ToggleButton, descriptionText)  // has no source of its own

void ToggleButton::WhenWoken() {
    ItemControl::WhenWoken();
    if (item) item->OnClick += {this, &ToggleButton::Tapped};
    Change(IsOn());
}

void ToggleButton::Tapped() {
    if (!group) Widgets::IgnoreSecondClick();  // a double click must not switch it back
    IsOn(!IsOn());
}

void ToggleButton::IsOn(bool now) {
    if (group) {
        if (now) group->Select(this);
    } else if (Change(now)) {
        Tell();
    }
}

bool ToggleButton::Change(bool now) {
    const bool changed = now != IsOn();
    on = now;
    if (onObject) onObject->Active(now);
    if (offObject) offObject->Active(!now);
    return changed;
}

void ToggleButton::Tell() {
    toggled(this);
    OnToggle(this);
}
