#pragma once

// What the driver asks for. Acceleration and Brake: the throttle moves away from 0, or back to it. None: nothing was announced yet.
enum class EngineState { None, Idle, ForwardAcceleration, BackwardAcceleration, Movement, ReverseMovement, ForwardBrake, BackwardBrake };
enum class VehicleRotationState { None, Idle, Left, Right };
