#pragma once

#include <string>
#include <vector>

#include "engine/math/Rect.h"
#include "engine/math/Vec.h"
#include "engine/objects/SceneObject.h"

struct Image;
class ObjectRenderer;

namespace MiscTools {
void Turn(SceneObject& object, Vec3 angles);  // in degrees, about its own axes
Vec3 RandomOnUnitSphere();

// Skips null elements and objects that are already in that state.
void SetObjectsActivity(const std::vector<Ref<SceneObject>>& objects, bool active);
template <class T>
void SetObjectsActivityByComponents(const std::vector<Ref<T>>& components, bool active) {
    for (auto& component : components)
        if (component && component->object.Active() != active) component->object.Active(active);
}

// Each of these shows the objects of its first list to some players, and those of its second list to all others. CheckNewbieSandBoxState
// does so for beginners, if they can respawn early for free, and CheckBtnVipState for VIPs.
void CheckNewbieSandBoxState(const std::vector<Ref<SceneObject>>& objectsActivatedIfNewbieSandBoxState,
                             const std::vector<Ref<SceneObject>>& objectsDisactivatedIfNewbieSandBoxState);
void CheckBtnVipState(const std::vector<Ref<SceneObject>>& objectsActivatedIfVip,
                      const std::vector<Ref<SceneObject>>& objectsDisactivatedIfVip);

// Layers are numbered from 0 to 31, and each is one bit of a mask.
bool CheckIfLayerInMask(unsigned mask, int layer);
unsigned ExcludeLayerFromMask(unsigned layerMask, int layer);
void ChangeLayersRecursively(const Ref<SceneObject>& trans, const std::string& name);  // an unknown name stands for layer 31

std::string GetFullTransformName(const Ref<SceneObject>& tr);  // "Root/Panel/Button"

Image GetScreenshot();                                       // of this frame: co_await EndOfFrame first
Rect GetScreenRectOfRenderer(const Ref<ObjectRenderer>& r);  // in pixels
void SetScreenAutoOrientation(bool activate);                // between the two landscape orientations
}
