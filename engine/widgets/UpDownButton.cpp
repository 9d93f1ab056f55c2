#include "engine/widgets/UpDownButton.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(UpDownButton, ItemControl, upObject, downObject)

void UpDownButton::WhenWoken() {
    ItemControl::WhenWoken();
    if (!item) return;
    item->OnDown += {this, &UpDownButton::Show};
    item->OnUp += {this, &UpDownButton::Show};
}

void UpDownButton::Show() {
    const bool down = item && item->IsPressed();
    if (upObject) upObject->Active(!down);
    if (downObject) downObject->Active(down);
}
