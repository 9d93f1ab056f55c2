#pragma once

#include <functional>
#include <span>
#include <vector>

#include "engine/drawing/DrawList.h"

struct View;

// Finds what a camera sees and puts copies of a mesh with the same material together: each batch is one draw call.
class MeshBatches {
public:
    struct Batch {
        const Mesh* mesh;
        const Material* material;  // null where only the mesh is alike
        size_t first, count;       // poses
        DrawList::Veil veil = {};
    };
    struct PoseRows {
        float m[12];
    };
    enum class Order { NearToFar, FarToNear };   // the second sorts by material, too, so it needs MeshAndMaterial
    enum class Alike { Mesh, MeshAndMaterial };  // what the copies in one batch have in common
    using Choice = std::function<bool(const DrawList::Item&)>;

    void Clear() {
        poses.clear();
        bounds.clear();
    }

    // `wanted` is asked only about what is seen. What comes out small in a picture of that height, in pixels, gets a simpler mesh.
    std::vector<Batch> Collect(const DrawList& list, const View& view, int pictureHeight, Order order, Alike alike, const Choice& wanted);

    const std::vector<PoseRows>& Poses() const { return poses; }
    std::span<const Box> Bounds(const Batch& batch) const { return std::span(bounds).subspan(batch.first, batch.count); }  // in the world

private:
    std::vector<PoseRows> poses;
    std::vector<Box> bounds;  // one for each pose
};
