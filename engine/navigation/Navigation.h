#pragma once

#include <string_view>

#include "engine/navigation/NavigationPath.h"

// Finds paths over the ground of the running scene, on the mesh of its NavigationSurface. Without one it finds nothing.
namespace Navigation {
// Kinds of ground. A mask has the bit 1 << number for each kind that may be used. There is only "Walkable".
int AreaNamed(std::string_view name);  // -1 if there is no such kind
inline constexpr int AllAreas = ~0;

// Finds the reachable point nearest to `point`, no further away than `distance`.
bool Nearest(Vec3 point, Vec3& nearest, float distance, int areas = AllAreas);

// True even if the path leads only part of the way. Start and goal may lie beside reachable ground.
bool FindPath(Vec3 from, Vec3 to, int areas, NavigationPath& path);
}
