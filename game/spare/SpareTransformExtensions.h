#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/SceneObject.h"

// Spare: further ways to find, sort and move objects.
namespace TransformExtensions {
std::vector<Ref<SceneObject>> GetAllParentsRecursively(const Ref<SceneObject>& transform);  // the nearest first
std::vector<Ref<SceneObject>> FindChildsInHierarchy(const Ref<SceneObject>& transform, std::string_view name);
std::vector<Ref<SceneObject>> FindChildsInHierarchyContains(const Ref<SceneObject>& transform, std::string_view pattern);
Ref<SceneObject> FindInParents(const Ref<SceneObject>& transform, std::string_view name);
// Itself first, depth first, without the children of these names (in any case) and all below them.
std::vector<Ref<SceneObject>> GetAllExceptChildrenOf(const Ref<SceneObject>& transform, const std::vector<std::string>& excludedElements);
template <class T>
std::vector<Ref<T>> GetRecursiveElementsExceptChildrenOf(const Ref<SceneObject>& transform,
                                                         const std::vector<std::string>& excludedElements) {
    std::vector<Ref<T>> found;
    for (auto& one : GetAllExceptChildrenOf(transform, excludedElements))
        for (auto& component : one->GetAll<T>()) found.push_back(component);
    return found;
}
template <class T>
bool RemoveComponent(const Ref<SceneObject>& transform) {  // the first of that class; it can't be found from then on
    const Ref<T> component = transform->Get<T>();
    if (!component) return false;
    component->Destroy();
    return true;
}
void SetLocalX(const Ref<SceneObject>& source, float value);  // relative to its parent
void SetLocalY(const Ref<SceneObject>& source, float value);
void SetLocalZ(const Ref<SceneObject>& source, float value);
// Sorts by name; `byFolding` puts objects with children first.
void SortRecursively(const Ref<SceneObject>& transform, bool byFolding = false, bool ascending = true);
}
