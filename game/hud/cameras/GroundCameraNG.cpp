#include "game/hud/cameras/GroundCameraNG.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(GroundCameraNG, GroundCamera, verticalSpeed, lookAtVerticalSpeedMin, lookAtVerticalSpeedMax, lookPointYMaxDelta)

void GroundCameraNG::SetLookPoint(const Ref<SceneObject>& point) {
    GroundCamera::SetLookPoint(point);
    currentLookPointY = point->Position().y;
}

// It lags by about the same way behind fast and slow vehicles.
void GroundCameraNG::NormalMove(Vec3 place) {
    constexpr float lag = 7, slowest = 1;                   // metres, and metres a second: it also follows one that an effect has stopped
    if (Distance(camPos, place) > 2 * lag) camPos = place;  // a new life, or out of the zoom
    const float seconds = lag / std::max(vehicleInView->MaxSpeed(), slowest), height = Lerp(camPos.y, place.y, verticalSpeed);
    camPos = SmoothDamp(camPos, place, camSmoothVelocity, seconds, Now::frameTime);
    camPos.y = height;
}

Vec3 GroundCameraNG::LookPoint() {
    const Vec3 point = GroundCamera::LookPoint();
    const float deltaLookPointY = std::abs(currentLookPointY - point.y);
    const float speed = Lerp(lookAtVerticalSpeedMin, lookAtVerticalSpeedMax, deltaLookPointY / lookPointYMaxDelta);
    currentLookPointY = MoveTowards(currentLookPointY, point.y, speed * Now::frameTime);
    return {point.x, currentLookPointY, point.z};
}
