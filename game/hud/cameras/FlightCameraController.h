#pragma once

#include "engine/animation/Curve.h"
#include "game/hud/cameras/BattleCamera.h"
#include "game/hud/cameras/CameraBoom.h"

class FlightController;

// Follows a plane or spaceship. It sits on a rig that stays at the vehicle's position and turns, with a delay, to where the nose points.
// The camera hangs on the rig behind the vehicle, trembles when the vehicle accelerates, widens its view at speed, and is jolted by hits.
// It has no zoom.
class FlightCameraController : public BattleCamera {
public:
    static constexpr int frameOrder = -2;  // before LargerFromAfar, which needs the distance to the camera
    static inline Ref<FlightCameraController> FlightCamInstance;

    // ---- Field of view, in degrees
    float accelerationThreshold = 0.35f;  // the view widens above this fraction of the vehicle's range of speeds
    float acceleratedCamFOV = 72;
    float accelerationFOVChangeSpeed = 250;  // a second
    float respawnedCamFOV = 180;             // a helicopter's view starts with this after each respawn

    // ---- The jolt of a hit
    float damageShakingAmplitude = 0.3f;                         // metres
    float damageShakingSpeedMin = 2, damageShakingSpeedMax = 4;  // jolts a second: at 2, one takes half a second
    Curve damageShakingCurve;                                    // the camera's way during a jolt, whose time counts from 0 to 1
    float noiseDuration = 0.6f;                                  // seconds
    Ref<SceneObject> noiseEffect;                                // covers the screen; may be missing

    // ---- The jolt of HelicopterCameraController, which swings on a spring instead
    float shakingStartSpeed = 10;      // metres a second
    float accelerationRatio = 1;       // the spring's pull: metres a second squared for each metre away from rest
    float vibrationFadeRatio = 0.99f;  // fraction of the speed that remains after each frame

    // ---- Trembling: speeding up moves a point forward along these curves, and afterwards it slides back. The curves' values at that
    // point move the camera
    float accelerationShakingAmplitudePosition = 0.05f, accelerationShakingAmplitudeLook = 1;  // metres
    float accelerationAccumulationMultiplier = 7;        // curve lengths added by speeding up through the whole range
    float accelerationAccumulationDecreaseSpeed = 0.8f;  // curve lengths a second
    Curve accelerationShakingCurveX, accelerationShakingCurveY;

    // ---- The fraction of the remaining angle that the rig, and the camera on it, turn in a physics step
    float rotationSmooth = 0.1f, childRotationSmooth = 0.25f;

    bool IsDamageShaking = false;
    void DamageShake(Vec3 direction);  // direction in the world; ignored while a jolt is running
    void SwitchNoise(bool on);

    void WhenWoken() override;
    void EachFrameLate() override;

    void OnZoomBtn() override {}
    void CamRegularMotion() override;
    void ShowKillerMotion() override;
    void ZoomMotion() override {}

protected:
    // Converts the fraction of a gap that the camera closes in a physics step into the fraction for this frame. Vehicles are also drawn
    // between two physics steps, so a camera that moved only in steps would make them jerk.
    static float StepShare(float shareInStep);

    void Init() override;
    void SwitchToMyVehicle() override;
    void SwitchToKiller() override;
    void OnVehicleKilled(const Kill& kill) override;
    void OnTargetAimed(const AimedTarget&) override {}
    void OnBattleEnd() override;

    virtual void OnShellHit(const TakenHit& hit);
    virtual void SwitchOffShaking();
    virtual Routine DamageShaking(Vec3 direction);
    void StopShaking();  // ends a jolt early
    void UpdateFieldOfView();
    void KeepOutOfScenery();

    Ref<FlightController> myFlight;
    Ref<FlightController> flightInView;  // null while the camera shows a killer that doesn't fly

private:
    void Tremble();
    void OnTankTakesDamage(const TakenHit& hit);
    Routine ScreenNoiseAppearing();

    Vec3 initialCamPosition;  // relative to the rig
    Quat initialCamRototation;
    float previousAccelerationProgress = 0, accumulatedAcceleration = 0;
    CameraBoom boom;
    bool noiseIsOnScreen = false;
    Routine damageShakeRoutine, screenNoiseRoutine;
};
