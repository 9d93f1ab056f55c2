#pragma once

#include <span>
#include <utility>
#include <vector>

#include "engine/models/Mesh.h"

// Surfaces of two parts that lie in one plane, such as those of a pillar and its wall, flicker because neither is in front. This raises the
// later part a little there, like a last coat of paint.
class FlushFaces {
public:
    void BeginPart() { part++; }
    void Add(size_t firstVertex, size_t vertices) { faces.push_back({firstVertex, vertices, part}); }  // of a flat, convex face
    void Raise(std::vector<Mesh::Vertex>& vertices) const;

private:
    struct Face {
        size_t first, count;  // of its corners
        int part;
    };
    using Cover = std::pair<size_t, size_t>;  // the later face, and an earlier one that it lies on

    std::vector<Cover> FindCovers(std::span<const Mesh::Vertex> vertices, float margin) const;
    // Where other faces of the same part meet this one, their corners move along, so that no crack opens.
    void Lift(size_t face, float height, std::span<const Mesh::Vertex> before, std::vector<Mesh::Vertex>& vertices) const;

    std::vector<Face> faces;
    int part = 0;
};
