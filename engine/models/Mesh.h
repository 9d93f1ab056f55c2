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
        Vec3 normal;          // flat: all corners of a polygon have the same
        Vec3 outward;         // mean of the normals that meet at this point; outlines grow along it without gaps
        Vec2 texel;           // place in the picture, 0..1 from its upper left corner
        PackedColour colour;  // square root of linear light; alpha is the share of camouflage, or with the shader "Faded" the opacity
    };

    std::string name;
    std::shared_ptr<const Ground> ground;  // from which it was made; none for what isn't ground

    Mesh(std::string name, std::vector<Vertex> vertices, std::vector<uint32_t> indices);
    ~Mesh();
    Mesh(const Mesh&) = delete;

    // Of a model: "cottage", or "medium-tank/turret" where it has several. A missing one is logged and gives a pink box.
    static Shared<Mesh> Load(const std::string& name);

    const std::vector<Vertex>& Vertices() const { return vertices; }
    const std::vector<uint32_t>& Indices() const { return indices; }  // three a triangle
    const Box& Bounds() const { return bounds; }

    void Replace(std::vector<Vertex> vertices, std::vector<uint32_t> indices);

    // For the renderer: this mesh, or a simpler one that looks the same where a pixel of the screen covers `pixel` units of the mesh.
    const Mesh& SeenWith(float pixel) const;

    mutable std::shared_ptr<class MeshOnChip> onChip;  // the renderer's; none until it draws the mesh, and after each change

private:
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    Box bounds;
    mutable std::unique_ptr<class MeshLevels> levels;  // made when it is first seen small
};
