#pragma once

#include <string>
#include <vector>

#include "engine/input/CustomController.h"
#include "engine/input/RawInput.h"
#include "engine/math/Rect.h"
#include "engine/sprites/BaseSprite.h"
#include "game/hud/cameras/MedianFilter.h"

// A floating stick that turns the turret. It appears wherever a finger touches a free part of the screen. Short touches are taps.
class FloatSpeedXYJoystick : public Component {
public:
    // What turns the turret. floatingX: the finger's sideways distance; speed: its sideways speed; floating: the longer of its two
    // distances; floatingY: its vertical distance.
    INNER_ENUM(TypeJoystick, floatingX, speed, floating, floatingY)

    Ref<SceneObject> oneAxis;  // a base and a knob under the finger, for floatingX and floatingY only
    Ref<BaseSprite> backCircleOneAxis, frontButtonOneAxis;
    std::string horizontalAxisKey = "Screen Axis X", verticalAxisKey = "Screen Axis Y";  // elements of the touch controller
    std::string doubleTouchTap = "Double Tap", singleTouchTap = "Single Tap";
    float timeForDoubleTapInSec = 0.5f;   // from the end of one tap to the end of the next
    float timeBetweenStartAndEnd = 0.4f;  // longest duration of a tap, in seconds
    // Interface units to full deflection at the lowest sensitivity, 0.25. The distance grows with the sensitivity, but then the turret also
    // responds faster to a small deflection (VehicleController::TurretAxisControl).
    float workZoneInPixX = 120;
    float transparencySpeed = 5;  // alpha per second

    bool IsOn = false;                       // if false, it writes nothing to the touch controller
    bool doubleTap = false, oneTap = false;  // true for one frame, like a press
    static TypeJoystick UsedTurretJoystickType();

    // Areas in pixels where a touch is meant for a control and doesn't start the stick.
    void AddAreaExcepts(Rect area) { joyAreaException.push_back(area); }
    void ClearAreaExcepts() { joyAreaException.clear(); }

    void WhenWoken() override;
    void EachFrame() override;
    void WhenDisabled() override { Reset(); }

    // Spare: nothing calls these.
    float AxisX() const { return axisXY.x; }
    float AxisY() const { return axisXY.y; }

private:
    static constexpr int noFinger = -2;  // -1 is the mouse

    bool joystickIsAlive() const { return fId != noFinger; }
    bool IsFree(Vec2 pixel);
    void Take(const Touch& touch);
    void Start(const Touch& touch);
    void MoveTo(Vec2 currentPos);
    void Tap();
    void Reset();
    void FollowFinger();
    void InputMap_InputSourceUpdateEvent();

    Ref<CustomController> touchController;
    std::vector<Rect> joyAreaException;
    int fId = noFinger;  // the finger that moves the stick
    double startTapTime = 0, lastTapTime = -1;
    Vec2 startPos, lastPos;
    float farthest = 0;                                  // farthest distance of the finger from startPos
    float workZoneInPixXMod = 0, workZoneInPixYMod = 0;  // interface units to full deflection, for the current touch
    Vec2 axisXY;
    MedianFilter smoothX;
};
