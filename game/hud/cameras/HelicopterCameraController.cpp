#include "game/hud/cameras/HelicopterCameraController.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/vehicles/flying/HelicopterController.h"

SCENE_CLASS(HelicopterCameraController, FlightCameraController, lookRatio, hitMask, sphereCastRadius, correctCamDistance, camTowardsSpeed,
            camSpeed, crashingCamSpeed)

void HelicopterCameraController::Init() {
    FlightCameraController::Init();
    myHelicopter = myVehicle.As<HelicopterController>();
    defaultForCamPos = myHelicopter->forCam->pose.position;
    for (const std::string& layer : hitMask) hitMaskInt |= Layers::Mask({layer});
}

// A new life begins with a wide view that closes in.
void HelicopterCameraController::SwitchToMyVehicle() {
    FlightCameraController::SwitchToMyVehicle();
    if (!myHelicopter) return;
    StopShaking();
    const Vec3 eye = myHelicopter->forCam->Position();
    object.Position(myHelicopter->object.Position());
    rise = 0;
    camTransform->World({eye, Quat::Look(lookPointTransform->Position() - eye)});
    cam->fieldOfView = respawnedCamFOV;
}

// ---- How it moves

void HelicopterCameraController::CamRegularMotion() {
    if (!myHelicopter) return;
    const Vec3 origin = myHelicopter->object.Position(), way = myHelicopter->forCam->Position() - origin;
    object.Position(origin);
    camTransform->Position(camTransform->Position() - Vec3::Up * rise);
    const auto hit = Physics::SphereSweep(origin, sphereCastRadius, way.Normalised(), way.Length(), hitMaskInt, Physics::Triggers::Ignored);
    hit ? MoveAroundBarriers(hit) : NormalMove();
    KeepOutOfScenery(0);  // in a crash it is far from the line that was probed
    RiseOverRotor();
}

// With its tail to a rock the helicopter would be around the camera, which then looks over its rotor, as far as there is room above. It
// comes down gently.
void HelicopterCameraController::RiseOverRotor() {
    constexpr float nearest = 9, speed = 90;  // metres, a second
    const bool isFlying = vehicleInView == myVehicle && !myHelicopter->IsCrashing();
    const Vec3 place = camTransform->Position();
    const Vec3 seen = place - object.Position();
    const float behindSquared = seen.LengthSquared() - seen.y * seen.y;
    const float wanted = isFlying ? std::max(std::sqrt(std::max(nearest * nearest - behindSquared, 0.f)) - seen.y, 0.f) : 0;
    rise = MoveTowards(rise, wanted, (wanted > rise ? speed : camTowardsSpeed) * Now::frameTime);
    if (rise == 0) return;

    if (const auto roof = Physics::SphereSweep(place, sphereCastRadius, Vec3::Up, rise, hitMaskInt, Physics::Triggers::Ignored);
        roof && !layersBetween)  // from inside the rock there is none
        rise = roof.distance;
    camTransform->Position(place + Vec3::Up * rise);
    if (!isFlying) return;
    LookDownAtVehicle();
    const float widening = 2 * accelerationFOVChangeSpeed;  // NormalMove may be narrowing it
    cam->fieldOfView = MoveTowards(cam->fieldOfView, camFOV, widening * Now::frameTime);
}

// From its usual place the vehicle stands low in the picture. From close above it would be below it, so the camera turns down to it,
// and sees more at once: what is ahead stays in the picture, too.
void HelicopterCameraController::LookDownAtVehicle() {
    constexpr float steep = 25, steepest = 70, widening = 32;  // degrees: ways down to the gun; of the field of view
    constexpr float lowest = 0.78f;                            // place of the gun, from the picture's middle to its lower edge
    if ((currentState != &regularState && currentState != &showKillerState) || camFOV == ZoomedCamFOV()) return;
    const Vec3 ahead = camTransform->Rotation().Forward(), toGun = vehicleInView->ShotPoint()->Position() - camTransform->Position();
    const float down = 90 - Angle(toGun, -Vec3::Up);
    camFOV = defaultCamFOV + widening * InverseLerp(steep, steepest, down);

    const float below = std::atan(lowest * std::tan(cam->fieldOfView / 2 * Radians)) * Degrees;
    const Vec3 angles = camTransform->Rotation().EulerAngles();
    const float pitch = 90 - Angle(ahead, -Vec3::Up);
    if (down - below > pitch) camTransform->Rotation(Quat::Euler(down - below, angles.y, 0));
}

void HelicopterCameraController::MoveAroundBarriers(const Physics::Hit& hitInfo) {
    const Vec3 correctedHitPoint = MoveTowards(hitInfo.point, lookPointTransform->Position(), correctCamDistance);
    const float rate = myHelicopter->IsCrashing() ? crashingCamSpeed : camTowardsSpeed;
    camTransform->Position(MoveTowards(camTransform->Position(), correctedHitPoint, rate * Now::frameTime));
    Rotate();
}

void HelicopterCameraController::NormalMove() {
    const float rate = myHelicopter->IsCrashing() ? crashingCamSpeed : camSpeed;
    camTransform->Position(Lerp(camTransform->Position(), myHelicopter->forCam->Position(), StepShare(rate * Now::physicsStep)));
    Rotate();
    if (!IsDamageShaking) UpdateFieldOfView();
}

void HelicopterCameraController::Rotate() {
    const Vec3 eye = camTransform->Position();
    const Vec3 heading = ProjectOnPlane(vehicleInView->object.Rotation().Forward(), Vec3::Up).Normalised();
    const Vec3 direction = myHelicopter->IsCrashing() ? myHelicopter->object.Position() - eye
                                                      : heading + (lookPointTransform->Position() - eye).Normalised() * lookRatio;
    camTransform->Rotation(Lerp(camTransform->Rotation(), Quat::Look(direction), StepShare(rotationSmooth)));
}

// ---- Hits

Routine HelicopterCameraController::DamageShaking(Vec3 direction) {
    constexpr float rest = 0.5f;
    defaultForCamPos = myHelicopter->forCam->pose.position;  // the player may have moved it in the settings
    IsDamageShaking = true;
    for (float speed = shakingStartSpeed, acceleration = 0; myHelicopter && std::abs(speed) + std::abs(acceleration) > rest;) {
        Pose& anchor = myHelicopter->forCam->pose;
        anchor.position += anchor.rotation * direction * (speed * Now::frameTime);
        const Vec3 wayBack = defaultForCamPos - anchor.position;
        acceleration = wayBack.Length() * Sign(Dot(wayBack, direction)) * accelerationRatio;
        speed = vibrationFadeRatio * (speed + Now::physicsStep * acceleration);
        co_await NextFrame;
    }
    SwitchOffShaking();
}

void HelicopterCameraController::SwitchOffShaking() {
    if (std::exchange(IsDamageShaking, false) && myHelicopter) myHelicopter->forCam->pose.position = defaultForCamPos;
}
