#pragma once

#include "engine/objects/Tracked.h"
#include "game/vehicles/gear/EngineState.h"

class VehicleController;

// Makes states of a vehicle's throttle and steering, and announces each change on this client: so sounds, effects and clips
// needn't read the controls. Only the vehicle's owner feeds it.
class VehicleStateDispatcher {
public:
    static constexpr float DEFAULT_THRESHOLD = 0.01f;

    void Init(const Ref<VehicleController>& vehicle);  // the next states are announced, whatever they are

    void RegisterMovement(float speed);                                 // against the last one given here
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

// Where a value from -1 to 1 is heading. One that stays or is to change its sign has no trend.
enum class Trend { None, RisingForward, RisingBackward, FallingForward, FallingBackward };
Trend TrendOf(float oldValue, float newValue);
