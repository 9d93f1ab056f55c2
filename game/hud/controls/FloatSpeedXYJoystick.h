#pragma once

#include <string>
#include <vector>

#include "engine/input/CustomController.h"
#include "engine/input/RawInput.h"
#include "engine/math/Rect.h"
#include "engine/sprites/BaseSprite.h"
#include "game/hud/cameras/MedianFilter.h"

// A stick that begins wherever a finger comes down on the free part of the screen; it turns the turret. Short touches are taps.
class FloatSpeedXYJoystick : public Component {
public:
    // What moves the turret: the finger's way to the side, its speed, the longer of both ways, its way up and down.
    INNER_ENUM(TypeJoystick, floatingX, speed, floating, floatingY)

    Ref<SceneObject> oneAxis;  // a ground and a knob under the finger, for floatingX and floatingY only
    Ref<BaseSprite> backCircleOneAxis, frontButtonOneAxis;
    std::string horizontalAxisKey = "Screen Axis X", verticalAxisKey = "Screen Axis Y";  // elements of the touch controller
    std::string doubleTouchTap = "Double Tap", singleTouchTap = "Single Tap";
    float timeForDoubleTapInSec = 0.5f;   // from one tap's end to the next one's
    float timeBetweenStartAndEnd = 0.4f;  // seconds that a tap lasts at most
    // Interface units to full deflection at the lowest sensitivity, 0.25. They grow with it, while the turret answers a small deflection
    // faster (VehicleController::TurretAxisControl).
    float workZoneInPixX = 120;
    float transparencySpeed = 5;  // a second

    bool IsOn = false;                       // off: it writes nothing
    bool doubleTap = false, oneTap = false;  // for one frame, as a press
    static TypeJoystick UsedTurretJoystickType();

    // Where a touch is for a control and doesn't start it, in pixels.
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
    int fId = noFinger;  // of the finger that drives it
    double startTapTime = 0, lastTapTime = -1;
    Vec2 startPos, lastPos;
    float farthest = 0;                                  // that the finger has been from startPos
    float workZoneInPixXMod = 0, workZoneInPixYMod = 0;  // interface units to full deflection, for the current touch
    Vec2 axisXY;
    MedianFilter smoothX;
};
