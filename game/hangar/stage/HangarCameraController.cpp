#include "game/hangar/stage/HangarCameraController.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/drawing/Camera.h"
#include "engine/input/RawInput.h"
#include "engine/math/Maths.h"
#include "engine/objects/SceneObject.h"
#include "engine/sprites/ClickableItem.h"
#include "game/gui/pages/GUIPager.h"

SCENE_CLASS(HangarCameraController, Component, cam, touchableArea, minXAngle, maxXAngle, defaultRotationSpeedX, defaultRotationSpeedY)

static constexpr float degreesPerInch = 700;  // a second, for what a finger moves in a frame

void HangarCameraController::WhenWoken() {
    Instance = this;
    const Vec3 angles = object.pose.rotation.EulerAngles();
    pitch = angles.x;
    yaw = angles.y;
}

bool HangarCameraController::CanControlCam() {
    const auto* page = GUIPager::ActivePage();
    return page && page->AllowCamRotationControl();
}

bool HangarCameraController::CanRotateCam() {
    const auto* page = GUIPager::ActivePage();
    return page && page->AllowCamRotation();
}

void HangarCameraController::EachFrameLate() {
    if (touchableArea->IsPressed() && CanControlCam()) Swipe();
    if (!CanRotateCam()) return;

    rotationSpeedX = std::lerp(rotationSpeedX, defaultRotationSpeedX, std::min(Now::frameTime, 1.f));
    rotationSpeedY = std::lerp(rotationSpeedY, defaultRotationSpeedY, std::min(Now::frameTime, 1.f));
    pitch = std::clamp(pitch + rotationSpeedX * Now::frameTime, minXAngle, maxXAngle);
    yaw = std::fmod(yaw + rotationSpeedY * Now::frameTime, 360.f);
    object.pose.rotation = Quat::Euler(pitch, yaw, 0);
}

void HangarCameraController::Swipe() {
    const auto fingers = RawInput::Pointers();
    if (fingers.size() != 1) return;
    const Vec2 inches = fingers.front().movement / Device::ScreenDpi();
    rotationSpeedX = -inches.y * degreesPerInch;
    rotationSpeedY = inches.x * degreesPerInch;
    if (inches.x != 0) defaultRotationSpeedY = std::copysign(defaultRotationSpeedY, inches.x);
}
