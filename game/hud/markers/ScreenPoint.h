#pragma once

#include <optional>

#include "engine/math/Vec.h"

class SceneObject;

// Where on the interface a point of the battle is seen; none when it lies behind the camera.
std::optional<Vec3> ScreenPoint(Vec3 world);

// Turns an arrow, whose picture points up, the way that one has to turn to see this point; in radians from the screen's top, clockwise. To
// one nearly behind both ways are as long, and the arrow stays on its side.
float PointTheWay(SceneObject& arrow, Vec3 world);
