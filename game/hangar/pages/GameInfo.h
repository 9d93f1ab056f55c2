#pragma once

#include <string>

enum class Interface;

namespace Scripts::Common::GameInfo {
// The name of the root object of an edition's hangar, which has the point where vehicles stand. Empty for editions without one.
std::string GetHangarSceneSceneObjectName(Interface interface, bool isVip);
}
