#include "game/hangar/stage/CameraLookPoints.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(CameraLookPoints, Component)

CamLookTransform::CamLookTransform(const Ref<SceneObject>& model, ModuleType type) {
    if (model) lookTransform = model->Child(std::string(CAM_LOOK_POINTS_PATH) + "/" + ToString(type));
    if (lookTransform) pivot = lookTransform->Child("pivot");
}
