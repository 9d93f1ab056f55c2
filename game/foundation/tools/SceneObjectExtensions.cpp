#include "game/foundation/tools/SceneObjectExtensions.h"

void SceneObjectExtensions::SetActive(const std::vector<Ref<SceneObject>>& objects, bool state) {
    for (auto& object : objects)
        if (object) object->Active(!state);
}

std::string GOExtensions::GetPath(const Ref<SceneObject>& obj) {
    return "/" + obj->Path();
}
