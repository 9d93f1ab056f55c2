#pragma once

#include <string>

#include "engine/base/Enum.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"

class ActivatedUpDownButton;
class BaseSprite;
class BattleConsumable;
class ClickableItem;
class CustomController;
class ProgressBar;
class TextMesh;

// Shows one of the consumables on the player's vehicle, and presses its action on the touch controller. The vehicle does the rest.
class BattleConsumableButton : public Component {
public:
    INNER_ENUM(ButtonState, Active, Reloading, Disabled)  // Disabled: empty or used up, until the next Init

    Ref<SceneObject> countWrapper;  // these two may be missing
    Ref<TextMesh> lblCount;
    Ref<BaseSprite> sprite;
    Ref<ActivatedUpDownButton> activatedScript;
    Ref<ClickableItem> uiitem;
    Ref<ProgressBar> bar;

    void Init(int consumableId, int index);  // a negative id means an empty slot; buttons are numbered from 0
    bool IsEmpty() const { return id < 0; }
    ButtonState State() const { return state; }
    ButtonState ActualState() const;  // the consumable's state, which the button takes on in its next frame

    void WhenEnabled() override;
    void EachFrame() override;
    void WhenDisabled() override;

    // Spare: nothing calls these.
    const std::string& InputMapName() const { return inputMapName; }

private:
    void State(ButtonState value);
    void ShowCount();
    void ShowWhetherUseful();
    void InputMap_InputSourceUpdateEvent();
    void Press(bool pressed);

    Ref<CustomController> touchController;
    int id = -1;
    std::string inputMapName;
    Shared<BattleConsumable> data;  // null while the slot is empty
    ButtonState state = ButtonState::Active;
    bool isPressed = false;  // on the touch controller
};
