#include "game/hud/cameras/GroundCameraNG.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(GroundCameraNG, GroundCamera, verticalSpeed, lookAtVerticalSpeedMin, lookAtVerticalSpeedMax, lookPointYMaxDelta)

void GroundCameraNG::SetLookPoint(const Ref<SceneObject>& point) {
    GroundCamera::SetLookPoint(point);
    currentLookPointY = point->Position().y;
}

void GroundCameraNG::CamRegularMotion() {
    GroundCamera::CamRegularMotion();

    const Vec3 point = lookPointTransform->Position();
    const float deltaLookPointY = std::abs(currentLookPointY - point.y);
    const float speed = Lerp(lookAtVerticalSpeedMin, lookAtVerticalSpeedMax, deltaLookPointY / lookPointYMaxDelta);
    currentLookPointY = MoveTowards(currentLookPointY, point.y, speed * Now::frameTime);
    camTransform->Rotation(Quat::Look(Vec3{point.x, currentLookPointY, point.z} - lookFrom));
}

// It lags by about the same way behind fast and slow vehicles.
void GroundCameraNG::NormalMove() {
    constexpr float lag = 7, slowest = 1;  // metres, and metres a second: it also follows one that an effect has stopped
    const float seconds = lag / std::max(vehicleInView->MaxSpeed(), slowest);
    ApplySmoothMotion(SmoothDamp(camTransform->Position(), camPos, camSmoothVelocity, seconds, Now::frameTime));
    lookFrom = camTransform->Position();
}

// Close to the gun the way to that point leads into the sky, so it looks as from its usual place.
void GroundCameraNG::MoveAroundObstacles() {
    ApplySmoothMotion(placeBeforeObstacles);
    lookFrom = camPos;
}

void GroundCameraNG::ApplySmoothMotion(Vec3 place) {
    camTransform->Position({place.x, Lerp(camTransform->Position().y, place.y, verticalSpeed), place.z});
}
