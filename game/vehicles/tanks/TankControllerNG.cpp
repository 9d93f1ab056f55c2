#include "game/vehicles/tanks/TankControllerNG.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/math/Maths.h"
#include "engine/physics/Collider.h"
#include "engine/rooms/NetworkPose.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/CloneStates.h"
#include "game/vehicles/consumables/ATGWMissile.h"
#include "game/vehicles/consumables/GrenadeLauncher.h"
#include "game/vehicles/consumables/MachineGun.h"
#include "game/vehicles/gear/WheelNG.h"
#include "game/vehicles/weapons/AimingControllerNG.h"

SCENE_RECORD(AxleInfo, leftWheel, rightWheel, motor, steering, steerQualifier, limitVisualAngle, maxVisualAngle, suspensionHeight,
             forwardGrip, sideGrip)
SCENE_CLASS(TankControllerNG, ProjectileTankController, shellTemplateName, machinegunReloadingSound, agsReloadingSound, atgwReloadingSound,
            axleInfos, engineTorque, brakingPower, steeringSensitivity, steeringBacklash, suspSpring, suspDamping, suspTarget, downForce,
            maxDrag, stopSpeed, stability, stabilitySpeed, returnToUpTorque)

// ---- Life cycle

TankControllerNG::TankControllerNG() {
    aimingController = std::make_unique<AimingControllerNG>(this);
}

Task<> TankControllerNG::OnNetInstantiate(Ref<NetworkView> view) {
    m_netTransformView = object.Get<NetworkPose>();
    SetUpWheels();  // they carry it from the moment it comes into play
    co_await ProjectileTankController::OnNetInstantiate(view);
    if (Alive()) CalcCachedSpeedLimitValues();
}

// On each side of the car, a long box next to the wheels, a "track", collides with walls. If both stick out beyond the nose or the tail, a
// post can get caught between them, and the car swings around it.
static void CheckEnds(SceneObject& car) {
    constexpr float play = 0.05f;
    const Box body = car.Child("Body")->Get<Collider>()->Bounds();
    for (const auto& track : car.Child("Suspension")->GetBelow<Collider>())
        if (track->Bounds().max.z > body.max.z + play || track->Bounds().min.z < body.min.z - play)
            DT::LogError(&car, "'{0}' stands out of the Body", track->object.name);
}

void TankControllerNG::CheckContent() {
    ProjectileTankController::CheckContent();
    if (!object.Child("Body")) return;  // a base template, which others complete
    CheckEnds(object);
    DropBrokenAxles();
    if (std::ranges::none_of(axleInfos, &AxleInfo::motor)) DT::LogError(&object, "The car has no driven axle");
    if (!shotSound) DT::LogError(&object, "The car has no shotSound");
    if (!object.Get<NetworkPose>()) DT::LogError(&object, "The car has no NetworkPose, and others would never see it move");
}

void TankControllerNG::DropBrokenAxles() {
    const auto isBroken = [](const AxleInfo& axle) {
        return std::ranges::any_of(axle.Wheels(), [](auto& one) { return !one || !one->col || !one->wheel; });
    };
    if (std::erase_if(axleInfos, isBroken) > 0) DT::LogError(&object, "An axle of the car lacks a wheel");
}

void TankControllerNG::SetUpWheels() {
    DropBrokenAxles();
    for (const AxleInfo& axle : axleInfos)
        for (const auto& wheel : axle.Wheels()) {
            WheelCollider& col = *wheel->col;
            col.suspensionDistance = axle.suspensionHeight;
            col.suspensionSpring = {suspSpring, suspDamping, suspTarget};
            col.forwardFriction = {.extremumSlip = 0.4f, .asymptoteSlip = 0.8f, .asymptoteValue = 0.5f, .stiffness = axle.forwardGrip};
            col.sidewaysFriction = {.stiffness = axle.sideGrip};
            col.coastingDrag = maxDrag;
            if (!Device::Handheld()) col.subSteps = {.speedThreshold = 5, .below = 10, .above = 10};  // finer than on a phone

            wheel->isSteering = axle.steering;
            wheel->steerQualifier = axle.steerQualifier;
            wheel->limitVisualAngle = axle.limitVisualAngle;
            wheel->maxVisualAngle = axle.maxVisualAngle;
        }
}

void TankControllerNG::Respawn(Vec3 position, Quat rotation, bool restoreLife) {
    ProjectileTankController::Respawn(position, rotation, restoreLife);
    if (IsMain()) Stop();
}

void TankControllerNG::OnTankKilledForMain(const Kill& kill) {
    ProjectileTankController::OnTankKilledForMain(kill);
    if (kill.victimId == data->playerId && IsMine()) Stop();
}

void TankControllerNG::EachPhysicsStep() {
    if (IsInitialized() && IsAvailable() && IsMine()) MovePlayer();
}

void TankControllerNG::EachFrame() {
    if (!IsInitialized()) return;
    ProjectileTankController::EachFrame();
    if (!IsMine()) return MeasureSpeed();
    ReadControls();
    if (IsBot()) return;
    StoreVehiclePosition();
    DrawSkidmarks(std::abs(speed) >= SKIDMARK_SPEED_THRESHOLD);
}

// ---- Model

Ref<SceneObject> TankControllerNG::BodyMeshTransform() {
    if (!bodyMeshTransform && Body()) bodyMeshTransform = Body()->Child("Mesh_Body");
    if (!bodyMeshTransform) bodyMeshTransform = Body();
    return bodyMeshTransform;
}

Ref<SceneObject> TankControllerNG::GetShotPoint(const Ref<BattleItem>& weapon) {
    if (weapon.As<MachineGun>()) return ShotPointMachineGun();
    if (weapon.As<GrenadeLauncher>()) return ShotPointAGS();
    if (weapon.As<ATGWMissile>()) return ShotPointATGW();
    DT::LogError(&object, "Unknown BattleItem for shot points!");
    return ShotPoint();
}

Ref<SceneObject> TankControllerNG::KeptShotPoint(Ref<SceneObject>& point, const char* path) {
    if (!point) point = FindShotPoint(path);
    return point;
}
Ref<SceneObject> TankControllerNG::ShotPointMachineGun() {
    return KeptShotPoint(shotPointMachineGun, "Body/Turret/ShotPoint_GUN");
}
Ref<SceneObject> TankControllerNG::ShotPointAGS() {
    return KeptShotPoint(shotPointAGS, "Body/Turret/ShotPoint_AGS");
}
Ref<SceneObject> TankControllerNG::ShotPointATGW() {
    useLeftATGWShotPoint = !useLeftATGWShotPoint;
    return useLeftATGWShotPoint ? KeptShotPoint(shotPointATGWLeft, "Body/Turret/ShotPoint_ptur_L")
                                : KeptShotPoint(shotPointATGWRight, "Body/Turret/ShotPoint_ptur_R");
}

// ---- Driving

constexpr float kmHPerMetreASecond = 3.6f;

float TankControllerNG::MetresASecond(float catalogueSpeed) const {
    return ProjectileTankController::MetresASecond(catalogueSpeed) / kmHPerMetreASecond;
}

void TankControllerNG::IsRotateOnPlace(bool value) {
    if (std::exchange(isRotateOnPlace, value) != value) CalcCachedSpeedLimitValues();
}

void TankControllerNG::CalcCachedSpeedLimitValues() {
    const float maxVelocity = TopSpeed(), dragStartVelocity = maxVelocity * 0.8f;
    const float share = isRotateOnPlace ? 0.1f : 1;  // of the squares: on the spot a third of its top speed is enough
    sqrDragStartVelocity = dragStartVelocity * dragStartVelocity * share;
    sqrDragVelocityRange = maxVelocity * maxVelocity * share - sqrDragStartVelocity;
}

void TankControllerNG::MeasureSpeed() {
    speed = Dot(rb->Velocity(), object.Rotation().Forward());
    speedKmH = speed * kmHPerMetreASecond;
}

// There is no brake pedal. The car brakes while the throttle opposes its movement, and stays braked while it stands without throttle.
void TankControllerNG::ReadControls() {
    const float throttle = YAxisControl();
    const bool isYControl = !HelpTools::Approximately(throttle, 0.f), isXControl = !HelpTools::Approximately(XAxisControl(), 0.f);
    stateDispatcher.RegisterMovement(throttle);

    const bool isStopped = std::abs(speed) < stopSpeed;
    isBrake = isStopped ? !isYControl : speed * throttle < 0;
    IsRotateOnPlace(isXControl && !isYControl && (isStopped || isRotateOnPlace));
}

void TankControllerNG::MovePlayer() {
    constexpr float standstill = 0.01f;  // metres a second: on springs nothing is ever quite at rest
    MeasureSpeed();
    if (std::abs(speed) > standstill) MarkActivity();

    ChooseMotorAndSteering();
    DriveWheels();
    SlipOff();

    const float force = downForce * rb->Velocity().LengthSquared();
    rb->Push(-object.Rotation().Up() * force, object.Position());
    KeepUpright();
}

void TankControllerNG::ChooseMotorAndSteering() {
    // 1. What the driver asks for.
    const float throttle = YAxisControl(), turn = XAxisControl();
    if (isRotateOnPlace) {
        constexpr float fullestLock = 70;
        motor = engineTorque * rotationSpeedQualifier * std::abs(turn);  // instead of the factor 10 below
        steeringHandle = std::min(2 * steeringSensitivity, fullestLock) * turn;
        isBrake = false;
    } else {
        const bool isReversing = throttle < 0 || (throttle == 0 && speed < 0);
        const bool steersTheNose = IsBackwardInverted() || IsBot();  // a bot steers like a tank, whose nose turns the same way in reverse
        motor = engineTorque * throttle * 10;
        steeringHandle = steeringSensitivity * (isReversing && steersTheNose ? -turn : turn);
    }

    // 2. The wheels turn gradually, and the motor fades towards the top speed.
    steering = MoveTowards(steering, steeringHandle, steeringBacklash);
    const float vSqr = rb->Velocity().LengthSquared();
    if (vSqr > sqrDragStartVelocity) motor *= Clamp01(1 - (vSqr - sqrDragStartVelocity) / sqrDragVelocityRange);
}

// On the spot, only steered wheels are driven.
void TankControllerNG::DriveWheels() {
    for (const AxleInfo& axle : axleInfos)
        for (const auto& wheel : axle.Wheels()) {
            WheelCollider& col = *wheel->col;
            col.motorTorque = axle.motor && (axle.steering || !isRotateOnPlace) ? motor : 0;
            col.steerAngle = axle.steering ? steering * axle.steerQualifier : 0;
            col.brakeTorque = isBrake ? brakingPower : 0;
        }
}

// Steers it past obstacles, as Footing decides, and pulls it off whatever it sits on.
void TankControllerNG::SlipOff() {
    constexpr float turning = 0.008f;  // radians for each metre and each degree of its steering; about as sharp as without obstacles
    constexpr float crawl = 3;         // metres a second: it leaves a heap at least this fast, unless the driver wants less
    const float wanted = TopSpeed() * YAxisControl();
    Vec3 velocity = LocalVelocity(), spin = LocalAngularVelocity();
    spin.y = wanted * steering * turning;
    const bool isHeld = footing.SlipOff(velocity, spin.y, wanted);

    // On top of a heap, some wheels hang in the air, and the others can't pull it off.
    int wheels = 0, onGround = 0;
    for (const AxleInfo& axle : axleInfos)
        for (const auto& wheel : axle.Wheels()) {
            ++wheels;
            onGround += bool(wheel->col->GroundHit());
        }
    const bool isUpright = object.Rotation().Up().y > 0.7f;
    // FindHold must be called in each step, because it counts the time.
    const bool isOnHeap = footing.FindHold(*rb, /*isOnGround=*/onGround == wheels) && onGround < wheels && isUpright && wanted != 0;
    if (isOnHeap) velocity.z = wanted > 0 ? std::max(velocity.z, std::min(wanted, crawl)) : std::min(velocity.z, std::max(wanted, -crawl));

    if (!isOnHeap && (onGround == 0 || !isHeld)) return;  // then the wheels alone drive it
    rb->Velocity(object.World().Direction(velocity));
    rb->Spin(object.World().Direction(spin));
}

// Predicts how far its spin will tilt the car, and twists it back from there towards upright. On its back, that torque would be almost
// zero, so a fixed one rolls it over.
void TankControllerNG::KeepUpright() {
    constexpr float onItsBack = -0.85f;
    const Vec3 up = object.Rotation().Up(), spin = rb->Spin();
    const Vec3 predictedUp = Quat::AngleAxis(spin.Length() * Degrees * stability / stabilitySpeed, spin) * up;
    Vec3 torque = Cross(predictedUp, Vec3::Up);
    if (up.y < onItsBack) torque.x = returnToUpTorque * Sign(spin.x);
    rb->Twist(torque * (stabilitySpeed * stabilitySpeed));
}

void TankControllerNG::Stop() {
    rb->Velocity({});
    rb->Spin({});
    MeasureSpeed();
    for (const AxleInfo& axle : axleInfos)
        for (const auto& wheel : axle.Wheels()) wheel->col->motorTorque = wheel->col->brakeTorque = wheel->col->steerAngle = 0;
}

// ---- Weapons

// The turret follows a locked target until the player turns it.
float TankControllerNG::TurretAxisControl() {
    const float turn = ProjectileTankController::TurretAxisControl();
    if (HelpTools::Approximately(turn, 0.f) && !TurretCentering) return aimingController->turretRotationAutoaim;
    aimingController->ResetAutoaim();
    return turn;
}

// ---- How other devices show it

void TankControllerNG::WriteState(NetValue::Array& state) {
    state = {int16_t(steering), IsAvailable()};
    if (Turret()) state.push_back(Turret()->pose.rotation.EulerAngles().y);
}

void TankControllerNG::ReadState(const NetValue::Array& sent, double sendTime) {
    if (IsMine()) return;
    const auto& states = cloneStates->All();
    if (!states.empty() && sendTime < states.front().timestamp) DT::Log("State inconsistent");
    correctSteering = sent.at(0).As<int16_t>();
    // The NetworkPose shows the car. Of the pose that is stored here, only the place is used, by Peers::Place::Follow.
    cloneStates->StoreState({.timestamp = sendTime,
                             .pos = m_netTransformView->NewestPlace(),
                             .rot = cloneStates->correctRotation,
                             .vel = cloneStates->correctVelocity,
                             .tRot = Turret() ? sent.at(2).As<float>() : 0,
                             .steering = correctSteering,
                             .isAvailable = sent.at(1).As<bool>()});
    ShowAvailability();
}

// A car that respawns waits far outside the map for a moment, and then appears at its spawn point. Its older poses are forgotten.
void TankControllerNG::ShowAvailability() {
    constexpr float outside = 10000;  // metres
    const auto& states = cloneStates->All();
    if (states.empty() || !IsInitialized() || cloneStates->IsLockedAvailability()) return;
    const bool comesBack = cloneStates->IsRespawned();
    IsAvailable(Peers::Lives::Follow(*this, states.front().isAvailable));  // can only bring it back; events take it out of play
    if (!comesBack || !IsAvailable()) return;

    cloneStates->ForgetBufferedStates();
    m_netTransformView->ForgetBefore(states.front().timestamp);
    object.Position(Vec3::Right * outside);
    if (Turret()) Turret()->pose.rotation = Quat::Euler(0, cloneStates->correctTurretAngle, 0);
    m_netTransformView->Enabled(false);
    EnableTransformViewAsync();
}

Task<> TankControllerNG::EnableTransformViewAsync() {
    co_await RealSeconds(0.3);
    if (Alive()) m_netTransformView->Enabled(true);
}

// A bot drives on from where its last master had it, not from where it waits outside the map.
void TankControllerNG::OnIamMaster() {
    if (IsBot() && !m_netTransformView->Enabled()) m_netTransformView->ShowNewest();
    ProjectileTankController::OnIamMaster();
}

void TankControllerNG::MoveClone() {
    const auto& states = cloneStates->All();
    cloneStates->correctVelocity = m_netTransformView->Velocity();
    rb->Velocity(cloneStates->correctVelocity);
    if (states.empty() || !Turret()) return;
    Quat& turretRotation = Turret()->pose.rotation;
    if (IsExploded()) return void(turretRotation = {});

    // Wheels and turret turn towards the first state after the moment that is shown. If there is none yet, they take the latest as it is.
    constexpr float turnRate = 180;  // degrees a second
    const double moment = cloneStates->ShownMoment();
    size_t next = 0;  // 0 is the newest; the oldest is never used
    while (next + 2 < states.size() && states[next + 1].timestamp > moment) ++next;
    const float most = states.front().timestamp > moment ? turnRate * Now::frameTime : INFINITY;
    cloneSteer = MoveTowards(cloneSteer, states[next].steering, most);
    turretRotation = Quat::Euler(0, MoveTowardsAngle(turretRotation.EulerAngles().y, states[next].tRot, most), 0);
}
