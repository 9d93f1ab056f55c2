#pragma once

#include "engine/objects/SceneObject.h"
#include "game/hangar/armory/ModuleType.h"

// From where the hangar's camera looks at one module. The look point stands where the camera will and is turned as it will be; its
// child "pivot" lies ahead of it, on the module.
class CamLookTransform {
public:
    static constexpr const char* CAM_LOOK_POINTS_PATH = "CamLookPoints";

    CamLookTransform() = default;
    CamLookTransform(const Ref<SceneObject>& model, ModuleType type);  // empty without a model, or when that has no such point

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
