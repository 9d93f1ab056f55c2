#include "engine/navigation/Navigation.h"

#include "engine/navigation/NavigationMesh.h"
#include "engine/navigation/NavigationSurface.h"

namespace {
constexpr std::string_view walkable = "Walkable";

NavigationMesh* MeshFor(int areas) {
    const bool wanted = areas & 1 << Navigation::AreaNamed(walkable);
    return wanted && NavigationSurface::Instance ? NavigationSurface::Instance->Mesh() : nullptr;
}
}

int Navigation::AreaNamed(std::string_view name) {
    return name == walkable ? 0 : -1;
}

bool Navigation::Nearest(Vec3 point, Vec3& nearest, float distance, int areas) {
    const auto* mesh = MeshFor(areas);
    return mesh && mesh->Nearest(point, distance, nearest);
}

bool Navigation::FindPath(Vec3 from, Vec3 to, int areas, NavigationPath& path) {
    path.Clear();
    if (const auto* mesh = MeshFor(areas)) mesh->FindPath(from, to, path);
    return path.status != NavigationPath::Status::Invalid;
}
