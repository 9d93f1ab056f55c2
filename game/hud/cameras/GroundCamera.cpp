#include "game/hud/cameras/GroundCamera.h"

#include <utility>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/objects/Layers.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/panels/BattleSettings.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(GroundCamera, BattleCamera, camZoomAimingSpeed, zoomAutoAimMinSqrDist)

void GroundCamera::EachFrameLate() {
    if (!vehicleInView || !currentState) return;
    currentState->CamMotion();
    CheckJoystickZoomBtn();
    cam->fieldOfView = MoveTowards(cam->fieldOfView, camFOV, cameraZoomFOVChangeSpeed * Now::frameTime);
    // Asked again, since the zoom button sends an event in between.
    if (vehicleInView) vehicleInView->IsVisible(vehicleInView->IsAvailable() && !IsZoomed());
    KeepViewClear();
    if (vehicleInView) cam->subject.up = vehicleInView->Body()->Rotation().Up();  // or the slope that it stands on would seem to hide it
}

// --- behind the turret

void GroundCamera::CamRegularMotion() {
    camTransform->World(boom.Hold(*vehicleInView, FollowPlace(), FollowLookPoint()));
}

// In the turret's direction without the slope that the vehicle stands on, so that the horizon stays level.
Vec3 GroundCamera::FollowPlace() {
    const Pose turret = vehicleInView->Turret()->World();
    const Vec3 offset = FollowOffset(), ahead = ProjectOnPlane(turret.rotation.Forward(), Vec3::Up).Normalised();
    return turret.position + ahead * offset.z + Vec3::Up * offset.y + turret.rotation.Right() * offset.x;
}

// Its place seen from the turret: between the vehicle's two anchors, as the player has chosen, and up to a fifth farther at speed.
Vec3 GroundCamera::FollowOffset() {
    const float ratio = Clamp(vehicleInView->CurrentSpeedRatio(), 0.3f, 0.8f);
    speedK = Lerp(speedK, (ratio - 0.3f) * 0.4f, Now::smoothFrameTime);
    const float chosen = BattleSettings::Instance ? BattleSettings::Instance->CamToTankScrollValue() : 1, share = chosen + speedK;
    if (std::exchange(chosenDistance, chosen) != chosen) boom = {};  // what the player chooses is there at once
    const Vec3 near = vehicleInView->cameraEndPoint->pose.position, far = vehicleInView->ForCam()->pose.position;
    return near + (far - near) * share;
}

void GroundCamera::SwitchToMyVehicle() {
    BattleCamera::SwitchToMyVehicle();
    if (myVehicle) BeginView();
}

void GroundCamera::SwitchToKiller() {
    BattleCamera::SwitchToKiller();
    BeginView();  // there is a killer, or it wouldn't be called
}

void GroundCamera::BeginView() {
    boom = {};
    currentState->CamMotion();
}

// --- from the gun

void GroundCamera::OnZoomBtn() {
    if (IsZoomed()) {
        camFOV = defaultCamFOV;
        currentState = &regularState;
        travel.Stop();  // the regular motion would put it back in each frame, and it would never arrive
        if (vehicleInView) BeginView();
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

    // 2. Without a target it looks over a hill right before the gun, but only so far up that the sight stays in the picture.
    constexpr float clear = 150, step = 0.5f;  // metres; degrees
    for (int steps = 0; steps < 6 && !targetAimed && Physics::Ray(gun.position, wanted, clear, Layers::Mask({"Terrain"})); ++steps)
        wanted = Quat::AngleAxis(-step, gun.rotation.Right()) * wanted;
    Vec3 angles = Quat::Look(MoveTowards(forward, wanted, speed * Now::frameTime)).EulerAngles();

    // 3. To the sides it is where the gun points.
    angles.y = gun.rotation.EulerAngles().y;
    camTransform->Rotation(Quat::Euler(angles));
    if (!travel.Running()) camTransform->Position(gun.position);
}
