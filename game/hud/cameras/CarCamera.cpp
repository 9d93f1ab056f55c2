#include "game/hud/cameras/CarCamera.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/objects/Layers.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/vehicles/cars/CarController.h"

SCENE_CLASS(CarCamera, BattleCamera, speed)

void CarCamera::WhenWoken() {
    BattleCamera::WhenWoken();
    Instance = this;
    startPosition = object.Position();
    startRotation = object.Rotation();
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &CarCamera::SetUp);
    Dispatcher::Subscribe(EventId::TargetAimed, this, &CarCamera::OnTargetAimed);
    Enabled(false);
}

void CarCamera::SetUp() {
    myCar = BattleController::MyVehicle().As<CarController>();
    if (myCar) return;
    // The first "CarController" in this message means CarCamera.
    DT::LogWarning("CarController works only with CarController and will be disabled.");
    Destroy();
}

void CarCamera::SwitchToMyVehicle() {
    BattleCamera::SwitchToMyVehicle();
    Enabled(bool(myCar));
    if (myCar) camPos = myCar->ForCam()->Position();
    boom = {};
}

void CarCamera::ReturnToStart() {
    object.World({startPosition, startRotation});
    Enabled(false);
    cam->fieldOfView = DefaultCamFOV();
    ClearNothing();
}

// While the camera follows no vehicle, nothing has to turn to glass.
void CarCamera::ClearNothing() {
    cam->subject = {};
    cam->things = {};
}

void CarCamera::EachFrameLate() {
    if (myCar && currentState) currentState->CamMotion();
    // At the wreck, a clear view of the killer would hide the player's own explosion.
    if (currentState == &showKillerState) return ClearNothing();
    KeepViewClear();
    if (vehicleInView) cam->subject.up = vehicleInView->Body()->Rotation().Up();  // otherwise the slope would seem to hide the vehicle
}

// Behind the turret, at the distance and height of the car's camera anchor, but without the tilt of the slope under the car.
void CarCamera::CamRegularMotion() {
    const Vec3 car = myCar->object.Position(), anchor = myCar->ForCam()->pose.position;
    const Vec3 ahead = ProjectOnPlane(myCar->Turret()->Rotation().Forward(), Vec3::Up).Normalised();
    camPos = Lerp(camPos, car + ahead * anchor.z + Vec3::Up * anchor.y, Clamp01(speed * Now::frameTime));
    object.World(boom.Hold(*myCar, camPos, car + Vec3::Up * myCar->lookPoint->pose.position.y));
    SetFOV();
}

// Looks from the gun: sideways exactly where it points, up and down slowly towards a distant target.
void CarCamera::ZoomMotion() {
    constexpr float nearestFollowed = 15, aimingSpeed = 0.5f;  // metres; about radians a second
    const Pose gun = myCar->ShotPoint()->World();
    object.Position(gun.position);
    if (const Vec3 toTarget = myCar->TargetPosition() - gun.position; targetAimed && toTarget.Length() > nearestFollowed)
        object.Rotation(Quat::Look(MoveTowards(object.Rotation().Forward(), toTarget.Normalised(), aimingSpeed * Now::frameTime)));
    const Vec3 angles = object.Rotation().EulerAngles();
    object.Rotation(Quat::Euler(angles.x, gun.rotation.EulerAngles().y, angles.z));
}

// Unfinished: the view narrows, but the camera stays in its regular state.
void CarCamera::OnZoomBtn() {
    if (myCar && IsZoomed()) {
        camFOV = DefaultCamFOV();
    } else if (myCar) {
        Run(CameraToShotPoint());
        object.Rotation(myCar->CannonEnd()->Rotation());
        camFOV = ZoomedCamFOV();
    }
    Dispatcher::Send(EventId::ZoomStateChanged, EventInfo_B(IsZoomed()));
}

void CarCamera::SetFOV() {
    cam->fieldOfView = MoveTowards(cam->fieldOfView, camFOV, CameraZoomFOVChangeSpeed() * Now::frameTime);
}
