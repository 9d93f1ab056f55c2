#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

// Spare: tools for objects and their components.
namespace SceneObjectExtensions {
inline bool GetActive(const Ref<SceneObject>& target) {
    return target->Shown();
}
// Beware: true hides them.
void SetActive(const std::vector<Ref<SceneObject>>& objects, bool state);
}

namespace ComponentExtensions {
// Copies all fields that scene data can set into the object's component of the same class, or into a new one.
Ref<Component> CopyComponent(const Ref<SceneObject>& object, const Ref<Component>& component);
}

namespace ObjectExtensions {
template <class T>
bool IsSystemNull(const Ref<T>& source) {  // false for a destroyed object
    return !source.WasSet();
}
}
