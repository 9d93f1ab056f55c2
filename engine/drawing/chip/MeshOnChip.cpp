#include "engine/drawing/chip/MeshOnChip.h"

#include <cstddef>

#include "engine/drawing/chip/Gl.h"
#include "engine/models/Mesh.h"

unsigned MeshOnChip::HandleOf(const Mesh& mesh) {
    if (!mesh.onChip || mesh.onChip->context != Gl::context) mesh.onChip = std::make_shared<MeshOnChip>(mesh);
    return mesh.onChip->vertexArray;
}

MeshOnChip::MeshOnChip(const Mesh& mesh) : context(Gl::context) {
    // 1. Send the triangles.
    const auto& vertices = mesh.Vertices();
    const auto& indices = mesh.Indices();
    glGenVertexArrays(1, &vertexArray);
    glGenBuffers(2, buffers);
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(Mesh::Vertex)), vertices.data(), GL_STATIC_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(uint32_t)), indices.data(), GL_STATIC_DRAW);

    // 2. Describe a vertex. The locations are those in ShaderSources.
    auto attribute = [](GLuint place, GLint size, GLenum type, size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, size, type, type == GL_UNSIGNED_BYTE, sizeof(Mesh::Vertex), reinterpret_cast<void*>(offset));
    };
    attribute(0, 3, GL_FLOAT, offsetof(Mesh::Vertex, position));
    attribute(1, 3, GL_FLOAT, offsetof(Mesh::Vertex, normal));
    attribute(2, 3, GL_FLOAT, offsetof(Mesh::Vertex, outward));
    attribute(3, 2, GL_FLOAT, offsetof(Mesh::Vertex, texel));
    attribute(4, 4, GL_UNSIGNED_BYTE, offsetof(Mesh::Vertex, colour));
    for (GLuint row = Gl::FirstPoseRow; row < Gl::FirstPoseRow + 3; row++) {  // the pose of each copy, from the renderer
        glEnableVertexAttribArray(row);
        glVertexAttribDivisor(row, 1);
    }
}

MeshOnChip::~MeshOnChip() {
    if (context != Gl::context || !Gl::Ready()) return;  // a lost context takes its buffers with it
    glDeleteVertexArrays(1, &vertexArray);
    glDeleteBuffers(2, buffers);
}
