#include "game/hud/cameras/BattleCamera.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/models/Mesh.h"
#include "engine/objects/Layers.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/controls/Input.h"
#include "game/hud/panels/StatTable.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/world/map/Map.h"
#include "game/world/map/MapParticles.h"

SCENE_CLASS(BattleCamera, Component, cameraZoomMoveSpeed, cameraZoomFOVChangeSpeed, defaultCamFOV, zoomedCamFOV)

void RegularState::CamMotion() {
    camera.CamRegularMotion();
}
void ShowKillerState::CamMotion() {
    camera.ShowKillerMotion();
}
void ZoomedState::CamMotion() {
    camera.ZoomMotion();
}

void BattleCamera::WhenWoken() {
    Instance = this;
    cam = object.GetFirstBelow<Camera>(HiddenToo);  // on this object itself, or on a rig's child
    camTransform = &cam->object;
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &BattleCamera::Init, Dispatcher::EARLY_PRIORITY);
}

void BattleCamera::Init() {
    myVehicle = BattleController::MyVehicle();
    ResetCameraParams();

    // After a reconnection only the vehicle is new.
    if (initialized) return;
    initialized = true;
    camStartPos = object.Position();
    camStartRotation = object.Rotation();
    Subscribes();
    AddMapParticles();
}

void BattleCamera::Subscribes() {
    using enum EventId;
    Dispatcher::Subscribe(ChangeZoomState, this, &BattleCamera::ChangeZoomState);
    // Late, because Init runs early during MainTankAppeared itself, and only a later handler still receives that event.
    Dispatcher::Subscribe({MyTankRespawned, MainTankAppeared}, this, &BattleCamera::SwitchToMyVehicle, Dispatcher::LATE_PRIORITY);
    Dispatcher::Subscribe(TankLeftTheGame, this, &BattleCamera::OnVehicleLeft);
    // Early, because the killer must be known before the wreck sends DeathAnimationDone. A helicopter's death sends it still earlier, and
    // the camera stays where the helicopter fell.
    Dispatcher::Subscribe(TankKilled, this, &BattleCamera::OnVehicleKilled, Dispatcher::EARLY_PRIORITY);
    Dispatcher::Subscribe(DeathAnimationDone, this, &BattleCamera::OnDeathAnimationDone);
    Dispatcher::Subscribe(TargetAimed, this, &BattleCamera::OnTargetAimed);
    Dispatcher::Subscribe(BattleEnd, this, &BattleCamera::OnBattleEnd);
    Dispatcher::Subscribe(BattleLeft, this, &BattleCamera::ReturnToStart);
}

void BattleCamera::AddMapParticles() {
    if (!MapParticles::Instance || MapParticles::Instance->cameraParticles.empty()) return;
    for (const auto& particles : MapParticles::Instance->cameraParticles)
        if (particles) particles->Copy(&object);
    // The map's view distance applies only together with such particles.
    if (Map::Instance) cam->farthest = Map::Instance->CameraClippingDistance();
}

// Whatever hides the followed vehicle or its target is drawn as glass, and ground that hides the vehicle sinks. `lens` and `things` each
// hold a distance from the camera, the layers that turn to glass within it, and the width above which objects stay as they are.
void BattleCamera::KeepViewClear() {
    static const uint32_t things = Layers::Mask({"Default", "Debris", "Bonus"}), water = Layers::Mask({"Water"}),
                          ground = water | Layers::Mask({"Terrain"});
    // 1. Whatever is right at the lens, like the edge of a roof. In zoom, also everything in front of the gun except houses.
    constexpr float atLens = 1.8f, beforeGun = 15, widest = 7;  // metres
    cam->lens = {cam->nearest + atLens, ~ground};
    cam->things = {};
    cam->subject = {};
    if (IsZoomed()) cam->things = {beforeGun, things, widest};
    if (!vehicleInView || IsZoomed() || currentState == &idleState) return;

    // 2. Whatever is between the camera and the vehicle, or between the vehicle and the point it aims at.
    constexpr float beforeVehicle = 1.5f, farAhead = 100;  // metres
    const Pose gun = vehicleInView->ShotPoint() ? vehicleInView->ShotPoint()->World() : vehicleInView->object.World();
    // A distance without layers affects only smoke, which is drawn thinner.
    cam->things.reach = std::max(camTransform->World().PointInside(vehicleInView->object.Position()).z - beforeVehicle, 0.f);
    const Box& hull = vehicleInView->BodyMeshBounds;
    if (hull.Empty()) return;
    cam->subject = {.middle = vehicleInView->Body()->World().Point(hull.Centre()),
                    .radius = hull.Size().Length() / 2,
                    .own = Layers::Bit(vehicleInView->object.layer),
                    .layers = things | Layers::Mask({"Terrain"}),  // the layer Terrain also has bridges, cliffs and ships
                    .waters = water,
                    .aim = gun.position + gun.rotation.Forward() * farAhead};

    // 3. The ground. One or two blocked rays change nothing. Otherwise the ground would rise and sink all the time at the edge of a hill.
    constexpr float sinkTime = 0.12f;  // seconds
    if (const int blocked = BlockedRays(); blocked > 2 || blocked == 0) groundSinks = blocked > 0;
    sunk = SmoothDamp(sunk, groundSinks, sunkSpeed, sinkTime, Now::frameTime);
    cam->subject.feet = vehicleInView->Body()->World().Point({hull.Centre().x, hull.min.y, hull.Centre().z});
    cam->subject.sunk = sunk > 0.01f ? sunk : 0;
}

// How many of eight rays hit ground. They fan out across the picture, nearly reach the vehicle's distance, and end half as high above it as
// the camera is. If ground hides the vehicle or surrounds the camera, all eight count as blocked.
int BattleCamera::BlockedRays() const {
    constexpr int rays = 8;
    constexpr float behind = 2, depth = 0.9f, width = 1.2f;  // metres; fractions of the way to the vehicle, and of the picture
    const auto isGround = [](Vec3 from, Vec3 to) {
        const auto hit = Physics::Line(from, to, Layers::Mask({"Terrain"}), Physics::Triggers::Ignored);
        const auto surface = hit ? hit.collider->object.Get<MeshCollider>() : Ref<MeshCollider>();
        return surface && surface->mesh && surface->mesh->ground;
    };
    const Vec3 eye = camTransform->Position(), way = cam->subject.middle - eye;
    if (isGround(cam->subject.middle, eye - way.Normalised() * behind)) return rays;

    const Vec3 ahead = Vec3{way.x, way.y / 2, way.z} * depth;
    const Vec3 aside = camTransform->Rotation().Right() * (cam->View().HalfHeightAt(ahead.Length()) * cam->Aspect() * width);
    int blocked = 0;
    for (float i = 0.5f; i < rays; i++) blocked += isGround(eye, eye + ahead + aside * (2 * i / rays - 1));
    return blocked;
}

void BattleCamera::ResetCameraParams() {
    cam->fieldOfView = camFOV = defaultCamFOV;
}

void BattleCamera::Follow(const Ref<VehicleController>& vehicle, CamState& state) {
    if (vehicleInView) vehicleInView->IsVisible(vehicleInView->IsAvailable());  // the zoom or a very near camera may have hidden it
    vehicleInView = vehicle;
    currentState = &state;
    SetLookPoint(vehicle->lookPoint);
}

void BattleCamera::SwitchToMyVehicle() {
    if (IsZoomed()) Dispatcher::Send(EventId::ChangeZoomState);
    killer = {};
    if (myVehicle)
        Follow(myVehicle, regularState);
    else
        currentState = &regularState;  // SwitchToMyVehicle is called again when the next vehicle appears
}

void BattleCamera::SwitchToKiller() {
    killer->IsMarked(false);  // removes the outline that it has if the player was aiming at it
    Follow(killer, showKillerState);
    Dispatcher::Send(EventId::ZoomStateChanged, EventInfo_B(false));  // the player may have died in zoom
}

void BattleCamera::OnVehicleKilled(const Kill& kill) {
    if (kill.victimId == BattleController::MyPlayerId()) killer = BattleController::Vehicle(kill.attackerId);
}

void BattleCamera::OnDeathAnimationDone() {
    if (!killer) return;
    if (killer == myVehicle) return ReturnToStart();  // the player destroyed their own vehicle
    ResetCameraParams();
    SwitchToKiller();
}

void BattleCamera::OnVehicleLeft(int playerId) {
    if (killer && killer->data->playerId == playerId) ReturnToStart();
}

void BattleCamera::OnTargetAimed(const AimedTarget& aim) {
    if (aim.playerId == BattleController::MyPlayerId()) targetAimed = aim.isAimed;
}

void BattleCamera::ChangeZoomState() {
    if (BattleController::MyVehicle()) OnZoomBtn();
}

void BattleCamera::CheckJoystickZoomBtn() {
    if (Bravik::Input::GetButtonDown("Zoom") && BattleController::MyVehicle() && !StatTable::OnScreen())
        Dispatcher::Send(EventId::ChangeZoomState);
}

Routine BattleCamera::CameraToShotPoint() {
    const Ref<VehicleController> vehicle = BattleController::MyVehicle();
    while (vehicle && (vehicle->ShotPoint()->Position() - camTransform->Position()).LengthSquared() > 1) {
        camTransform->Position(
            MoveTowards(camTransform->Position(), vehicle->ShotPoint()->Position(), cameraZoomMoveSpeed * Now::frameTime));
        co_await NextFrame;
    }
}

void BattleCamera::OnBattleEnd() {
    StopRoutines();
    ReturnToStart();
}

void BattleCamera::ReturnToStart() {
    if (!initialized) return;  // the battle ended before the player's vehicle appeared, so the camera has never moved
    const bool wasZoomed = IsZoomed();
    currentState = &idleState;
    object.World({camStartPos, camStartRotation, object.World().scale});
    ResetCameraParams();
    if (wasZoomed) Dispatcher::Send(EventId::ZoomStateChanged, EventInfo_B(false));  // otherwise the zoom button would stay lit
}
