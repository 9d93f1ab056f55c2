#include "game/vehicles/gear/VehicleStateDispatcher.h"

#include <cassert>
#include <cmath>
#include <utility>

#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/vehicles/base/VehicleController.h"

Trend TrendOf(float oldValue, float newValue) {
    if (oldValue == newValue) return Trend::None;
    if (oldValue >= 0 && newValue >= 0) return newValue > oldValue ? Trend::RisingForward : Trend::FallingForward;
    if (oldValue <= 0 && newValue <= 0) return newValue < oldValue ? Trend::RisingBackward : Trend::FallingBackward;
    return Trend::None;
}

static bool AreNearZero(float one, float other) {
    return HelpTools::Approximately(one, 0.f) && HelpTools::Approximately(other, 0.f);
}

void VehicleStateDispatcher::Init(const Ref<VehicleController>& vehicle) {
    assert(vehicle);
    vehicleController = vehicle;
    lastEngineState = EngineState::None;
    lastRotationState = VehicleRotationState::None;
}

void VehicleStateDispatcher::RegisterMovement(float speed) {
    RegisterMovement(std::exchange(lastSpeed, speed), speed, DEFAULT_THRESHOLD);
}

void VehicleStateDispatcher::RegisterMovement(float oldSpeed, float newSpeed, float step) {
    using enum EngineState;
    if (AreNearZero(oldSpeed, newSpeed)) return SetEngineState(Idle);

    const bool steady = std::abs(newSpeed - oldSpeed) < step;
    const Trend trend = TrendOf(oldSpeed, newSpeed);
    if (trend == Trend::RisingForward) SetEngineState(steady ? Movement : ForwardAcceleration);
    if (trend == Trend::RisingBackward) SetEngineState(steady ? ReverseMovement : BackwardAcceleration);
    // A speed that stays the same, or falls by less than a step, leaves the state as it was.
    if (trend == Trend::FallingForward && !steady) SetEngineState(ForwardBrake);
    if (trend == Trend::FallingBackward && !steady) SetEngineState(BackwardBrake);
}

void VehicleStateDispatcher::RegisterRotation(float speed) {
    RegisterRotation(std::exchange(lastRotationSpeed, speed), speed);
}

// A turn lasts until the vehicle no longer rotates.
void VehicleStateDispatcher::RegisterRotation(float oldSpeed, float newSpeed) {
    if (AreNearZero(oldSpeed, newSpeed)) return SetRotationState(VehicleRotationState::Idle);
    const Trend trend = TrendOf(oldSpeed, newSpeed);
    if (trend == Trend::RisingForward) SetRotationState(VehicleRotationState::Right);
    if (trend == Trend::RisingBackward) SetRotationState(VehicleRotationState::Left);
}

void VehicleStateDispatcher::SetEngineState(EngineState state) {
    if (std::exchange(lastEngineState, state) != state)
        Dispatcher::Send(EventId::EngineStateChanged, EngineChange{vehicleController->data->playerId, state});
}

void VehicleStateDispatcher::SetRotationState(VehicleRotationState state) {
    if (std::exchange(lastRotationState, state) != state)
        Dispatcher::Send(EventId::VehicleRotationStateChanged, RotationChange{vehicleController->data->playerId, state});
}
