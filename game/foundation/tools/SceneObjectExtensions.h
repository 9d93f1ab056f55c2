#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace SceneObjectExtensions {
inline bool GetActive(const Ref<SceneObject>& target) {
    return target->Shown();
}
// Beware: true hides them.
void SetActive(const std::vector<Ref<SceneObject>>& objects, bool state);
}

namespace GOExtensions {
std::string GetPath(const Ref<SceneObject>& obj);  // "/Root/Panel/Button"
}
