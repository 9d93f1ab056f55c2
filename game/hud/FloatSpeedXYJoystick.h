#pragma once

#include <string>
#include <vector>

#include "engine/input/CustomController.h"
#include "engine/input/RawInput.h"
#include "engine/sprites/BaseSprite.h"
#include "game/hud/MedianFilter.h"

// A stick that begins wherever a finger comes down on the free part of the screen; it turns the turret. Short touches are
// taps. Sprites are in interface units, excluded areas in screen pixels.
class FloatSpeedXYJoystick : public Component {
public:
    // What moves the turret: the way of the finger to the side, its speed, its way in both directions, its way up and down.
    INNER_ENUM(TypeJoystick, floatingX, speed, floating, floatingY)

    Ref<SceneObject> upLeft, downRight;  // corners of the screen: when they move, the excluded areas are measured anew
    Ref<SceneObject> allAxis, oneAxis;   // the two pictures
    Ref<BaseSprite> backCircleAllAxis, frontButtonAllAxis, backCircleOneAxis, frontButtonOneAxis;
    std::string horizontalAxisKey = "Screen Axis X", verticalAxisKey = "Screen Axis Y";  // elements of the touch controller
    std::string doubleTouchTap = "Double Tap", singleTouchTap = "Single Tap";
    float timeForDoubleTapInSec = 0.5f, timeBetweenStartAndEnd = 0.4f;
    float workZoneInPixX = 120;   // half of the way that counts fully, at a quarter of the sensitivity
    float transparencySpeed = 5;  // a second

    bool IsOn = false;  // off: it writes nothing
    bool doubleTap = false, oneTap = false;
    float AxisX() const { return axisXY.x; }
    float AxisY() const { return axisXY.y; }

    void AddAreaExcepts(float x, float y, float width, float height) { joyAreaException.push_back({x, y, width, height}); }
    void ClearAreaExcepts() { joyAreaException.clear(); }
    static TypeJoystick UsedTurretJoystickType();

    void WhenWoken() override;
    void WhenEnabled() override;
    void BeforeFirstFrame() override;
    void EachFrame() override;
    void WhenDisabled() override { Reset(); }

private:
    static constexpr int NoFinger = -2;  // the mouse is -1

    void CheckLayout();
    void Take(const Touch& touch);
    bool IsExcluded(Vec2 pixel) const;
    void Start(Vec2 pixel);
    void MoveTo(Vec2 pixel);
    void CountTap();
    void FadeOut();
    void Fade();
    void Reset();
    void InputMap_InputSourceUpdateEvent();

    Ref<CustomController> touchController;
    std::vector<Rect> joyAreaException;
    Vec3 lastCoordAnchorsLeftUp, lastCoordAnchorsRightDown;

    int fId = NoFinger;  // of the finger that drives it
    double startTapTime = 0, lastTapTime = -INFINITY;
    Vec2 startPos, lastPos;
    Vec2 workZone;  // half of it, for the current touch
    Vec2 axisXY;
    MedianFilter smoothX;

    Ref<BaseSprite> backStationaryCircle, frontMovingButton;  // of the picture in use
    float alphalvl = 0;
    int fading = 0;  // 1: in, -1: out
};
