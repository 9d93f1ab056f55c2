#include "game/vehicles/gear/Wheel.h"

#include <cctype>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/VehicleLayers.h"

SCENE_CLASS(Wheel, Component, mode, raycastEnabled, raycastLength, suspensionLength, trackThickness, dampSmoothing, useMyTransform)

namespace {
constexpr float STEERING_RATIO = 35.f / 90;  // full lock is 35 degrees
constexpr float SMOOTHING = 0.05f;           // another player's wheel turns by no more than this in a step
constexpr float DEFAULT_RADIUS = 0.33f;
constexpr const char *JOINT_WRAPPER_PREFIX = "JointWrapper_", *STEERING_WRAPPER_PREFIX = "SteeringWrapper_";
constexpr const char* SUSPENSION_JOINTS_PATH = "Suspension/Joints";
}

// ---- Set-up

void Wheel::WhenWoken() {
    vehicle = object.GetAbove<VehicleController>();
    if (!vehicle) return Enabled(false);  // in the hangar, which uses the same model

    radius = CalcRadius();
    CreateJointWrapper(FindClosestJoint());
    CreateSteeringWrapper();

    rootTransform = useMyTransform ? &object : &vehicle->object;
    targetPosition = object.Position();
    initialCenterLocalToParent = rootTransform->World().PointInside(targetPosition);
}

float Wheel::CalcRadius() {
    const auto mesh = object.GetFirstBelow<MeshRenderer>();
    return mesh ? mesh->Bounds().Size().y / 2 : DEFAULT_RADIUS;
}

void Wheel::CreateJointWrapper(const Ref<SceneObject>& joint) {
    if (joint) caterpillarJointWrapper = Wrap(*joint, JOINT_WRAPPER_PREFIX);
}

void Wheel::CreateSteeringWrapper() {
    if (CheckMode(Mode::Turning)) steeringWrapper = Wrap(object, STEERING_WRAPPER_PREFIX);
}

// The track's joints have numbers at the end of their names. Wrapped ones belong to other wheels.
bool Wheel::CheckJoint(const SceneObject& part) {
    return !part.name.empty() && std::isdigit(static_cast<unsigned char>(part.name.back())) && !part.name.starts_with(JOINT_WRAPPER_PREFIX);
}

Ref<SceneObject> Wheel::FindClosestJoint() {
    const auto joints = vehicle->object.Child(SUSPENSION_JOINTS_PATH);
    if (!joints) return {};
    const auto distance = [&](const Ref<SceneObject>& joint) { return Distance(joint->Position(), object.Position()); };
    Ref<SceneObject> closest;
    for (auto& joint : joints->Children())
        if (CheckJoint(*joint) && (!closest || distance(joint) < distance(closest))) closest = joint;
    return closest;
}

// Puts a new object between the part and its parent, where the wheel is.
Ref<SceneObject> Wheel::Wrap(SceneObject& part, const char* prefix) {
    const auto wrapper = SceneObject::Create(prefix + part.name, part.Parent());
    wrapper->Position(object.Position());
    wrapper->Rotation(object.Rotation());
    part.Parent(wrapper, /*keepWorldPose=*/true);
    return wrapper;
}

// ---- The ground

void Wheel::EachFrame() {
    const auto work = SuspensionPerfomance();
    if (work != SuspensionPerfomanceType::None) UpdateHit();
    if (work == SuspensionPerfomanceType::RaycastAndAnimation) UpdateDamping();
}

// Only the owner's device needs to know the ground. Only the player's own wheels move up and down, because others are too far away for
// anybody to notice.
Wheel::SuspensionPerfomanceType Wheel::SuspensionPerfomance() const {
    if (!vehicle->IsMine()) return SuspensionPerfomanceType::None;
    const auto animatedFrom = GameData::IsGame(Game::Quillon) ? GraphicsLevel::highQuality : GraphicsLevel::ultraQuality;
    if (vehicle->IsMain() && DeviceSettings::GraphicsLevel() >= animatedFrom) return SuspensionPerfomanceType::RaycastAndAnimation;
    return raycastEnabled ? SuspensionPerfomanceType::RaycastOnly : SuspensionPerfomanceType::None;
}

Vec3 Wheel::InitialCenter() const {
    return rootTransform->World().Point(initialCenterLocalToParent);
}

Vec3 Wheel::WheelEndPoint() const {
    return InitialCenter() - object.Rotation().Up() * radius;
}

float Wheel::CalulateRayCastLenght() {
    return radius + raycastLength + trackThickness;
}

void Wheel::UpdateHit() {
    const Vec3 origin = InitialCenter(), up = rootTransform->Rotation().Up();
    hit = Physics::Ray(origin, -up, CalulateRayCastLenght(), vehicle->layers->HitExceptSelfLayer(), Physics::Triggers::Ignored);
    isHitGround = hit && (BattleController::TerrainLayerMask() & Layers::Bit(hit.collider->object.layer));
    isTouchedSomething = hit && hit.distance <= suspensionLength + radius + trackThickness;
    targetPosition = isTouchedSomething ? hit.point + up * (radius + trackThickness) : origin - up * suspensionLength;
}

void Wheel::UpdateDamping() {
    if (useMyTransform) return;
    object.Position(Lerp(object.Position(), targetPosition, dampSmoothing * Now::frameTime));
    if (caterpillarJointWrapper) caterpillarJointWrapper->Position(object.Position());
}

bool Wheel::CheckHitBetweenOtherWheel(Wheel& other) {
    return raycastEnabled && other.raycastEnabled &&
           Physics::Line(WheelEndPoint(), other.WheelEndPoint(), BattleController::TerrainLayerMask());
}

bool Wheel::TryGetGroundTouchHit(Vec3& point, Vec3& normal) {
    point = hit.point;
    normal = hit.normal;
    return isHitGround && isTouchedSomething;
}

// A tank with all its wheels in the air may still lie on a ridge between them.
bool WheelExtensions::CheckHits(const std::vector<Ref<Wheel>>& wheels, bool needCheckBetweenWheels) {
    if (std::ranges::any_of(wheels, [](auto& wheel) { return wheel->IsHitGround(); })) return true;
    if (!needCheckBetweenWheels) return false;
    for (auto& wheel : wheels)
        for (auto& other : wheels)
            if (wheel != other && wheel->CheckHitBetweenOtherWheel(*other)) return true;
    return false;
}

// ---- Steering

void Wheel::Turn(float value) {
    if (HelpTools::Approximately(value, currentTurnValue, 0.01f)) return;
    currentTurnValue = vehicle->IsMain() ? value : MoveTowards(currentTurnValue, value, SMOOTHING);
    if (!steeringWrapper) return;
    // A stick at its edge gives the sine of its angle, and the wheel turns in proportion to that angle.
    const float degrees = std::asin(Clamp(currentTurnValue, -1, 1)) * Degrees * STEERING_RATIO;
    steeringWrapper->pose.rotation = Quat::Euler(0, degrees, 0);
}
