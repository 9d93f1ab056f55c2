/*
 * Recolours the listed objects before the first frame and at each press and release. Both events
 * lead to SetColor, which asks the item for its state.
 */
#include "game/spare/YselleUpDownButton.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"

SCENE_CLASS(YselleUpDownButton, ItemControl, objectsToChangeColor, upStateSpriteColor, downStateSpriteColor, upStateLabelColor,
            downStateLabelColor)

void YselleUpDownButton::WhenEnabled() {
    if (!item) return;
    item->OnDown += {this, &YselleUpDownButton::ButtonDown};
    item->OnUp += {this, &YselleUpDownButton::ButtonUp};
}

void YselleUpDownButton::WhenDisabled() {
    if (!item) return;
    // Takes back what WhenEnabled added, so that enabling again doesn't leave each handler there
    // twice.
    item->OnDown -= {this, &YselleUpDownButton::ButtonDown};
    item->OnUp -= {this, &YselleUpDownButton::ButtonUp};
}

void YselleUpDownButton::SetColor() {
    // Without an item, the colours for the raised state apply.
    const bool down = item && item->IsPressed();
    for (const auto& one : objectsToChangeColor) {
        if (!one) continue;
        if (const auto sprite = one->Get<BaseSprite>()) sprite->colour = down ? downStateSpriteColor : upStateSpriteColor;
        // An object with both a sprite and a label gets both colours.
        if (const auto label = one->Get<TextMesh>()) label->colour = down ? downStateLabelColor : upStateLabelColor;
    }
}
