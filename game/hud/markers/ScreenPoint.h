#pragma once

#include <optional>

#include "engine/math/Vec.h"

// Where on the interface a point of the battle is seen; none when it lies behind the camera.
std::optional<Vec3> ScreenPoint(Vec3 world);
