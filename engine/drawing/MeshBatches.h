#pragma once

#include <functional>
#include <vector>

#include "engine/drawing/DrawList.h"

class Frustum;

// Finds what a camera sees and puts copies of a mesh with the same material together: each batch is one draw call.
class MeshBatches {
public:
    struct Batch {
        const Mesh* mesh;
        const Material* material;
        size_t first, count;  // poses
        Box bounds;           // of them all, in the world
    };
    struct PoseRows {
        float m[12];
    };
    enum class Order { NearToFar, FarToNear };
    using Choice = std::function<bool(const DrawList::Item&)>;

    void Clear() { poses.clear(); }

    // Without materials, as shadows need it, copies of a mesh always come together. `wanted` is asked only about what is seen.
    std::vector<Batch> Collect(const DrawList& list, const Frustum& seen, Vec3 eye, Order order, bool materials, const Choice& wanted);

    const std::vector<PoseRows>& Poses() const { return poses; }

private:
    std::vector<PoseRows> poses;
};
