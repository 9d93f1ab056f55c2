#include "game/hud/controls/FloatSpeedXYJoystick.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/data/SceneClass.h"
#include "engine/input/InputMap.h"
#include "engine/math/Maths.h"
#include "engine/widgets/Widgets.h"
#include "game/gui/controls/Input.h"
#include "game/hud/chat/BattleChatCommands.h"
#include "game/hud/controls/JoystickManager.h"
#include "game/hud/panels/BattleGUI.h"
#include "game/hud/panels/BattleSettings.h"

SCENE_CLASS(FloatSpeedXYJoystick, Component, oneAxis, backCircleOneAxis, frontButtonOneAxis, horizontalAxisKey, verticalAxisKey,
            doubleTouchTap, singleTouchTap, timeForDoubleTapInSec, timeBetweenStartAndEnd, workZoneInPixX, transparencySpeed)

FloatSpeedXYJoystick::TypeJoystick FloatSpeedXYJoystick::UsedTurretJoystickType() {
    return BattleSettings::Instance ? BattleSettings::Instance->TurretControlType() : TypeJoystick::floatingX;
}

void FloatSpeedXYJoystick::WhenWoken() {
    touchController = Bravik::Input::TouchController();
    InputMap::InputSourceUpdateEvent += {this, &FloatSpeedXYJoystick::InputMap_InputSourceUpdateEvent};
    IsOn = true;
}

void FloatSpeedXYJoystick::FollowFinger() {
    // An open window ends the touch, because the stick wouldn't notice when the finger lifts.
    if (BattleGUI::IsWindowOnScreen() || BattleChatCommands::OnScreen())
        Reset();
    else
        for (const Touch& touch : RawInput::Pointers()) Take(touch);

    // A quick swipe ends before the turret has turned, so the stick keeps its last value for as long as a tap may last.
    if (!joystickIsAlive() && Now::time > startTapTime + timeBetweenStartAndEnd) axisXY = {};
}

bool FloatSpeedXYJoystick::IsFree(Vec2 pixel) {
    JoystickManager::UpdateDeadZones();  // controls come, go and move
    return std::ranges::none_of(joyAreaException, [=](const Rect& area) { return area.Contains(pixel); });
}

void FloatSpeedXYJoystick::Take(const Touch& touch) {
    constexpr float atRest = 40;  // interface units that a finger may roll during a tap: 3 mm on a phone
    if (touch.phase == Touch::Phase::Began && !joystickIsAlive() && IsFree(touch.position)) Start(touch);
    if (touch.finger != fId) return;
    MoveTo(Widgets::FromScreen(touch.position));
    if (touch.phase != Touch::Phase::Ended && touch.phase != Touch::Phase::Cancelled) return;
    fId = noFinger;
    if (farthest <= atRest) Tap();  // a finger that turned the turret hasn't tapped
}

void FloatSpeedXYJoystick::Start(const Touch& touch) {
    fId = touch.finger;
    startTapTime = Now::time;
    startPos = lastPos = Widgets::FromScreen(touch.position);
    farthest = 0;
    smoothX.Clear();

    constexpr float lowest = 0.25f;
    const float sensitivity = BattleSettings::Instance ? Clamp(BattleSettings::Instance->TurretRotationSensitivity(), lowest, 1) : 0.5f;
    workZoneInPixXMod = workZoneInPixX / lowest * sensitivity;
    workZoneInPixYMod = workZoneInPixXMod * 0.7f;  // shorter than the sideways distance

    const TypeJoystick type = UsedTurretJoystickType();
    oneAxis->Active(type == TypeJoystick::floatingX || type == TypeJoystick::floatingY);
    const Vec2 backOneSize = backCircleOneAxis->PictureSize() / 2;
    backCircleOneAxis->scale = {workZoneInPixXMod / backOneSize.x, workZoneInPixYMod / backOneSize.y, 1};
    oneAxis->Position({startPos.x, startPos.y, oneAxis->Position().z});
}

void FloatSpeedXYJoystick::MoveTo(Vec2 currentPos) {
    const Vec2 way = currentPos - startPos;
    farthest = std::max(farthest, way.Length());
    const Vec2 moved{Clamp(way.x / workZoneInPixXMod, -1, 1), Clamp(way.y / workZoneInPixYMod, -1, 1)};
    switch (UsedTurretJoystickType()) {
        case TypeJoystick::floatingX:
            axisXY = {moved.x, 0};
            break;
        case TypeJoystick::floatingY:
            axisXY = {0, moved.y};
            break;
        case TypeJoystick::floating:
            axisXY = std::abs(way.x) >= std::abs(way.y) ? Vec2{moved.x, 0} : Vec2{0, moved.y};
            break;
        case TypeJoystick::speed:
            if (Now::frameTime > 0)
                axisXY = {Clamp(smoothX.Add((currentPos.x - lastPos.x) / Now::frameTime / workZoneInPixXMod), -1, 1), 0};
            break;
    }
    lastPos = currentPos;
    frontButtonOneAxis->object.pose.position = {axisXY.x * workZoneInPixXMod, axisXY.y * workZoneInPixYMod, 0};
}

// A tap soon after another is a double tap, a later one a single tap. The very first tap only starts the count.
void FloatSpeedXYJoystick::Tap() {
    axisXY = {};
    if (Now::time > startTapTime + timeBetweenStartAndEnd) return;
    if (lastTapTime >= 0) (Now::time <= lastTapTime + timeForDoubleTapInSec ? doubleTap : oneTap) = true;
    lastTapTime = Now::time;
}

void FloatSpeedXYJoystick::Reset() {
    fId = noFinger;
    axisXY = {};
}

void FloatSpeedXYJoystick::EachFrame() {
    const float alphalvl = MoveTowards(backCircleOneAxis->colour.a, joystickIsAlive() ? 1 : 0, transparencySpeed * Now::frameTime);
    backCircleOneAxis->colour.a = frontButtonOneAxis->colour.a = alphalvl;
}

// Follows the finger here, because the vehicle would get the result of EachFrame one frame late.
void FloatSpeedXYJoystick::InputMap_InputSourceUpdateEvent() {
    if (object.Shown()) FollowFinger();
    if (!IsOn || !touchController) return;
    touchController->SetAxisValue(horizontalAxisKey, axisXY.x);
    touchController->SetAxisValue(verticalAxisKey, axisXY.y);
    touchController->SetButtonValue(singleTouchTap, std::exchange(oneTap, false));
    touchController->SetButtonValue(doubleTouchTap, std::exchange(doubleTap, false));
}
