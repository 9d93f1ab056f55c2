#include "game/hud/controls/JoystickController.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/device/Preferences.h"
#include "engine/input/InputMap.h"
#include "engine/widgets/Widgets.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/controls/Input.h"

SCENE_CLASS(JoystickController, Component, boundingSprite, sprJoystickLevel, horizontalAxisKey, verticalAxisKey, trimmedBorder)

void JoystickController::WhenWoken() {
    if (boundingSprite) joystickUIItem = boundingSprite->object.Get<ClickableItem>();
    if (!joystickUIItem || !sprJoystickLevel) {
        DT::LogError(Ref(&object), "No UIItem or no sprite specified in joystick. Disabled.");
        return object.Active(false);
    }
    const Vec3 size = boundingSprite->Bounds().Size();
    joystickExtents = {size.x / 2 - trimmedBorder, size.y / 2 - trimmedBorder};
    joystickUIItem->OnDown += {this, &JoystickController::OnJoystickDown};
    joystickUIItem->OnRelease += {this, &JoystickController::OnJoystickRelease};
    touchController = Bravik::Input::TouchController();
    InputMap::InputSourceUpdateEvent += {this, &JoystickController::InputMap_InputSourceUpdateEvent};
    IsOn = true;
}

void JoystickController::BeforeFirstFrame() {
    constexpr float mostDeadZone = 0.7f;  // the settings allow 1, where the stick would do nothing; diagonally it only reaches 0.707
    deadZoneHorizontal = std::min(Preferences::GetFloat("MoveJDeadZoneX", deadZoneHorizontal), mostDeadZone);
    deadZoneVertical = std::min(Preferences::GetFloat("MoveJDeadZoneY", deadZoneVertical), mostDeadZone);
    sensitivityHorizontal = Preferences::GetFloat("MoveJXSensibility", sensitivityHorizontal);
    sensitivityVertical = Preferences::GetFloat("MoveJYSensibility", sensitivityVertical);
}

bool JoystickController::Visible() const {
    return boundingSprite->object.Active() && sprJoystickLevel->object.Active();
}

void JoystickController::Visible(bool value) {
    boundingSprite->object.Active(value);
    sprJoystickLevel->object.Active(value);
}

void JoystickController::OnJoystickRelease() {
    JoystickPressed = false;
    relativeDelta = {};
    if (sprJoystickLevel) sprJoystickLevel->object.pose.position = {0, 0, 1};
}

void JoystickController::WhenDisabled() {
    isShown = false;
    OnJoystickRelease();
}

// The output of one axis: 0 in the dead zone, then the player's sensitivity curve.
static float AxisOutput(float moved, float deadZone, float sensitivity) {
    return std::abs(moved) > deadZone ? HelpTools::ApplySensitivity(moved, sensitivity) : 0;
}

void JoystickController::EachFrame() {
    // The stick is hidden while the battle loads and before each respawn, and a thumb may already rest where it appears.
    const bool wasShown = std::exchange(isShown, joystickUIItem->object.Shown());
    if (!wasShown && isShown) Widgets::TakeRestingFinger(*joystickUIItem);
}

void JoystickController::FollowFinger() {
    if (!JoystickPressed || joystickExtents.x <= 0 || joystickExtents.y <= 0) return;

    // 1. The finger's distance from the middle, where 1 is the edge, diagonally too.
    const Vec3 way = joystickUIItem->TouchPoint() - boundingSprite->object.Position();
    Vec2 moved{way.x / joystickExtents.x, way.y / joystickExtents.y};
    if (moved.LengthSquared() > 1) moved = moved.Normalised();

    // 2. The knob shows the resulting output.
    relativeDelta = {AxisOutput(moved.x, deadZoneHorizontal, sensitivityHorizontal),
                     AxisOutput(moved.y, deadZoneVertical, sensitivityVertical)};
    const Vec2 knob = relativeDelta * joystickExtents;
    sprJoystickLevel->object.pose.position = {knob.x, knob.y, 1};  // any depth will do: sprites are drawn in their sorting order
}

// Follows the finger here, because the vehicle would get the result of EachFrame one frame late.
void JoystickController::InputMap_InputSourceUpdateEvent() {
    FollowFinger();
    if (!IsOn || !touchController) return;
    touchController->SetAxisValue(horizontalAxisKey, relativeDelta.x);
    touchController->SetAxisValue(verticalAxisKey, relativeDelta.y);
}
