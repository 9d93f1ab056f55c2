#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace SceneObjectExtensions {
// Spare: nothing calls these.
inline bool GetActive(const Ref<SceneObject>& target) {
    return target->Shown();
}
// Beware: true hides them.
void SetActive(const std::vector<Ref<SceneObject>>& objects, bool state);
}

namespace GOExtensions {
std::string GetPath(const Ref<SceneObject>& obj);  // "/Root/Panel/Button"
}

namespace ComponentExtensions {
// Spare: nothing calls these.
// Copies all fields that scene data can set into the object's component of the same class, or into a new one.
Ref<Component> CopyComponent(const Ref<SceneObject>& object, const Ref<Component>& component);
}

namespace ObjectExtensions {
// Spare: nothing calls these.
template <class T>
bool IsSystemNull(const Ref<T>& source) {  // false for a destroyed object
    return !source.WasSet();
}
}
