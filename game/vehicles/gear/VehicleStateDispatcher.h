#pragma once

#include "engine/objects/Tracked.h"
#include "game/vehicles/gear/EngineState.h"

class VehicleController;

// Turns a vehicle's throttle and steering into states and announces each change on this device, so that sounds, effects and animations
// needn't read the controls. Only the vehicle's owner feeds it. A `speed` here is the throttle or the steering, -1 to 1.
class VehicleStateDispatcher {
public:
    static constexpr float DEFAULT_THRESHOLD = 0.01f;

    void Init(const Ref<VehicleController>& vehicle);  // the next states are announced, whatever they are

    void RegisterMovement(float speed);                                 // compared with the last call
    void RegisterMovement(float oldSpeed, float newSpeed, float step);  // a change of less than `step` is steady
    void RegisterRotation(float speed);
    void RegisterRotation(float oldSpeed, float newSpeed);

    void SetEngineState(EngineState state);
    void SetRotationState(VehicleRotationState state);

private:
    Ref<VehicleController> vehicleController;
    float lastSpeed = 0, lastRotationSpeed = 0;
    EngineState lastEngineState = EngineState::None;
    VehicleRotationState lastRotationState = VehicleRotationState::None;
};

// Where a value from -1 to 1 is heading. None if it stays the same or is to change its sign.
enum class Trend { None, RisingForward, RisingBackward, FallingForward, FallingBackward };
Trend TrendOf(float oldValue, float newValue);
