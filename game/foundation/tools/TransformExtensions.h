#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/SceneObject.h"

// Walks through objects below and above one, hidden ones included, and edits of many.
namespace TransformExtensions {
std::vector<Ref<SceneObject>> GetAllChildrenRecursively(const Ref<SceneObject>& transform);  // itself first, depth first
std::vector<Ref<SceneObject>> GetAllParentsRecursively(const Ref<SceneObject>& transform);   // the nearest first

Ref<SceneObject> FindInHierarchy(const Ref<SceneObject>& transform, const std::string& name);  // below it; "a/b" is a path
std::vector<Ref<SceneObject>> FindChildsInHierarchy(const Ref<SceneObject>& transform, std::string_view name);
std::vector<Ref<SceneObject>> FindChildsInHierarchyContains(const Ref<SceneObject>& transform, std::string_view pattern);
Ref<SceneObject> FindInParents(const Ref<SceneObject>& transform, std::string_view name);

void DestroyChildren(const Ref<SceneObject>& source);

void SetX(const Ref<SceneObject>& source, float value);  // in the world
void SetY(const Ref<SceneObject>& source, float value);
void SetZ(const Ref<SceneObject>& source, float value);
void SetLocalX(const Ref<SceneObject>& source, float value);  // below its parent
void SetLocalY(const Ref<SceneObject>& source, float value);
void SetLocalZ(const Ref<SceneObject>& source, float value);

// Shifts a whole panel forwards or back.
void AddToSortingOrderRecursively(const Ref<SceneObject>& transform, int order, bool changeSprites = true, bool changeLabels = true);
}
