#include "game/hangar/stage/HangarVehicleCamParams.h"

#include "engine/data/SceneClass.h"
#include "game/hangar/stage/CameraLookPoints.h"

SCENE_CLASS(HangarVehicleCamParams, Component, minDistanceToVehicle)

Ref<CameraLookPoints> HangarVehicleCamParams::CameraLookPoints() const {
    const auto points = object.Child(CamLookTransform::CAM_LOOK_POINTS_PATH);
    return points ? points->Get<::CameraLookPoints>() : Ref<::CameraLookPoints>();
}
