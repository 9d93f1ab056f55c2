#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

// Finds objects below and above one, including hidden ones, and changes many at once.
namespace TransformExtensions {
std::vector<Ref<SceneObject>> GetAllChildrenRecursively(const Ref<SceneObject>& transform);  // itself first, depth first

Ref<SceneObject> FindInHierarchy(const Ref<SceneObject>& transform, const std::string& name);  // below it; "a/b" is a path

void DestroyChildren(const Ref<SceneObject>& source);

void SetX(const Ref<SceneObject>& source, float value);  // in the world
void SetY(const Ref<SceneObject>& source, float value);
void SetZ(const Ref<SceneObject>& source, float value);

// Shifts a whole panel forwards or back.
void AddToSortingOrderRecursively(const Ref<SceneObject>& transform, int order, bool changeSprites = true, bool changeLabels = true,
                                  bool changeBoxColliders = true);
}
