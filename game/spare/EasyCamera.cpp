#include "game/spare/EasyCamera.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/Camera.h"
#include "game/foundation/tools/DT.h"

SCENE_CLASS(EasyCamera, Component)

void EasyCamera::Set(const Ref<Camera>& source) {
    const auto camera = object.Get<Camera>();
    if (!camera) return DT::LogError("{0} doesn't contain Camera component!", object.name);
    object.Position(source->object.Position());
    object.Rotation(source->object.Rotation());
    camera->fieldOfView = source->fieldOfView;
    camera->orthographic = source->orthographic;
}
