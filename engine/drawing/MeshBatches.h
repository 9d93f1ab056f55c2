#pragma once

#include <functional>
#include <span>
#include <vector>

#include "engine/drawing/DrawList.h"

struct View;

// Finds what a camera sees and groups copies of a mesh with the same material. Each batch is one draw call.
class MeshBatches {
public:
    struct Batch {
        const Mesh* mesh;
        const Material* material;  // null if the copies share only the mesh
        size_t first, count;       // poses
        DrawList::Veil veil = {};
    };
    struct PoseRows {
        float m[12];
    };
    enum class Order { NearToFar, FarToNear };   // FarToNear also sorts by material, so it needs MeshAndMaterial
    enum class Alike { Mesh, MeshAndMaterial };  // what the copies in one batch have in common
    using Choice = std::function<bool(const DrawList::Item&)>;

    void Clear() {
        poses.clear();
        bounds.clear();
    }

    // `wanted` is called only for things in view. Things that are small in a picture of `pictureHeight` pixels get a simpler mesh.
    std::vector<Batch> Collect(const DrawList& list, const View& view, int pictureHeight, Order order, Alike alike, const Choice& wanted);

    const std::vector<PoseRows>& Poses() const { return poses; }
    std::span<const Box> Bounds(const Batch& batch) const { return std::span(bounds).subspan(batch.first, batch.count); }  // in the world

private:
    std::vector<PoseRows> poses;
    std::vector<Box> bounds;  // one for each pose
};
