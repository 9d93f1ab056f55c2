#include "game/hud/cameras/HelicopterCameraController.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/vehicles/flying/HelicopterController.h"

SCENE_CLASS(HelicopterCameraController, FlightCameraController, lookRatio, camSpeed, crashingCamSpeed)

void HelicopterCameraController::Init() {
    FlightCameraController::Init();
    myHelicopter = myVehicle.As<HelicopterController>();
    defaultForCamPos = myHelicopter->forCam->pose.position;
}

// After a respawn the view starts wide and closes in.
void HelicopterCameraController::SwitchToMyVehicle() {
    FlightCameraController::SwitchToMyVehicle();
    if (!myHelicopter) return;
    StopShaking();
    camPos = myHelicopter->forCam->Position();
    object.Position(myHelicopter->object.Position());
    camTransform->World({camPos, Quat::Look(lookPointTransform->Position() - camPos)});
    cam->fieldOfView = respawnedCamFOV;
}

// ---- How it moves

void HelicopterCameraController::CamRegularMotion() {
    if (!myHelicopter) return;
    object.Position(myHelicopter->object.Position());
    NormalMove();
    KeepOutOfScenery();
}

void HelicopterCameraController::NormalMove() {
    const float rate = myHelicopter->IsCrashing() ? crashingCamSpeed : camSpeed;
    camPos = Lerp(camPos, myHelicopter->forCam->Position(), StepShare(rate * Now::physicsStep));
    camTransform->Position(camPos);
    Rotate();
    if (!IsDamageShaking) UpdateFieldOfView();
}

// The vehicle in view is the player's own or, once that is destroyed, the killer's.
void HelicopterCameraController::Rotate() {
    const Vec3 eye = camTransform->Position();
    const Vec3 heading = ProjectOnPlane(vehicleInView->object.Rotation().Forward(), Vec3::Up).Normalised();
    const Vec3 direction = myHelicopter->IsCrashing() ? myHelicopter->object.Position() - eye
                                                      : heading + (lookPointTransform->Position() - eye).Normalised() * lookRatio;
    camTransform->Rotation(Lerp(camTransform->Rotation(), Quat::Look(direction), StepShare(rotationSmooth)));
}

// ---- Hits

// `direction` is in the world, but is used as if it were relative to the helicopter. The picture shakes all the same.
Routine HelicopterCameraController::DamageShaking(Vec3 direction) {
    constexpr float rest = 0.5f;                             // the swing has died down once speed and acceleration add up to less
    defaultForCamPos = myHelicopter->forCam->pose.position;  // the player may have moved it in the settings
    IsDamageShaking = true;
    for (float speed = shakingStartSpeed, acceleration = 0; myHelicopter && std::abs(speed) + std::abs(acceleration) > rest;) {
        Pose& anchor = myHelicopter->forCam->pose;
        anchor.position += anchor.rotation * direction * (speed * Now::frameTime);
        const Vec3 wayBack = defaultForCamPos - anchor.position;
        acceleration = wayBack.Length() * Sign(Dot(wayBack, direction)) * accelerationRatio;
        // The spring's pull and the fading are applied per frame, however long the frame took.
        speed = vibrationFadeRatio * (speed + Now::physicsStep * acceleration);
        co_await NextFrame;
    }
    SwitchOffShaking();
}

void HelicopterCameraController::SwitchOffShaking() {
    if (std::exchange(IsDamageShaking, false) && myHelicopter) myHelicopter->forCam->pose.position = defaultForCamPos;
}
