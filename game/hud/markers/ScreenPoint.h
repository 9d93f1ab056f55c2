#pragma once

#include <optional>

#include "engine/math/Vec.h"

// Where on the interface a point of the battle appears; none if it is behind the camera.
std::optional<Vec3> ScreenPoint(Vec3 world);
