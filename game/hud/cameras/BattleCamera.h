#pragma once

#include "engine/drawing/scene/Camera.h"
#include "engine/objects/SceneObject.h"
#include "game/battle/course/BattleEvents.h"
#include "game/hud/cameras/CamState.h"

class VehicleController;

// The battle camera: which vehicle it follows, whether it is zoomed, and what it shows once the player's vehicle is destroyed. Derived
// classes such as GroundCamera decide how it moves. It sits on the main camera or, if the vehicle flies, on a rig that
// carries that camera.
class BattleCamera : public Component {
public:
    static inline Ref<BattleCamera> Instance;

    float cameraZoomMoveSpeed = 500;       // metres a second, on the way to the gun
    float cameraZoomFOVChangeSpeed = 250;  // degrees a second
    float defaultCamFOV = 60, zoomedCamFOV = 10;

    bool IsZoomed() const { return currentState == &zoomedState; }
    float CameraZoomFOVChangeSpeed() const { return cameraZoomFOVChangeSpeed; }
    float DefaultCamFOV() const { return defaultCamFOV; }
    float ZoomedCamFOV() const { return zoomedCamFOV; }

    void WhenWoken() override;

    virtual void OnZoomBtn() = 0;

    // One frame of movement in each of the states in CamState.h.
    virtual void CamRegularMotion() = 0;
    virtual void ShowKillerMotion() = 0;
    virtual void ZoomMotion() = 0;

    void CheckJoystickZoomBtn();  // toggles the zoom by key or gamepad; called each frame by cameras that can zoom
    Routine CameraToShotPoint();  // glides to the gun, for the zoom
    virtual void SetLookPoint(const Ref<SceneObject>& point) { lookPointTransform = point; }
    virtual void ResetCameraParams();
    virtual void ReturnToStart();

    // Spare: nothing calls these.
    float CameraZoomMoveSpeed() const { return cameraZoomMoveSpeed; }

protected:
    virtual void Init();  // when the player's vehicle appears, and again after each reconnection
    virtual void SwitchToMyVehicle();
    virtual void SwitchToKiller();
    virtual void ChangeZoomState();
    virtual void OnVehicleKilled(const Kill& kill);
    virtual void OnDeathAnimationDone();
    virtual void OnTargetAimed(const AimedTarget& aim);
    virtual void OnBattleEnd();
    void KeepViewClear();  // each frame, after the camera has moved
    void Follow(const Ref<VehicleController>& vehicle, CamState& state);

    Ref<Camera> cam;
    Ref<SceneObject> camTransform;
    Ref<SceneObject> lookPointTransform;
    Ref<VehicleController> myVehicle, killer, vehicleInView;
    float camFOV = 60;  // the field of view that the camera is moving towards
    bool targetAimed = false;
    Vec3 camStartPos;
    Quat camStartRotation;

    RegularState regularState{*this};
    ShowKillerState showKillerState{*this};
    ZoomedState zoomedState{*this};
    IdleState idleState{*this};
    CamState* currentState = nullptr;  // null until the player's vehicle is in view

private:
    void Subscribes();
    void AddMapParticles();
    void OnVehicleLeft(int playerId);
    int BlockedRays() const;

    bool initialized = false;
    bool groundSinks = false;       // the ground hides the vehicle, so the ground is drawn lower
    float sunk = 0, sunkSpeed = 0;  // how far down the ground is drawn (1 is all the way), and how fast that changes
};
