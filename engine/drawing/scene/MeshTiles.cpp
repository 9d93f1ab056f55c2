#include "engine/drawing/scene/MeshTiles.h"

#include <cmath>
#include <map>

#include "engine/data/SceneClass.h"
#include "engine/drawing/DrawList.h"

SCENE_CLASS(MeshTiles, Component, mesh, tileSize, castsShadow, sharedMaterials)

void MeshTiles::WhenWoken() {
    if (!mesh) return;
    struct Tile {
        std::vector<Mesh::Vertex> vertices;
        std::vector<uint32_t> indices;
    };
    std::map<std::pair<int, int>, Tile> parts;
    for (size_t i = 0; i + 2 < mesh->Indices().size(); i += 3) {
        const uint32_t* corners = &mesh->Indices()[i];
        const Vec3 at = mesh->Vertices()[corners[0]].position;
        Tile& tile = parts[{int(std::floor(at.x / tileSize)), int(std::floor(at.z / tileSize))}];
        for (int corner = 0; corner < 3; corner++) {
            tile.indices.push_back(uint32_t(tile.vertices.size()));
            tile.vertices.push_back(mesh->Vertices()[corners[corner]]);
        }
    }
    for (auto& [place, tile] : parts) {
        tiles.push_back(Shared<Mesh>::Make(mesh->name, std::move(tile.vertices), std::move(tile.indices)));
        tiles.back()->ground = mesh->ground;  // each knows the whole ground's heights and roads
    }
}

Box MeshTiles::Bounds() {
    const Pose pose = object.World();
    return mesh ? mesh->Bounds().Moved(pose) : Box{pose.position, pose.position};
}

void MeshTiles::AddTo(DrawList& solids, ParticleBatch&) {
    const Pose pose = object.World();
    for (const auto& tile : tiles) solids.Add(*tile, FirstMaterial(), pose, sortingOrder, castsShadow);
}
