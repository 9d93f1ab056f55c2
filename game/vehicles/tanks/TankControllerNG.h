#pragma once

#include "game/vehicles/gear/AxleInfo.h"
#include "game/vehicles/tanks/ProjectileTankController.h"

class NetworkPose;

// The armoured car of the edition Nortage. It drives on sprung wheels, which the motor turns and the driver steers. The NetworkPose on the
// same object sends its pose; its own stream has the rest.
class TankControllerNG : public ProjectileTankController {
public:
    // ---- What its template sets
    std::string shellTemplateName = "Shell_1";
    Shared<AudioClip> machinegunReloadingSound, agsReloadingSound, atgwReloadingSound;
    std::vector<AxleInfo> axleInfos;
    float engineTorque = 600;                                         // a tenth of the newton metres on each driven wheel
    float brakingPower = 300;                                         // newton metres on each wheel
    float steeringSensitivity = 20;                                   // degrees at full lock
    float steeringBacklash = 3;                                       // degrees that the wheels turn in a physics step
    float suspSpring = 35000, suspDamping = 1200, suspTarget = 0.5f;  // of its WheelColliders' springs
    float downForce = 3;                                              // newtons; multiplied by the square of its speed in metres a second
    float maxDrag = 0;                                                // share of its weight by which the idle engine holds it back
    float stopSpeed = 0.4f;                                           // metres a second; below it the car stands
    // The torque that keeps it upright looks stability / stabilitySpeed seconds ahead, and grows with the square of stabilitySpeed.
    float stability = 0.3f, stabilitySpeed = 2;
    float returnToUpTorque = 400;  // multiplied by that square, while it lies on its back

    // ---- Life cycle
    TankControllerNG();
    Task<> OnNetInstantiate(Ref<NetworkView> view) override;
    void CheckContent() override;
    void Respawn(Vec3 position, Quat rotation, bool restoreLife) override;
    void EachPhysicsStep() override;
    void EachFrame() override;

    // ---- Model
    Ref<SceneObject> BodyMeshTransform() override;
    Ref<SceneObject> GetShotPoint(const Ref<BattleItem>& weapon) override;
    bool HasCritZoneLayer() const override { return true; }
    Ref<SceneObject> ShotPointMachineGun();
    Ref<SceneObject> ShotPointAGS();
    Ref<SceneObject> ShotPointATGW();  // left and right in turn

    // ---- Driving
    void MovePlayer() override;
    float ForwardSpeed() const override { return speed; }
    float MetresASecond(float catalogueSpeed) const override;
    float CurrentSpeed() const override { return speedKmH; }
    float TurretAxisControl() override;
    bool IsRotateOnPlace() const { return isRotateOnPlace; }  // it turns slowly on the spot, with its wheels at twice the lock
    void IsRotateOnPlace(bool value);
    float speed = 0, speedKmH = 0;  // forwards; `speed` is in metres a second
    float steering = 0;             // degrees
    bool isBrake = false;

    // ---- How other devices show it
    void WriteState(NetValue::Array& state) override;
    void ReadState(const NetValue::Array& state, double sendTime) override;
    void MoveClone() override;
    float cloneSteer = 0;  // degrees; what its wheels show now

protected:
    Task<> DoPrimaryFireAsync() override { return DoFireAsync(shellTemplateName); }
    void OnTankKilledForMain(const Kill& kill) override;
    void OnMaxSpeedChanged() override { CalcCachedSpeedLimitValues(); }
    void OnIamMaster() override;

private:
    // ---- Driving
    void DropBrokenAxles();
    void SetUpWheels();
    void CalcCachedSpeedLimitValues();
    void MeasureSpeed();
    void ReadControls();
    void ChooseMotorAndSteering();
    void DriveWheels();
    void SlipOff();
    void KeepUpright();
    void Stop();

    float motor = 0;                                           // newton metres
    float steeringHandle = 0;                                  // degrees that the driver asks for
    float sqrDragStartVelocity = 0, sqrDragVelocityRange = 0;  // squared speeds: where the motor begins to fade, and over what range
    bool isRotateOnPlace = false;

    // ---- Weapons
    Ref<SceneObject> KeptShotPoint(Ref<SceneObject>& point, const char* path);

    Ref<SceneObject> shotPointMachineGun, shotPointAGS, shotPointATGWLeft, shotPointATGWRight;  // once found
    bool useLeftATGWShotPoint = false;

    // ---- How other devices show it
    void ShowAvailability();
    Task<> EnableTransformViewAsync();

    Ref<NetworkPose> m_netTransformView;
    float correctSteering = 0;  // the latest from its owner
};
