#pragma once

#include "engine/animation/Curve.h"
#include "game/hud/cameras/BattleCamera.h"
#include "game/hud/cameras/CameraBoom.h"

class FlightController;

// Follows a plane or spaceship. Its object is a rig that sits in the vehicle and swings after its nose; the camera hangs behind on
// the rig. It trembles when the vehicle speeds up, sees wider at speed, and is jolted by hits. It has no zoom.
class FlightCameraController : public BattleCamera {
public:
    static constexpr int frameOrder = -2;  // before LargerFromAfar measures how far it is
    static inline Ref<FlightCameraController> FlightCamInstance;

    // ---- Field of view, in degrees
    float accelerationThreshold = 0.35f;  // the share of the vehicle's range of speeds above which it is wide
    float acceleratedCamFOV = 72;
    float accelerationFOVChangeSpeed = 250;  // a second
    float respawnedCamFOV = 180;             // with which a helicopter's view begins

    // ---- The jolt of a hit
    float damageShakingAmplitude = 0.3f;                         // metres
    float damageShakingSpeedMin = 2, damageShakingSpeedMax = 4;  // lengths of the curve a second
    Curve damageShakingCurve;                                    // from 0 to 1
    float noiseDuration = 0.6f;                                  // seconds
    Ref<SceneObject> noiseEffect;                                // over the screen; may be missing

    // ---- The jolt of HelicopterCameraController, which swings on a spring instead
    float shakingStartSpeed = 10;      // metres a second
    float accelerationRatio = 1;       // the spring's pull, in metres a second squared for each metre from its rest
    float vibrationFadeRatio = 0.99f;  // share of the speed that each frame leaves

    // ---- Trembling: a gain of speed winds the curves up, and they run down
    float accelerationShakingAmplitudePosition = 0.05f, accelerationShakingAmplitudeLook = 1;  // metres
    float accelerationAccumulationMultiplier = 7;        // lengths of the curves for the whole range of speeds
    float accelerationAccumulationDecreaseSpeed = 0.8f;  // a second
    Curve accelerationShakingCurveX, accelerationShakingCurveY;

    // ---- The share of what is left that the rig, and the camera on it, turn in a physics step
    float rotationSmooth = 0.1f, childRotationSmooth = 0.25f;

    bool IsDamageShaking = false;
    void DamageShake(Vec3 direction);  // in the world; nothing while a jolt runs
    void SwitchNoise(bool on);

    void WhenWoken() override;
    void EachFrameLate() override;

    void OnZoomBtn() override {}
    void CamRegularMotion() override;
    void ShowKillerMotion() override;
    void ZoomMotion() override {}

protected:
    // Turns the share of a gap that the camera closes in a physics step into the share for this frame. It moves in each frame, for
    // vehicles are drawn between two steps, too, and would jerk before a camera that moved in steps.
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
    void StopShaking();  // before its time
    void UpdateFieldOfView();
    void KeepOutOfScenery();

    Ref<FlightController> myFlight;
    Ref<FlightController> flightInView;  // none while it shows a killer that doesn't fly

private:
    void Tremble();
    void OnTankTakesDamage(const TakenHit& hit);
    Routine ScreenNoiseAppearing();

    Vec3 initialCamPosition;  // on the rig
    Quat initialCamRototation;
    float previousAccelerationProgress = 0, accumulatedAcceleration = 0;
    CameraBoom boom;
    bool noiseIsOnScreen = false;
    Routine damageShakeRoutine, screenNoiseRoutine;
};
