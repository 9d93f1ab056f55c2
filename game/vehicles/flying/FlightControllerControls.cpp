// How players steer whatever flies: with keys, with the stick on the screen, or by tilting the device.

#include "engine/input/RawInput.h"
#include "engine/math/Maths.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/vehicles/base/PlayerControls.h"
#include "game/vehicles/flying/FlightController.h"

static float Inverted(float axis) {
    return ProfileInfo::isInvert ? -axis : axis;
}

bool FlightController::IsSteeredByTilt() {
    return ProfileInfo::controlOption == int(DeviceSettings::ControlOption::gyroscope);
}

float FlightController::XAxisControl() {
    return IsSteeredByTilt() ? GetAccelerometerValForScreenDimmension(true) : PlayerControls::GetAxis("Turn Left/Right");
}

float FlightController::YAxisControl() {
    return IsSteeredByTilt() ? GetAccelerometerValForScreenDimmension(false) : Inverted(PlayerControls::GetAxis("Turn Up/Down"));
}

float FlightController::ThrottleLevelInputAxis() {
    return PlayerControls::GetAxis("Accelerator");
}

// Planes and spaceships have no flares, so "Launch IRCM" fires, too: it is the missile button on the screen and a trigger of the gamepad.
// Helicopters override this.
bool FlightController::FireButtonPressed() const {
    const auto pressed = continuousFire ? &PlayerControls::GetButton : &PlayerControls::GetButtonDown;
    return pressed("Fire Primary") || pressed("Launch IRCM");
}

// ---- Tilt

// Without a calibrated position to measure from, tilting couldn't lift or lower the nose.
void FlightController::CalibrateIfNeverDone() {
    if (IsSteeredByTilt() && ProfileInfo::initialAcceleration == Vec3{}) ProfileInfo::initialAcceleration = RawInput::Acceleration();
}

int FlightController::GetAccelerometerAngleForScreenDimension(bool isHorizontal) {
    const Vec3 level = ProfileInfo::initialAcceleration, felt = PlayerControls::Tilt();
    if (isHorizontal) return TruncateToInt(Clamp(felt.x - level.x, -1, 1) * 90);
    const float pitch = DeltaAngle(0, Quat::FromTo(level, felt).EulerAngles().x);
    return std::abs(pitch) < 90 ? TruncateToInt(pitch) : 0;  // a device turned by more than a right angle steers neither up nor down
}

float FlightController::NormalizeAccelerometerAngle(bool isHorizontal) {
    return float(GetAccelerometerAngleForScreenDimension(isHorizontal)) / 90;
}

float FlightController::GetAccelerometerValForScreenDimmension(bool isHorizontal) {
    const float tilt = NormalizeAccelerometerAngle(isHorizontal);
    if (std::abs(tilt) < accelerometerDeadZone) return 0;
    return isHorizontal ? tilt * PlayerControls::tiltStrength.x : Inverted(tilt * PlayerControls::tiltStrength.y);
}
