#include "game/vehicles/flying/SpaceshipController.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/LensFlare.h"
#include "engine/drawing/scene/ParticleSystem.h"
#include "engine/drawing/scene/QualityLevels.h"
#include "engine/math/Maths.h"
#include "engine/physics/Contact.h"
#include "engine/physics/RigidBody.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/vehicles/base/PlayerControls.h"
#include "game/vehicles/weapons/AimingController.h"
#include "game/world/effects/EffectPoolDispatcher.h"

SCENE_CLASS(SpaceshipController, FlightController, maxInclineAngle, inclineSmooth, torqueAcceleration, torqueBrake, primaryEffects,
            trailEffects, speedEffect, spawnLens, spawnEffect, sparksEffectTemplate, defaultCollisionEnterSounds,
            defaultCollisionExitSounds, shipCollisionSounds, frictionSounds)

// Metres. A ship turns away from what is nearer than the first, until nothing ahead is nearer than the second.
static constexpr float MIN_OBSTACLE_DISTANCE = 60, MAX_OBSTACLE_DISTANCE = 185;
static constexpr float OBSTACLE_STABILIZATION_QUALIFIER = 1.55f;  // times its usual turning speed
// Seconds that such a turn lasts, and seconds until the next one.
static constexpr float MAX_OBSTACLE_STABILIZATION_DURATION = 1, MAX_OBSTACLE_STABILIZATION_DELAY = 2;
static constexpr float COLLISION_RESOLVE_TIME = 0.33f;         // seconds after a touch in which pitching also pushes it up or down,
static constexpr float COLLISION_RESOLVE_ACCELERATION = 0.2f;  // by this share of its speed

// ---- Life cycle

SpaceshipController::SpaceshipController() {
    aimingController = std::make_unique<AimingController>(this, HorizAimCapture());
}

Task<> SpaceshipController::OnNetInstantiate(Ref<NetworkView> view) {
    co_await FlightController::OnNetInstantiate(view);
    if (!Alive()) co_return;
    if (const auto hull = BodyMeshTransform()->GetFirstBelow<ObjectRenderer>(HiddenToo)) length = hull->Bounds().Size().z / 2;
    qualityLevel = IsMine() ? QualityLevels::Current() : 1;
    CollectEffects();
    DrawEngineJets();
    CheckSpeedEffect(1);
    for (const auto& part : object.Below(HiddenToo))
        if (part->name == "Mine_point") landminePoint = part;
}

void SpaceshipController::EachFrame() {
    if (!IsInitialized()) return;
    FlightController::EachFrame();
    if (!IsAvailable()) return;

    // 1. Speed, and the shots of other players' ships.
    if (IsMine()) {
        SetMyShipSpeed(PlayerControls::throttle);
        const float fromHalf = 2 * PureAccelerationProgress() - 1;  // it turns best at half speed
        rb->fastestSpin = FASTEST_TURN * Lerp(1.f, fromHalf < 0 ? HOVERING_TURN : FULL_SPEED_TURN, std::abs(fromHalf));
    } else {
        SetOthersShipsSpeed();
        if (burst) PrimaryFire();
    }

    // 2. Jets and streaks change only with the speed.
    if (accelerationDirection == 0) return;
    if (IsMine()) CheckSpeedEffect(accelerationDirection);
    DrawEngineJets();
}

void SpaceshipController::OnTankRespawned(int playerId) {
    FlightController::OnTankRespawned(playerId);
    if (playerId != data->playerId) return;
    CheckSpeedEffect(1);
    DrawEngineJets();
    spawnEffectRoutine.Stop();
    spawnEffectRoutine = Run(SpawnEffect());
}

Vec3 SpaceshipController::GetConsumableInstantiatePosition(const std::string& templateName) {
    if (templateName == "Landmine" && landminePoint) return landminePoint->Position();
    return FlightController::GetConsumableInstantiatePosition(templateName);
}

// ---- Flight

void SpaceshipController::MovePlayer() {
    if (!IsInitialized() || !IsAvailable()) return;
    if (!IsMine()) return Bank(-SteeringOfClone() * maxInclineAngle, inclineSmooth);
    const float x = XAxisControl(), y = YAxisControl();
    if (x != 0 || y != 0) MarkActivity();

    // 1. Forward. While it scrapes along something, pitching also takes it off the surface.
    const bool scraping = Now::time - lastCollisionTime < COLLISION_RESOLVE_TIME && !HelpTools::Approximately(y, 0.f);
    FlyAhead(scraping ? shipTransform->Rotation().Up() * (-Sign(y) * currentSpeed * COLLISION_RESOLVE_ACCELERATION) : Vec3{});

    // 2. The body turns; the hull leans into the turn.
    Steer(x * torqueAcceleration, y * torqueAcceleration, torqueBrake);
    Bank(-x * maxInclineAngle, inclineSmooth);
    StoreVehiclePosition();
}

Routine SpaceshipController::Stabilization() {
    constexpr float level = 0.2f;  // degrees
    if (std::exchange(isStabilizing, true)) co_return;
    Quat wanted;
    do {
        wanted = TurnNoseToward(rb->Rotation().Forward());
        co_await NextFrame;
    } while (Angle(rb->Rotation(), wanted) > level);
    isStabilizing = false;
}

// ---- Obstacles

// Doesn't call the base class, which would play a sound: SoundControllerSpaceship plays those of ships.
void SpaceshipController::WhenContactBegins(const Contact& contact) {
    EffectPoolDispatcher::GetFromPool(sparksEffectTemplate, contact.point, {});
}

// Ships can't fly backwards, so one that has flown into a rock would stay there.
void SpaceshipController::WhenContactStays(const Contact& contact) {
    lastCollisionTime = Now::time;
    if (!IsMine() || !IsAvailable() || PassBy(contact)) return;
    GetAroundObstacle();
    // GetAroundObstacle only turns away from what lies ahead. A ship that is only caught by a wing turns here.
    const Vec3 way = TakeWayOff(contact.normal, /*steepness=*/1);  // as much away from the surface as along it
    if (!isGettingAroundObstacle && Dot(rb->Rotation().Forward(), contact.normal) < 0)
        rb->Rotation(RotateTowards(rb->Rotation(), Quat::Look(way), stabilizationSpeed * Now::physicsStep));
}

Physics::Hit SpaceshipController::ObstacleAhead(float distance) {
    const Pose hull = shipTransform->World();
    return Physics::Ray(hull.position, hull.rotation.Forward(), length + distance, HitMask(), Physics::Triggers::Ignored);
}

void SpaceshipController::GetAroundObstacle() {
    if (isGettingAroundObstacle || Now::time - lastObstacleStabilizationTime < MAX_OBSTACLE_STABILIZATION_DELAY) return;
    const auto obstacle = ObstacleAhead(MIN_OBSTACLE_DISTANCE);
    if (!obstacle) return;
    gettingAroundObstacleRoutine.Stop();
    gettingAroundObstacleRoutine = Run(GettingAroundObstacle(obstacle));
}

Routine SpaceshipController::GettingAroundObstacle(Physics::Hit obstacle) {
    isGettingAroundObstacle = true;
    const Quat away = Quat::Look(obstacle.normal);
    for (float elapsed = 0; ObstacleAhead(MAX_OBSTACLE_DISTANCE);) {
        rb->Rotation(RotateTowards(rb->Rotation(), away, stabilizationSpeed * OBSTACLE_STABILIZATION_QUALIFIER * Now::frameTime));
        elapsed += Now::frameTime;
        if (elapsed > MAX_OBSTACLE_STABILIZATION_DURATION) break;
        co_await NextFrame;
    }
    isGettingAroundObstacle = false;
    lastObstacleStabilizationTime = Now::time;
}
