#pragma once

#include "game/vehicles/tanks/ProjectileTankController.h"

class TransmissionControllerYS;

// The tank of the edition Yselle. It feels heavy, because throttle and steering follow the controls with inertia.
class TankControllerYS : public ProjectileTankController {
public:
    // ---- What its template sets
    Shared<AudioClip> idleSound, trackSound, rotationSound, accelerationSound, reverseSound;  // nothing plays rotationSound
    float xAxisAccelerationStep = 4, yAxisAccelerationStep = 1.5f;  // how fast steering and throttle follow, in a second
    float xAxisInertion = 1.2f, yAxisInertion = 0.45f;              // multiply these steps when the player lets go
    float yAxisChangingDirectionInertion = 5;                       // multiplies both steps when the player pulls the other way
    float rotationSpeedInZoom = 20;                                 // the limit of RotationSpeed while zoomed

    // ---- Life cycle
    Task<> OnNetInstantiate(Ref<NetworkView> view) override;
    void CheckContent() override;
    void Respawn(Vec3 position, Quat rotation, bool restoreLife) override;

    // ---- Driving
    void EachPhysicsStep() override;
    void MovePlayer() override;
    float XAxisAcceleration() override { return xAxisAcceleration; }
    float YAxisAcceleration() override { return yAxisAcceleration; }
    float RotationSpeed() override;
    float ZoomRotationSpeed() override;
    void AnimateClone() override;

protected:
    float CalcXAxisAcceleration();  // one step towards the controls
    float CalcYAxisAcceleration();
    Vec3 OnSlope(Vec3 velocity) override;

private:
    float Accelerate(float oldValue, float input, float step, float inertion, bool isTurnAxis);

    float xAxisAcceleration = 0, yAxisAcceleration = 0;    // steering and throttle as they take effect, -1 to 1
    Ref<TransmissionControllerYS> transmissionController;  // may be missing
};
