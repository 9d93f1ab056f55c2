#pragma once

#include <string>

#include "engine/input/CustomController.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/widgets/ClickableItem.h"

// An on-screen stick. The finger that pressed it keeps control of it, wherever the finger goes.
class JoystickController : public Component {
public:
    Ref<BaseSprite> boundingSprite;                  // its base; the touchable item is on the same object
    Ref<BaseSprite> sprJoystickLevel;                // the knob
    std::string horizontalAxisKey, verticalAxisKey;  // axes of the touch controller
    float trimmedBorder = 0;                         // width of the base's rim, which the knob doesn't enter

    bool JoystickPressed = false;
    bool IsOn = false;  // if false, it writes nothing to the touch controller. The battle tutorial switches it

    bool Visible() const;
    void Visible(bool value);

    void WhenWoken() override;
    void BeforeFirstFrame() override;
    void EachFrame() override;
    void WhenDisabled() override;

    void OnJoystickDown() { JoystickPressed = true; }
    void OnJoystickRelease();

    // Spare: nothing calls these.
    float GetXAxis() const { return relativeDelta.x; }
    float GetYAxis() const { return relativeDelta.y; }

private:
    void InputMap_InputSourceUpdateEvent();
    void FollowFinger();

    float deadZoneHorizontal = 0.07f, deadZoneVertical = 0.3f;  // fractions of full deflection
    float sensitivityHorizontal = 0.5f, sensitivityVertical = 0.5f;
    Vec2 relativeDelta;    // -1 to 1
    Vec2 joystickExtents;  // from the middle to full deflection
    bool isShown = false;  // in the last frame
    Ref<ClickableItem> joystickUIItem;
    Ref<CustomController> touchController;
};
