#pragma once

class Mesh;

// A mesh's triangles on the graphics chip.
class MeshOnChip {
public:
    // The OpenGL name of the mesh's vertex array. The mesh is sent when it is first drawn, and again after a change.
    static unsigned HandleOf(const Mesh& mesh);

    explicit MeshOnChip(const Mesh& mesh);
    ~MeshOnChip();
    MeshOnChip(const MeshOnChip&) = delete;

private:
    unsigned vertexArray = 0, buffers[2] = {};  // vertices, indices
    const int context;                          // Gl::context when they were made
};
