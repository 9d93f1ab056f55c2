#include "engine/drawing/MeshBatches.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/drawing/Frustum.h"
#include "engine/drawing/SeenSize.h"
#include "engine/drawing/View.h"
#include "engine/drawing/chip/Material.h"
#include "engine/models/Mesh.h"

static MeshBatches::PoseRows Rows(const Pose& pose) {
    const Vec3 x = pose.rotation.Right() * pose.scale.x, y = pose.rotation.Up() * pose.scale.y, z = pose.rotation.Forward() * pose.scale.z;
    const Vec3 at = pose.position;
    return {{x.x, y.x, z.x, at.x, x.y, y.y, z.y, at.y, x.z, y.z, z.z, at.z}};
}

// Things with their own light, such as a star or a lamp, are visible however small they are.
static const Mesh& MeshOf(const DrawList::Item& item, const SeenSize& size) {
    if (item.material->Shader()->surface >= Shader::Surface::Unlit) return *item.mesh;
    const Vec3 scale = item.pose.scale;  // converts the width of a pixel there into the mesh's own units
    return item.mesh->SeenWith(size.PixelAt(item.bounds) / std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)}));
}

std::vector<MeshBatches::Batch> MeshBatches::Collect(const DrawList& list, const View& view, int pictureHeight, Order order, Alike alike,
                                                     const Choice& wanted) {
    struct Found {
        Batch batch;
        float reach;  // distance of its far end, so that the ground is drawn after the things that hide most of it
        const DrawList::Item* item;
    };
    const Frustum seen(view);
    const SeenSize size(view, pictureHeight);
    std::vector<Found> found;
    for (const DrawList::Item& item : list.Items())
        if (seen.Sees(item.bounds) && wanted(item)) {
            const float reach = Distance(item.bounds.Centre(), view.camera.position) + item.bounds.Size().Length() / 2;
            found.push_back({{&MeshOf(item, size), nullptr, 0, 1}, reach, &item});
            if (alike == Alike::MeshAndMaterial) {
                found.back().batch.material = item.material;
                found.back().batch.veil = item.veil;
            }
        }

    // 1. Solid things may be drawn in any order, so copies can be grouped. For transparent things, only one order is right.
    if (order == Order::FarToNear)
        std::ranges::sort(found, {},
                          [](const Found& f) { return std::tuple(f.batch.material->renderQueue, f.item->sortingOrder, -f.reach, f.item); });
    else
        std::ranges::sort(found, {}, [](const Found& f) { return std::tuple(f.batch.mesh, f.batch.material, f.batch.veil, f.reach); });

    // 2. Neighbours with the same mesh and material are one batch.
    std::vector<Found> batches;
    for (Found& next : found) {
        const auto looks = [](const Found& one) { return std::tuple(one.batch.mesh, one.batch.material, one.batch.veil); };
        const bool same = !batches.empty() && looks(batches.back()) == looks(next);
        if (same) {
            batches.back().batch.count++;
        } else {
            next.batch.first = poses.size();
            batches.push_back(next);
        }
        poses.push_back(Rows(next.item->pose));
        bounds.push_back(next.item->bounds);
    }

    // 3. Draw near batches first, which saves the work on whatever they hide.
    if (order == Order::NearToFar) std::ranges::sort(batches, {}, &Found::reach);
    std::vector<Batch> result;
    for (const Found& f : batches) result.push_back(f.batch);
    return result;
}
