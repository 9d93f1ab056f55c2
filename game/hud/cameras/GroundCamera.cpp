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
    // Checked again, because the zoom button sends an event in between.
    if (vehicleInView) vehicleInView->IsVisible(vehicleInView->IsAvailable() && !IsZoomed());
    KeepViewClear();
    if (vehicleInView) cam->subject.up = vehicleInView->Body()->Rotation().Up();  // otherwise the slope would seem to hide the vehicle
}

// --- behind the turret

void GroundCamera::CamRegularMotion() {
    camTransform->World(boom.Hold(*vehicleInView, FollowPlace(), FollowLookPoint()));
}

// Behind the turret, but without the tilt of the slope under the vehicle, so that the horizon stays level.
Vec3 GroundCamera::FollowPlace() {
    const Pose turret = vehicleInView->Turret()->World();
    const Vec3 offset = FollowOffset(), ahead = ProjectOnPlane(turret.rotation.Forward(), Vec3::Up).Normalised();
    return turret.position + ahead * offset.z + Vec3::Up * offset.y + turret.rotation.Right() * offset.x;
}

// Relative to the turret: between the vehicle's two camera anchors, as chosen in the settings, and up to a fifth farther away at speed.
// The setting counts twice, because BattleSettings also moves the farther anchor by it.
Vec3 GroundCamera::FollowOffset() {
    const float ratio = Clamp(vehicleInView->CurrentSpeedRatio(), 0.3f, 0.8f);
    speedK = Lerp(speedK, (ratio - 0.3f) * 0.4f, Now::smoothFrameTime);
    const float chosen = BattleSettings::Instance ? BattleSettings::Instance->CamToTankScrollValue() : 1, share = chosen + speedK;
    if (std::exchange(chosenDistance, chosen) != chosen) boom = {};  // a new choice takes effect at once
    const Vec3 near = vehicleInView->cameraEndPoint->pose.position, far = vehicleInView->ForCam()->pose.position;
    return near + (far - near) * share;
}

void GroundCamera::SwitchToMyVehicle() {
    BattleCamera::SwitchToMyVehicle();
    if (myVehicle) BeginView();
}

void GroundCamera::SwitchToKiller() {
    BattleCamera::SwitchToKiller();
    BeginView();  // it needs a vehicle in view: SwitchToKiller is only called if there is a killer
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
        travel.Stop();  // the camera would never arrive, because the regular motion moves it back each frame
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

    // 1. Up and down: quickly towards a target, slowly with the gun, which sways as the vehicle drives.
    Vec3 wanted = gun.rotation.Forward();
    float speed = camZoomAimingSpeed;
    if (targetAimed) {
        const Vec3 toTarget = myVehicle->TargetPosition() - position;
        const bool isNear = toTarget.LengthSquared() <= zoomAutoAimMinSqrDist;
        wanted = isNear ? forward : ProjectOnPlane(toTarget, camTransform->Rotation().Right()).Normalised();
        speed = 1;
    }

    // 2. Without a target, look over a hill right in front of the gun, but not so far up that the sight leaves the picture.
    constexpr float clear = 150, step = 0.5f;  // metres; degrees
    for (int steps = 0; steps < 6 && !targetAimed && Physics::Ray(gun.position, wanted, clear, Layers::Mask({"Terrain"})); ++steps)
        wanted = Quat::AngleAxis(-step, gun.rotation.Right()) * wanted;
    Vec3 angles = Quat::Look(MoveTowards(forward, wanted, speed * Now::frameTime)).EulerAngles();

    // 3. Sideways, look exactly where the gun points.
    angles.y = gun.rotation.EulerAngles().y;
    camTransform->Rotation(Quat::Euler(angles));
    if (!travel.Running()) camTransform->Position(gun.position);
}
