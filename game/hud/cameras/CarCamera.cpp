#include "game/hud/cameras/CarCamera.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/physics/Collider.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/vehicles/cars/CarController.h"

SCENE_CLASS(CarCamera, BattleCamera, hitMask, speed, moveTowardsSpeed, sphereCastRadius, correctCamDistance)

void CarCamera::WhenWoken() {
    BattleCamera::WhenWoken();
    Instance = this;
    startPosition = object.Position();
    startRotation = object.Rotation();
    for (const std::string& layer : hitMask) hitMaskInt |= Layers::Mask({layer});
    Dispatcher::Subscribe(EventId::MainTankAppeared, {this, &CarCamera::SetUp}, 3);
    Dispatcher::Subscribe(EventId::TargetAimed, {this, &CarCamera::OnTargetAimed}, 3);
    Enabled(false);
}

void CarCamera::SetUp() {
    myCar = BattleController::MyVehicle().As<CarController>();
    if (!myCar) {
        DT::LogWarning("CarController works only with CarController and will be disabled.");
        return Destroy();
    }
    mainCarTransform = &myCar->object;
    ReadAnchors();
}

void CarCamera::ReadAnchors() {
    const Pose car = mainCarTransform->World();
    camDeltaPos = car.PointInside(myCar->ForCam()->Position());
    lookDeltaPos = car.PointInside(myCar->lookPoint->Position());
}

void CarCamera::SwitchToMyVehicle() {
    BattleCamera::SwitchToMyVehicle();
    Enabled(bool(myCar));
    if (myCar) camPos = myCar->ForCam()->Position();
    boom.Begin();
}

void CarCamera::ReturnToStart() {
    object.World({startPosition, startRotation});
    Enabled(false);
    cam->fieldOfView = DefaultCamFOV();
}

void CarCamera::EachFrameLate() {
    if (myCar && currentState) currentState->CamMotion();
    KeepViewClear();
    cam->subject.layers |= Layers::Mask({"Terrain"});  // bridges and cliffs
}

void CarCamera::CamRegularMotion() {
    // Its place: behind the turret, without the slope that the car stands on. The settings may have moved the anchor.
    if (myCar->ForCam()->Parent() == mainCarTransform) ReadAnchors();
    const Vec3 car = mainCarTransform->Position(), ahead = ProjectOnPlane(myCar->Turret()->Rotation().Forward(), Vec3::Up).Normalised();
    const Vec3 place = car + ahead * camDeltaPos.z + Vec3::Up * camDeltaPos.y;
    if (IsZoomed()) return CamLookAtTarget();

    camPos = Lerp(camPos, place, Clamp01(speed * Now::frameTime));
    lookPos = car + Vec3::Up * lookDeltaPos.y;
    object.World(boom.Hold(*myCar, camPos, lookPos, {hitMaskInt, sphereCastRadius, correctCamDistance, moveTowardsSpeed}));
    SetFOV();
}

// From the gun: to the sides where it points, up and down slowly towards a far target.
void CarCamera::CamLookAtTarget() {
    constexpr float nearestFollowed = 15, aimingSpeed = 0.5f;
    const Pose gun = myCar->ShotPoint()->World();
    object.Position(gun.position);
    if (const Vec3 toTarget = myCar->TargetPosition() - gun.position; targetAimed && toTarget.Length() > nearestFollowed)
        object.Rotation(Quat::Look(MoveTowards(object.Rotation().Forward(), toTarget.Normalised(), aimingSpeed * Now::frameTime)));
    const Vec3 angles = object.Rotation().EulerAngles();
    object.Rotation(Quat::Euler(angles.x, gun.rotation.EulerAngles().y, angles.z));
}

// It never enters the zoomed state, so the cars' screen has no button for this and their keys have none.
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

// A destroyed car leaves the trigger, too, and must stay unseen.
void CarCamera::ShowCarIfItIs(const Ref<Collider>& part, bool shown) {
    if (myCar && part && (part == myCar->bodyCollider || part == myCar->turretCollider)) myCar->IsVisible(shown && myCar->IsAvailable());
}
