#pragma once

#include "engine/drawing/scene/Camera.h"
#include "engine/objects/SceneObject.h"
#include "game/battle/course/BattleEvents.h"
#include "game/hud/cameras/CamState.h"

class VehicleController;

// The camera of a battle: whom it follows, whether it is zoomed, what it shows after the own vehicle's death. How it moves is
// told by the kinds: GroundCamera and others. It stands on the scene's main camera, or for what flies on a rig above it.
class BattleCamera : public Component {
public:
    static inline Ref<BattleCamera> Instance;

    float turretIndicationZoomSqrDist = 2000;  // metres squared: in zoom the turret turns more slowly towards targets beyond that
    float cameraZoomMoveSpeed = 500;           // to the gun, metres a second
    float cameraZoomFOVChangeSpeed = 250;      // degrees a second
    float defaultCamFOV = 60, zoomedCamFOV = 10;

    bool IsZoomed() const { return currentState == &zoomedState; }
    float CameraZoomFOVChangeSpeed() const { return cameraZoomFOVChangeSpeed; }
    float DefaultCamFOV() const { return defaultCamFOV; }
    float ZoomedCamFOV() const { return zoomedCamFOV; }
    float TurretIndicationZoomSqrDist() const { return turretIndicationZoomSqrDist; }

    void WhenWoken() override;

    virtual void OnZoomBtn() = 0;

    // How the camera moves in each frame of a state of CamState.h.
    virtual void CamRegularMotion() = 0;
    virtual void ShowKillerMotion() = 0;
    virtual void ZoomMotion() = 0;

    void CheckJoystickZoomBtn();
    Routine CameraToShotPoint();
    virtual void SetLookPoint(const Ref<SceneObject>& point) { lookPointTransform = point; }
    virtual void ResetCameraParams();
    virtual void ReturnToStart();

    // Spare: nothing calls these.
    float CameraZoomMoveSpeed() const { return cameraZoomMoveSpeed; }

protected:
    virtual void Init();  // when the own vehicle appears, and again after each reconnection
    virtual void SwitchToMyVehicle();
    virtual void SwitchToKiller();
    virtual void ChangeZoomState();
    virtual void OnVehicleKilled(const Kill& kill);
    virtual void OnDeathAnimationDone();
    virtual void OnTargetAimed(const AimedTarget& aim);
    virtual void OnBattleEnd();
    void KeepViewClear();  // in each frame, once the camera has moved
    void Follow(const Ref<VehicleController>& vehicle, CamState& state);

    Ref<Camera> cam;
    Ref<SceneObject> camTransform;
    Ref<SceneObject> lookPointTransform;
    Ref<VehicleController> myVehicle, killer, vehicleInView;
    float camFOV = 60;  // the field of view that the camera is changing to
    bool targetAimed = false;
    Vec3 camStartPos;
    Quat camStartRotation;

    RegularState regularState{*this};
    ShowKillerState showKillerState{*this};
    ZoomedState zoomedState{*this};
    IdleState idleState{*this};
    CamState* currentState = nullptr;  // none until the own vehicle is in view

private:
    void Subscribes();
    void AddMapParticles();
    void OnVehicleLeft(int playerId);
    int LooksIntoGround() const;

    bool initialized = false;
    bool groundSinks = false;       // ground that hides the vehicle is drawn lower
    float sunk = 0, sunkSpeed = 0;  // how far it has gone down (1 is all the way), and how fast it goes
};
