#pragma once

#include "engine/objects/SceneObject.h"
#include "game/link/catalogue/ModuleType.h"

// The point from which the hangar's camera looks at a module, with the rotation that the camera will have there. Its child "pivot" is in
// front of it, on the module.
class CamLookTransform {
public:
    static constexpr const char* CAM_LOOK_POINTS_PATH = "CamLookPoints";

    CamLookTransform() = default;
    CamLookTransform(const Ref<SceneObject>& model, ModuleType type);  // empty if the model is null or has no such point

    const Ref<SceneObject>& LookTransform() const { return lookTransform; }
    const Ref<SceneObject>& Pivot() const { return pivot; }
    explicit operator bool() const { return lookTransform && pivot; }

private:
    Ref<SceneObject> lookTransform, pivot;
};

// The look points of a model, on its child "CamLookPoints".
class CameraLookPoints : public Component {
public:
    // Spare: nothing calls these.
    CamLookTransform Engine() const { return {object.Parent(), ModuleType::Engine}; }
    CamLookTransform Cannon() const { return {object.Parent(), ModuleType::Cannon}; }
    CamLookTransform Reloader() const { return {object.Parent(), ModuleType::Reloader}; }
    CamLookTransform Armor() const { return {object.Parent(), ModuleType::Armor}; }
    CamLookTransform Tracks() const { return {object.Parent(), ModuleType::Tracks}; }
};
