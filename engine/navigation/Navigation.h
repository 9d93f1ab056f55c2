#pragma once

#include <string_view>

#include "engine/navigation/NavigationPath.h"

// Ways over the ground of the running scene, as its NavigationSurface has it. Without one nothing is found.
namespace Navigation {
// Kinds of ground; a mask has the bit 1 << number of each that may be used. There is only "Walkable".
int AreaNamed(std::string_view name);  // -1 when there is no such kind
inline constexpr int AllAreas = ~0;

// The reachable point nearest to this one, no further away than `distance`.
bool Nearest(Vec3 point, Vec3& nearest, float distance, int areas = AllAreas);

// True when there is a way, be it only part of one. Start and goal may stand beside reachable ground.
bool FindPath(Vec3 from, Vec3 to, int areas, NavigationPath& path);
}
