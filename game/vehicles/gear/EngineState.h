#pragma once

// Both are told as their numbers, in EngineStateChanged and VehicleRotationStateChanged. None: nothing has been told yet.
enum class EngineState { None, Idle, ForwardAcceleration, BackwardAcceleration, Movement, ReverseMovement, ForwardBrake, BackwardBrake };
enum class VehicleRotationState { None, Idle, Left, Right };
