#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/math/Pose.h"
#include "engine/models/PackedColour.h"
#include "engine/objects/Shared.h"

class Ground;

// Triangles to draw, or to collide with.
class Mesh {
public:
    struct Vertex {
        Vec3 position;
        Vec3 normal;          // of the polygon, the same at all its corners
        Vec3 outward;         // mean of the normals that meet at this point, along which outlines grow without gaps
        Vec2 texel;           // position in the texture, 0..1 from its upper left corner
        PackedColour colour;  // square root of linear light; alpha is the share of camouflage, or with the shader "Faded" the opacity
    };

    std::string name;
    std::shared_ptr<const Ground> ground;  // what the mesh was made from, if it is ground

    Mesh(std::string name, std::vector<Vertex> vertices, std::vector<uint32_t> indices);
    ~Mesh();
    Mesh(const Mesh&) = delete;

    // Loads a model's mesh: "cottage", or "medium-tank/turret" if the model has several. A missing model is logged and gives a pink box.
    static Shared<Mesh> Load(const std::string& name);

    const std::vector<Vertex>& Vertices() const { return vertices; }
    const std::vector<uint32_t>& Indices() const { return indices; }  // three for each triangle
    const Box& Bounds() const { return bounds; }

    void Replace(std::vector<Vertex> vertices, std::vector<uint32_t> indices);

    // For the renderer: this mesh, or a simpler one that looks the same when a pixel of the screen covers `pixel` units of the mesh.
    const Mesh& SeenWith(float pixel) const;

    mutable std::shared_ptr<class MeshOnChip> onChip;  // the renderer's; none until it draws the mesh, and again after each change

private:
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    Box bounds;
    mutable std::unique_ptr<class MeshLevels> levels;  // made when the mesh is first drawn small
};
