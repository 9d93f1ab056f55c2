/*
 * Declares a helper that gives an object's path from the root.
 */
#pragma once

#include <string>

#include "engine/objects/SceneObject.h"

namespace GOExtensions {
std::string GetPath(const Ref<SceneObject>& obj);  // "/Root/Panel/Button"
}
