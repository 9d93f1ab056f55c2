#include "game/hud/GroundCamera.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "game/battle/BattleController.h"
#include "game/foundation/Dispatcher.h"
#include "game/hud/BattleSettings.h"
#include "game/vehicles/VehicleController.h"

SCENE_CLASS(GroundCamera, BattleCamera, camZoomAimingSpeed, zoomAutoAimMinSqrDist, camTowardsSpeed, sphereCastRadius, cautionRadius,
            correctCamDistance, hidingDistance)

void GroundCamera::WhenWoken() {
    BattleCamera::WhenWoken();
    GroundCamInstance = this;
}

void GroundCamera::EachFrameLate() {
    if (!vehicleInView) return;
    currentState->CamMotion();
    CheckJoystickZoomBtn();
    cam->fieldOfView = MoveTowards(cam->fieldOfView, camFOV, cameraZoomFOVChangeSpeed * Now::frameTime);
    if (vehicleInView) vehicleInView->IsVisible(!IsZoomed() && viewDistance > hidingDistance);
}

// --- behind the turret

void GroundCamera::CamRegularMotion() {
    // The turret's direction without the slope that the vehicle stands on, so that the horizon stays level.
    const Vec3 camDeltaPos = CamDeltaPos();
    const Pose turret = vehicleInView->Turret()->World();
    const Vec3 ahead = ProjectOnPlane(turret.rotation.Forward(), Vec3::Up).Normalised();
    camPos = turret.position + ahead * camDeltaPos.z + Vec3::Up * camDeltaPos.y + turret.rotation.Right() * camDeltaPos.x;

    MoveAlongView(std::min(FreeDistance(sphereCastRadius), FreeDistance(cautionRadius)));
}

// Its place seen from the turret: between the vehicle's two anchors, as the player has chosen, and a little farther at speed.
Vec3 GroundCamera::CamDeltaPos() {
    const float ratio = Clamp(vehicleInView->CurrentSpeedRatio(), 0.3f, 0.8f);
    speedK = Lerp(speedK, (ratio - 0.3f) * 0.4f, Now::smoothFrameTime);
    const float share = (BattleSettings::Instance ? BattleSettings::Instance->CamToTankScrollValue() : 1) + speedK;
    const Vec3 near = vehicleInView->cameraEndPoint->pose.position, far = vehicleInView->ForCam()->pose.position;
    return near + (far - near) * share;
}

// How far from the gun nothing hides the vehicle. What only comes near the line of sight counts the less the farther aside it
// is: so the camera glides in front of a wall before the wall reaches it.
float GroundCamera::FreeDistance(float radius) const {
    const Vec3 gun = vehicleInView->ShotPoint()->Position(), ahead = (camPos - gun).Normalised();
    const float whole = Distance(gun, camPos);
    float free = whole;
    for (const auto& hit :
         Physics::CapsuleSweep(gun, gun, radius, ahead, whole + correctCamDistance, cameraCollisionMask, Physics::Triggers::Ignored)) {
        if (hit.collider->object.tag == "IgnoreCameraCollision") continue;
        const Vec3 toHit = hit.point - gun;
        const float along = Dot(toHit, ahead), aside = (toHit - ahead * along).Length();
        free = std::min(free, Lerp(along - correctCamDistance, whole, InverseLerp(sphereCastRadius, cautionRadius, aside)));
    }
    return std::max(free, 0.f);
}

// Back to its place it goes without haste. It looks the same way from everywhere, so that the picture doesn't swing.
void GroundCamera::MoveAlongView(float freeDistance) {
    viewDistance = std::min(viewDistance + camTowardsSpeed * Now::frameTime, freeDistance);
    const Vec3 gun = vehicleInView->ShotPoint()->Position();
    camTransform->Position(gun + (camPos - gun).Normalised() * viewDistance);
    camTransform->Rotation(Quat::Look(lookPointTransform->Position() - camPos));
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
    CamRegularMotion();
}

// --- from the gun

void GroundCamera::OnZoomBtn() {
    if (IsZoomed()) {
        camFOV = defaultCamFOV;
        currentState = &regularState;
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
