#include "game/hud/cameras/GroundCamera.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/panels/BattleSettings.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(GroundCamera, BattleCamera, camZoomAimingSpeed, zoomAutoAimMinSqrDist, camTowardsSpeed, sphereCastRadius, correctCamDistance)

void GroundCamera::WhenWoken() {
    BattleCamera::WhenWoken();
    GroundCamInstance = this;
}

void GroundCamera::EachFrameLate() {
    if (!vehicleInView || !currentState) return;
    currentState->CamMotion();
    LookDownAtVehicle();
    LookUpAlongGun();  // the sight matters more than the vehicle
    CheckJoystickZoomBtn();
    cam->fieldOfView = MoveTowards(cam->fieldOfView, camFOV, cameraZoomFOVChangeSpeed * Now::frameTime);
    if (vehicleInView) vehicleInView->IsVisible(vehicleInView->IsAvailable() && !IsZoomed());
    KeepViewClear();
}

// --- behind the turret

void GroundCamera::CamRegularMotion() {
    // The turret's direction without the slope that the vehicle stands on, so that the horizon stays level.
    camDeltaPos = CamDeltaPos();
    const Pose turret = vehicleInView->Turret()->World();
    const Vec3 ahead = ProjectOnPlane(turret.rotation.Forward(), Vec3::Up).Normalised();
    camPos = turret.position + ahead * camDeltaPos.z + Vec3::Up * camDeltaPos.y + turret.rotation.Right() * camDeltaPos.x;

    ProbeView() ? MoveAroundObstacles() : NormalMove();
}

void GroundCamera::SetCamDeltaPosition(Vec3 worldPosition) {
    if (!vehicleInView) vehicleInView = currentState == &showKillerState ? killer : myVehicle;
    if (vehicleInView) camDeltaPos = vehicleInView->Turret()->World().PointInside(worldPosition);
}

// Its place seen from the turret: between the vehicle's two anchors, as the player has chosen, and a little farther at speed.
Vec3 GroundCamera::CamDeltaPos() {
    const float ratio = Clamp(vehicleInView->CurrentSpeedRatio(), 0.3f, 0.8f);
    speedK = Lerp(speedK, (ratio - 0.3f) * 0.4f, Now::smoothFrameTime);
    const float share = (BattleSettings::Instance ? BattleSettings::Instance->CamToTankScrollValue() : 1) + speedK;
    const Vec3 near = vehicleInView->cameraEndPoint->pose.position, far = vehicleInView->ForCam()->pose.position;
    return near + (far - near) * share;
}

// How far on this way it can stand without looking through something.
float GroundCamera::FreeDistance(Vec3 from, Vec3 way) const {
    const float whole = way.Length();
    float free = whole + correctCamDistance;
    // All on the way: a wall may stand behind a tree, which doesn't count.
    for (const auto& hit : Physics::CapsuleSweep(from, from, sphereCastRadius, way, free, cameraCollisionMask, Physics::Triggers::Ignored))
        if (hit.collider->object.tag != "IgnoreCameraCollision") free = std::min(free, hit.distance);
    return std::max(free - correctCamDistance, 0.f);
}

// It never looks through a wall. In front of one that the turret may turn to it comes nearer in good time.
bool GroundCamera::ProbeView() {
    const Vec3 gun = vehicleInView->ShotPoint()->Position(), way = camPos - gun;
    const float free = FreeDistance(gun, way);
    float wanted = free;
    for (float side : {-14.f, -7.f, 7.f, 14.f}) {
        const float there = FreeDistance(gun, Quat::AngleAxis(side, Vec3::Up) * way);
        wanted = std::min(wanted, Lerp(there, free, std::abs(side) / 20));
    }
    viewDistance = std::min(MoveTowards(viewDistance, wanted, camTowardsSpeed * Now::frameTime), free);

    // The nearer it comes the higher it stands, as far as there is room above. So it looks over the vehicle, which stays small.
    constexpr float highest = 3.5f;  // metres above the usual way
    const float near = 1 - viewDistance / way.Length();
    rise = MoveTowards(rise, highest * near, 2 * camTowardsSpeed * Now::frameTime);
    if (near < 0.0001f) return false;
    placeBeforeObstacles = MoveTowards(gun, camPos, viewDistance);
    rise = FreeDistance(placeBeforeObstacles, Vec3::Up * rise);
    placeBeforeObstacles.y += rise;
    return true;
}

void GroundCamera::NormalMove() {
    camTransform->Position(camPos);
    camTransform->Rotation(Quat::Look(lookPointTransform->Position() - camPos));
}

// It looks the same way as from its usual place, so that the picture doesn't swing.
void GroundCamera::MoveAroundObstacles() {
    GroundCamera::NormalMove();
    camTransform->Position(placeBeforeObstacles);
}

// On a slope the gun may point over the upper edge of the picture. The camera turns up after it, so that the sight stays below the clock,
// and below the instructor's words.
void GroundCamera::LookUpAlongGun() {
    // Place of the sight, from the picture's middle to its upper edge. Seen from above, the vehicle needs more room below it.
    const float highest = std::min(0.65f + rise / 10, 0.76f);
    constexpr float speed = 40;  // degrees a second
    constexpr float sway = 3;    // degrees that it doesn't sink after the gun, which sways as the vehicle drives
    if (currentState != &regularState) {
        lift = 0;
        return;
    }
    const float above = std::atan(highest * std::tan(cam->fieldOfView / 2 * Radians)) * Degrees;
    const float gun = 90 - Angle(vehicleInView->ShotPoint()->Rotation().Forward(), Vec3::Up);
    const float pitch = 90 - Angle(camTransform->Rotation().Forward(), Vec3::Up);
    const float least = gun - above - pitch, wanted = std::max(Clamp(lift, least, least + sway), 0.f);
    lift = MoveTowards(lift, wanted, speed * Now::frameTime);
    if (lift > 0) camTransform->Rotation(Quat::Euler(-pitch - lift, camTransform->Rotation().EulerAngles().y, 0));
}

void GroundCamera::SwitchToMyVehicle() {
    BattleCamera::SwitchToMyVehicle();
    if (myVehicle) BeginView();
}

void GroundCamera::SwitchToKiller() {
    BattleCamera::SwitchToKiller();
    BeginView();
}

// Of another vehicle: it is there at once.
void GroundCamera::BeginView() {
    cameraCollisionMask = vehicleInView->othersLayerMask | Layers::Mask({"Terrain", "Default"});
    viewDistance = INFINITY;
    camTransform->Position(vehicleInView->ForCam()->Position());
    SetCamDeltaPosition(camTransform->Position());
    CamRegularMotion();
}

// --- from the gun

void GroundCamera::OnZoomBtn() {
    if (IsZoomed()) {
        camFOV = defaultCamFOV;
        currentState = &regularState;
        travel.Stop();  // put back each frame, it would never arrive
        viewDistance = INFINITY;
    } else {
        camFOV = zoomedCamFOV;
        currentState = &zoomedState;
        travel = Run(CameraToShotPoint());
        camTransform->Rotation(myVehicle->CannonEnd()->Rotation());
    }
    Dispatcher::Send(EventId::ZoomStateChanged, EventInfo_B(IsZoomed()));
}

void GroundCamera::ZoomMotion() {
    const Pose gun = myVehicle->ShotPoint()->World();
    const Vec3 position = camTransform->Position(), forward = camTransform->Rotation().Forward();

    // 1. Up and down: quickly to a target, slowly with the gun, which sways as the vehicle drives.
    Vec3 wanted = gun.rotation.Forward();
    float speed = camZoomAimingSpeed;
    if (targetAimed) {
        const Vec3 toTarget = myVehicle->TargetPosition() - position;
        const bool isNear = toTarget.LengthSquared() <= zoomAutoAimMinSqrDist;
        wanted = isNear ? forward : ProjectOnPlane(toTarget, camTransform->Rotation().Right()).Normalised();
        speed = 1;
    }
    Vec3 angles = Quat::Look(MoveTowards(forward, wanted, speed * Now::frameTime)).EulerAngles();

    // 2. To the sides it is where the gun points.
    angles.y = gun.rotation.EulerAngles().y;
    camTransform->Rotation(Quat::Euler(angles));
    if (!travel.Running()) camTransform->Position(gun.position);
}
