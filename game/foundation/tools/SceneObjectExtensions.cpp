/*
 * Builds an object's path by putting a slash before the result of Path().
 */
#include "game/foundation/tools/SceneObjectExtensions.h"

std::string GOExtensions::GetPath(const Ref<SceneObject>& obj) {
    return "/" + obj->Path();
}
