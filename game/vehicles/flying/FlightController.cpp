#include "game/vehicles/flying/FlightController.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/physics/Contact.h"
#include "engine/sound/AudioSource.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/base/CloneStates.h"
#include "game/vehicles/shells/ShellPoolManager.h"
#include "game/vehicles/sound/VehicleSounds.h"
#include "game/vehicles/weapons/ConeAimingController.h"
#include "game/world/map/Map.h"

SCENE_CLASS(FlightController, HeatingGunController, shipTransform, indicatorPoint, minSpeed, acceleration, checkOutOfMapDelay,
            stabilizationSpeed, accelerometerDeadZone, shotSounds, collisionSounds, minEnginePitch, minEngineVolume, maxEnginePitch,
            maxEngineVolume, cameraPosition)

namespace {
class FlightSounds : public VehicleSounds {
public:
    explicit FlightSounds(FlightController& flyer) : VehicleSounds(flyer), flyer(flyer) {}

    void SetEngineNoise(float load) override {
        PlayEngine(load, {flyer.minEnginePitch, flyer.minEngineVolume}, {flyer.maxEnginePitch, flyer.maxEngineVolume});
    }

private:
    FlightController& flyer;
};
}

// ---- Life cycle

FlightController::FlightController() {
    aimingController = std::make_unique<ConeAimingController>(this);
    sounds = std::make_unique<FlightSounds>(*this);
}

Task<> FlightController::OnNetInstantiate(Ref<NetworkView> view) {
    co_await VehicleController::OnNetInstantiate(view);
    if (!Alive()) co_return;
    Dispatcher::Subscribe(EventId::TankRespawned, this, &FlightController::OnTankRespawned);
    Dispatcher::Subscribe(EventId::StartBurstAimedFire, this, &FlightController::OnStartBurstFire);
    Dispatcher::Subscribe(EventId::StopBurstFire, this, &FlightController::OnStopBurstFire);
    if (!IsMine() || IsBot()) co_return;

    Dispatcher::Subscribe(EventId::QualityLevelChanged, this, &FlightController::OnQualityLevelChanged);
    CalcParameters();
    CalibrateIfNeverDone();
    rb->fastestSpin = FASTEST_TURN;
    Run(CheckOutOfMap());
}

// A pilot who is destroyed beyond the map's edge needs no more warnings.
void FlightController::Explode() {
    HeatingGunController::Explode();
    if (IsMain()) Dispatcher::Send(EventId::OutOfMapWarning, EventInfo_B(false));
}

void FlightController::CalcParameters() {
    acceleration = MaxSpeed() / ACCELERATION_RATIO;
}

void FlightController::OnTankRespawned(int playerId) {
    if (playerId != data->playerId) return;
    rb->Spin({});
    if (shipTransform) shipTransform->pose.rotation = {};
    currentSpeed = minSpeed;
    worldMapCenterDirection = object.Rotation().Forward();  // or a turn back into the map would go on in the next life
    GetWeapon(DefaultShellType()).InstantReload();
}

void FlightController::OnQualityLevelChanged() {
    ShellPoolManager::ReloadAllPools();  // the shells' looks depend on it
}

// ---- Model

static Ref<SceneObject> GunPart(Ref<SceneObject>& part, const SceneObject& vehicle, const std::string& name) {
    if (!part) part = vehicle.Child("Turret/" + name);
    if (!part) part = vehicle.Child(name);
    return part;
}
Ref<SceneObject> FlightController::ShotPoint() {
    return GunPart(shotPoint, object, "ShotPoint");
}
Ref<SceneObject> FlightController::CannonEnd() {
    return GunPart(cannonEnd, object, "CannonEnd");
}
Ref<SceneObject> FlightController::IndicatorPoint() {
    if (!indicatorPoint) indicatorPoint = object.Child("IndicatorPoint");
    return indicatorPoint;
}

// ---- Speed

float FlightController::AccelerationProgress() const {
    return MaxSpeed() > 0 ? currentSpeed / MaxSpeed() : 0;
}

float FlightController::PureAccelerationProgress() const {
    return MaxSpeed() > minSpeed ? (currentSpeed - minSpeed) / (MaxSpeed() - minSpeed) : 0;
}

void FlightController::FollowThrottle(float throttle) {
    const float wanted = Lerp(minSpeed, MaxSpeed(), throttle);
    if (std::exchange(requiredSpeed, wanted) != wanted) MarkActivity();  // gathering speed after a respawn isn't activity
    accelerationDirection = HelpTools::Approximately(currentSpeed, requiredSpeed) ? 0 : Sign(requiredSpeed - currentSpeed);
    currentSpeed = MoveTowards(currentSpeed, requiredSpeed, acceleration * Now::frameTime);
}

// For other players' vehicles `accelerationDirection` only tells whether the speed changes: it is 1 for slowing down, too.
void FlightController::FollowOwnersSpeed() {
    const float ownersSpeed = cloneStates->correctVelocity.Length();
    accelerationDirection = SameButForRounding(currentSpeed, ownersSpeed) ? 0 : 1;
    currentSpeed = MoveTowards(currentSpeed, ownersSpeed, acceleration * Now::frameTime);
}

// ---- The physics step

void FlightController::FlyAhead(Vec3 drift) {
    rb->frozenRotation = Now::time < passesUntil;  // or the vehicle that it passes would spin it round
    if (rb->frozenRotation) drift += rb->Rotation().Up() * passing;
    const Vec3 nose = shipTransform->Rotation().Forward(), velocity = nose * currentSpeed + drift;
    rb->Velocity(Dot(velocity, nose) < 0 ? Vec3{} : velocity);
    rb->Accelerate(object.Rotation().Forward() * acceleration);  // for this step only, so it flies a little faster than `currentSpeed`
}

void FlightController::Steer(float yaw, float pitch, float torqueBrake) {
    const Vec3 spin = LocalAngularVelocity();
    const auto torque = [&](float wanted, float rate) { return HelpTools::Approximately(wanted, 0.f) ? -rate / torqueBrake : wanted; };
    // Nobody steers the roll, so it always has to die down. Otherwise a touch with a wing would leave the vehicle rolling for ever.
    rb->AccelerateSpin(object.World().Direction({torque(pitch, spin.x), torque(yaw, spin.y), torque(0, spin.z)}));
}

void FlightController::Bank(float degrees, float share) {
    Vec3 angles = shipTransform->pose.rotation.EulerAngles();
    angles.z = LerpAngle(angles.z, degrees, share);
    shipTransform->pose.rotation = Quat::Euler(angles);
}

float FlightController::SteeringOfClone() const {
    return std::clamp(LocalAngularVelocity().y / FASTEST_TURN, -1.f, 1.f);
}

Quat FlightController::TurnNoseToward(Vec3 direction) {
    const Quat wanted = Quat::Look(direction);
    rb->Rotation(RotateTowards(rb->Rotation(), wanted, stabilizationSpeed * Now::frameTime));
    return wanted;
}

// The direction along a surface for a vehicle that flies into it: up over a hill, but sideways past a steep wall. At a wall, a dive also
// ends. Otherwise the vehicle would get stuck at the wall's foot.
static Vec3 AlongSurface(const Quat& rotation, Vec3 normal) {
    constexpr float steep = 0.6f;  // height of a surface's normal: 1 for level ground, less than this for a steep wall
    const Vec3 nose = rotation.Forward();
    if (std::abs(normal.y) < steep) {
        const float climb = Clamp01(nose.y);  // rounding can make it larger than 1, and then there is no root
        const Vec3 past = Cross(normal, Vec3::Up).Normalised() * std::sqrt(1 - climb * climb);
        return (Dot(past, nose) < 0 ? -past : past) + Vec3::Up * climb;
    }
    const Vec3 along = ProjectOnPlane(nose, normal).Normalised();
    return along == Vec3{} ? rotation.Up() : along;  // it flies straight at the surface
}

// At the foot of a rock, rock and sea would send it back and forth. So the way out leads away from everything that it touched lately.
Vec3 FlightController::TakeWayOff(Vec3 normal, float steepness) {
    constexpr float memory = 1;  // seconds
    touched = touched * Clamp01(1 - float(Now::time - touchedAt) / memory) + normal;
    touchedAt = Now::time;

    const Quat rotation = rb->Rotation();
    const Vec3 nose = rotation.Forward();
    if (Dot(nose, normal) >= 0) return (nose + normal * steepness).Normalised();
    const Vec3 sum = touched.Normalised(), out = sum == Vec3{} ? normal : sum;  // two walls that face each other cancel out
    // The longer it touches, the more steeply it leaves. Otherwise it would stay in a gorge and touch one side after the other.
    return (AlongSurface(rotation, Dot(nose, out) < 0 ? out : normal) + out * (steepness * std::max(touched.Length(), 1.f))).Normalised();
}

bool FlightController::PassBy(const Contact& contact) {
    constexpr float speed = 30;     // metres a second
    constexpr double moment = 0.1;  // seconds
    if (!(OthersLayerMask() & Layers::Bit(contact.layer)) || !contact.object) return false;
    // The higher vehicle passes above. At the same height the slant added here decides, and the other vehicle gets the opposite answer.
    const Vec3 away = object.Position() - contact.object->Position();
    passing = Dot(away, rb->Rotation().Up() + Vec3::One * 0.01f) < 0 ? -speed : speed;
    passesUntil = Now::time + moment;
    return true;
}

// Scraping along a rock causes many contacts, but only the first one is heard.
void FlightController::WhenContactBegins(const Contact& contact) {
    constexpr double pause = 1;  // seconds
    const bool isFirst = Now::time - std::exchange(soundedAt, Now::time) > pause;
    if (isFirst) Collide(contact.point);
}

Shared<AudioClip> FlightController::CollisionSound() const {
    return CollectionExtensions::GetRandomItemOrDefault(collisionSounds);
}

// ---- The map's edge

// In the tutorial's lesson on firing, the map's edge turns nobody back, except spaceships. These have no target there, so a pilot who only
// reads the tutor's advice would fly away for ever.
bool FlightController::IsFireLesson() {
    return !GameData::IsGame(spaceships) && ProfileInfo::IsBattleTutorial() && lastLessonWasFire;
}

// On a map without these bounds, nothing is outside.
static bool IsOutside(const Ref<Collider>& bounds, Vec3 position) {
    return bounds && !bounds->Bounds().Contains(position);
}

bool FlightController::IsHeadingAway() {
    worldMapCenterDirection = Map::MapCenterPos() - object.Position();
    return Dot(object.Rotation().Forward(), worldMapCenterDirection) < 0;
}

bool FlightController::IsLeavingMap() {
    return IsHeadingAway() && IsOutside(Map::OutOfMapCol(), object.Position());
}

Routine FlightController::CheckOutOfMap() {
    while (true) {
        co_await Seconds(checkOutOfMapDelay);

        // 1. Beyond the outer bounds it is turned back. Each check starts another turn, and they add up until the pilot gives in.
        if (IsLeavingMap() && !IsFireLesson()) Run(RotateToMapCenter());

        // 2. Beyond the inner bounds the pilot is warned, except while waiting for a respawn and in the tutorial.
        if (!IsAvailable() || !IsHeadingAway() || !IsOutside(Map::OutOfMapWarningCol(), object.Position())) {
            Dispatcher::Send(EventId::OutOfMapWarning, EventInfo_B(false));
            outOfMapRotated = false;
        } else if (!outOfMapRotated && !ProfileInfo::IsBattleTutorial()) {
            Dispatcher::Send(EventId::OutOfMapWarning, EventInfo_B(true));
        }
    }
}

Routine FlightController::RotateToMapCenter() {
    constexpr float nearEnough = 25;  // degrees
    while (Angle(object.Rotation().Forward(), worldMapCenterDirection) > nearEnough) {
        worldMapCenterDirection = Map::MapCenterPos() - object.Position();
        TurnNoseToward(worldMapCenterDirection);
        co_await NextFrame;
    }
    outOfMapRotated = true;
}
