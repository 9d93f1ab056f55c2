#pragma once

class Mesh;

// The triangles of a mesh as the graphics chip has them.
class MeshOnChip {
public:
    // The chip's name of the vertex array. A mesh is sent when it is first drawn, and again after a change.
    static unsigned HandleOf(const Mesh& mesh);

    explicit MeshOnChip(const Mesh& mesh);
    ~MeshOnChip();
    MeshOnChip(const MeshOnChip&) = delete;

private:
    unsigned vertexArray = 0, buffers[2] = {};  // vertices, indices
    const int context;                          // Gl::context when they were made
};
