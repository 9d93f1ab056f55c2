#pragma once

#include <string>

enum class Interface;

namespace Scripts::Common::GameInfo {
// The root object of an edition's hangar, below which the vehicle stands; empty for editions without one.
std::string GetHangarSceneSceneObjectName(Interface interface, bool isVip);
}
