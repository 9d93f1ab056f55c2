#include "game/hud/cameras/GroundCameraNG.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(GroundCameraNG, GroundCamera, verticalSpeed, lookAtVerticalSpeedMin, lookAtVerticalSpeedMax, lookPointYMaxDelta)

void GroundCameraNG::BeginView() {
    camPos = GroundCamera::FollowPlace();
    camSmoothVelocity = {};
    currentLookPointY = lookPointTransform->Position().y;
    GroundCamera::BeginView();
}

// At top speed the camera trails every vehicle, fast or slow, by the same distance.
Vec3 GroundCameraNG::FollowPlace() {
    constexpr float lag = 7 / 3.6f;   // metres: 7 seconds at 1 km/h
    constexpr float slowest = 0.28f;  // metres a second, because an effect can reduce a vehicle's top speed to 0
    const Vec3 place = GroundCamera::FollowPlace();
    const float seconds = lag / std::max(vehicleInView->TopSpeed(), slowest), height = Lerp(camPos.y, place.y, verticalSpeed);
    camPos = SmoothDamp(camPos, place, camSmoothVelocity, seconds, Now::frameTime);
    camPos.y = height;
    return camPos;
}

Vec3 GroundCameraNG::FollowLookPoint() {
    const Vec3 point = GroundCamera::FollowLookPoint();
    const float deltaLookPointY = std::abs(currentLookPointY - point.y);
    const float speed = Lerp(lookAtVerticalSpeedMin, lookAtVerticalSpeedMax, deltaLookPointY / lookPointYMaxDelta);
    currentLookPointY = MoveTowards(currentLookPointY, point.y, speed * Now::frameTime);
    // A falling vehicle moves faster than that, and would drop out of the picture.
    currentLookPointY = Clamp(currentLookPointY, point.y - lookPointYMaxDelta, point.y + lookPointYMaxDelta);
    return {point.x, currentLookPointY, point.z};
}
