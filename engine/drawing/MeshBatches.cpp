#include "engine/drawing/MeshBatches.h"

#include <algorithm>

#include "engine/drawing/Frustum.h"
#include "engine/drawing/Material.h"

static MeshBatches::PoseRows Rows(const Pose& pose) {
    const Vec3 x = pose.rotation.Right() * pose.scale.x, y = pose.rotation.Up() * pose.scale.y, z = pose.rotation.Forward() * pose.scale.z;
    const Vec3 at = pose.position;
    return {{x.x, y.x, z.x, at.x, x.y, y.y, z.y, at.y, x.z, y.z, z.z, at.z}};
}

std::vector<MeshBatches::Batch> MeshBatches::Collect(const DrawList& list, const Frustum& seen, Vec3 eye, Order order, bool materials,
                                                     const Choice& wanted) {
    struct Found {
        Batch batch;
        int sortingOrder;
        float reach;  // distance of its far end: so the ground, which most things hide, comes after them
        const Pose* pose;
    };
    std::vector<Found> found;
    for (const DrawList::Item& item : list.Items())
        if (seen.Sees(item.bounds) && wanted(item)) {
            const float reach = Distance(item.bounds.Centre(), eye) + item.bounds.Size().Length() / 2;
            found.push_back({{item.mesh, materials ? item.material : nullptr, 0, 1, item.bounds}, item.sortingOrder, reach, &item.pose});
        }

    // 1. Solid things come in any order, so copies can stand together. What shines through has one order only.
    if (order == Order::FarToNear)
        std::ranges::sort(found, {},
                          [](const Found& f) { return std::tuple(f.batch.material->renderQueue, f.sortingOrder, -f.reach, f.pose); });
    else
        std::ranges::sort(found, {}, [](const Found& f) { return std::tuple(f.batch.mesh, f.batch.material, f.reach); });

    // 2. Neighbours with the same mesh and material are one batch.
    std::vector<Found> batches;
    for (Found& next : found) {
        const bool same =
            !batches.empty() && batches.back().batch.mesh == next.batch.mesh && batches.back().batch.material == next.batch.material;
        if (same) {
            batches.back().batch.count++;
            batches.back().batch.bounds.Hold(next.batch.bounds);
        } else {
            next.batch.first = poses.size();
            batches.push_back(next);
        }
        poses.push_back(Rows(*next.pose));
    }

    // 3. Near batches first: they save the work on what they hide.
    if (order == Order::NearToFar) std::ranges::sort(batches, {}, &Found::reach);
    std::vector<Batch> result;
    for (const Found& f : batches) result.push_back(f.batch);
    return result;
}
