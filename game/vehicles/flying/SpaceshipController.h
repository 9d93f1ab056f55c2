#pragma once

#include "game/vehicles/flying/FlightController.h"

class LensFlare;
class ParticleSystem;

// A spaceship. It always flies where its nose points. No direction is "up" for it until the pilot asks to be levelled.
class SpaceshipController : public FlightController {
public:
    using Effects = std::vector<Ref<ParticleSystem>>;

    static constexpr float SPEED_RATIO = 2, ODOMETER_RATIO = 0.04f;         // defaults, for when the game server sets none
    static constexpr float MAX_SHOOT_ANGLE = 20;                            // degrees from its nose
    static constexpr float HOVERING_TURN = 0.15f, FULL_SPEED_TURN = 0.75f;  // shares of how fast it turns at half speed

    // ---- What its template sets
    float maxInclineAngle = 70;    // degrees by which the hull banks in a full turn
    float inclineSmooth = 0.03f;   // share of the remaining way, each physics step
    float torqueAcceleration = 2;  // rad/s², in a full turn
    float torqueBrake = 0.1f;      // seconds in which a turn dies down
    Effects primaryEffects;        // spare: nothing plays them
    Effects trailEffects;          // shown above a certain speed, at high quality
    Ref<SceneObject> speedEffect;  // streaks that only its own pilot sees
    Ref<LensFlare> spawnLens;
    Ref<SceneObject> spawnEffect;
    Ref<SceneObject> sparksEffectTemplate;
    std::vector<Shared<AudioClip>> defaultCollisionEnterSounds, defaultCollisionExitSounds, shipCollisionSounds, frictionSounds;

    // ---- Life cycle
    SpaceshipController();
    Task<> OnNetInstantiate(Ref<NetworkView> view) override;
    void EachFrame() override;

    // ---- Flight
    void SetMyShipSpeed(float throttle) { FollowThrottle(throttle); }
    void SetOthersShipsSpeed() { FollowOwnersSpeed(); }
    void EachPhysicsStep() override { MovePlayer(); }
    void MovePlayer() override;
    Routine Stabilization();  // rolls it level; the nose keeps its direction
    float SpeedRatioLegacy() const override { return SPEED_RATIO; }
    float OdometerRatioLegacy() const override { return ODOMETER_RATIO; }

    // ---- Obstacles
    void WhenContactBegins(const Contact& contact) override;
    void WhenContactStays(const Contact& contact) override;
    void GetAroundObstacle();

    // ---- Weapons
    float MaxShootAngle() const override { return MAX_SHOOT_ANGLE; }
    float MaxAimDistance() const override { return 1000; }
    Vec3 GetConsumableInstantiatePosition(const std::string& templateName) override;

    // ---- Jets and streaks
    void DrawEngineJets();
    void CheckSpeedEffect(float accelerationValue);  // the faster it is, the brighter the streaks; 0 leaves them as they are

    bool isStabilizing = false, isGettingAroundObstacle = false;

protected:
    void OnTankRespawned(int playerId) override;

private:
    Physics::Hit ObstacleAhead(float distance);  // from its nose
    Routine GettingAroundObstacle(Physics::Hit obstacle);

    void CollectEffects();
    Effects FindEffects(const Ref<SceneObject>& root, const std::string& childName);
    void DrawEngineJet(const Effects& systems, float fromSpeed, float toSpeed, float minAlpha, float maxAlpha);
    static void SetEffectsAlpha(const Effects& systems, float alpha);
    Routine SpawnEffect();

    int qualityLevel = 1;  // of its effects; 0 is the plainest, and other players' ships always have 1
    float length = 0;      // from its middle to its nose
    double lastObstacleStabilizationTime = 0, lastCollisionTime = 0;
    Effects speedEffects, spawnEffects;
    Effects engines, glows, trails;  // all that it has; `trailEffects` are the trails that need a certain speed
    Routine spawnEffectRoutine, gettingAroundObstacleRoutine;
    Ref<SceneObject> landminePoint;
};
