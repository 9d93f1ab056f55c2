#pragma once

#include "engine/objects/Component.h"

class Camera;
class ClickableItem;

// Turns round the vehicle in the hangar, by itself and with the player's finger. Stands on a rig at the vehicle, which the
// camera below it looks at.
class HangarCameraController : public Component {
public:
    static inline Ref<HangarCameraController> Instance;

    Ref<Camera> cam;
    Ref<ClickableItem> touchableArea;                             // a swipe that begins here turns the camera
    float minXAngle = 0, maxXAngle = 87;                          // degrees above the vehicle
    float defaultRotationSpeedX = 0, defaultRotationSpeedY = 10;  // degrees a second; a swipe runs down to these

    static bool CanControlCam();  // the page that is shown allows it
    static bool CanRotateCam();

    void WhenWoken() override;
    void EachFrameLate() override;

private:
    void Swipe();

    float rotationSpeedX = 0, rotationSpeedY = 0;
    float pitch = 0, yaw = 0;
};
