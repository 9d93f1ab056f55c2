#pragma once

// EngineStateChanged and VehicleRotationStateChanged carry these as numbers. None: nothing has been announced yet.
enum class EngineState { None, Idle, ForwardAcceleration, BackwardAcceleration, Movement, ReverseMovement, ForwardBrake, BackwardBrake };
enum class VehicleRotationState { None, Idle, Left, Right };
