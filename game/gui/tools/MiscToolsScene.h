#pragma once

#include <string>
#include <vector>

#include "engine/math/Pose.h"
#include "engine/math/Rect.h"
#include "engine/objects/SceneObject.h"

struct Image;
class BaseSprite;
class ObjectRenderer;
struct IActivated;

namespace MiscTools {
void Turn(SceneObject& object, Vec3 angles);  // degrees about its own axes
Vec3 RandomOnUnitSphere();

// Missing members are skipped; what is in that state already isn't touched.
void SetObjectsActivity(const std::vector<Ref<SceneObject>>& objects, bool active);
template <class T>
void SetObjectsActivityByComponents(const std::vector<Ref<T>>& components, bool active) {
    for (auto& component : components)
        if (component && component->object.Active() != active) component->object.Active(active);
}

// Show one group of objects to beginners (only while they respawn earlier for nothing) or to VIPs, and the other to everybody else.
void CheckNewbieSandBoxState(const std::vector<Ref<SceneObject>>& objectsActivatedIfNewbieSandBoxState,
                             const std::vector<Ref<SceneObject>>& objectsDisactivatedIfNewbieSandBoxState);
void CheckBtnVipState(const std::vector<Ref<SceneObject>>& objectsActivatedIfVip,
                      const std::vector<Ref<SceneObject>>& objectsDisactivatedIfVip);

// Layers have numbers from 0 to 31, and each is a bit of a mask.
bool CheckIfLayerInMask(unsigned mask, int layer);
unsigned ExcludeLayerFromMask(unsigned layerMask, int layer);
void ChangeLayersRecursively(const Ref<SceneObject>& trans, const std::string& name);  // an unknown name stands for layer 31

std::string GetFullTransformName(const Ref<SceneObject>& tr);  // "Root/Panel/Button"

Image GetScreenshot();                                       // of this frame: co_await EndOfFrame first
Rect GetScreenRectOfRenderer(const Ref<ObjectRenderer>& r);  // in pixels
void SetScreenAutoOrientation(bool activate);                // between the two landscapes

// Spare: nothing calls these.
void SetActiveActivatedObjectsCollection(const std::vector<Ref<IActivated>>& objects, bool active);
unsigned GetLayerMask(const std::vector<std::string>& layerNames);
unsigned ExcludeLayersFromMask(unsigned layerMask, const std::vector<std::string>& layersToExclude);
void ShowMaskLayers(const std::string& maskName, unsigned mask);  // in the log
std::string GetSceneObjectPath(const Ref<SceneObject>& obj);      // "/Root/Panel/Button"
Ref<SceneObject> GetTopParentTransform(const Ref<SceneObject>& tr);
Box SumBounds(const Box& first, const Box& second);
Rect GetScreenRectOfSprite(const Ref<BaseSprite>& sprite);
}
