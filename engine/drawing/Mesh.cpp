#include "engine/drawing/Mesh.h"

#include <cstddef>

#include "engine/drawing/Gl.h"

Mesh::Mesh(std::string name, std::vector<Vertex> vertices, std::vector<uint32_t> indices) : name(std::move(name)) {
    Replace(std::move(vertices), std::move(indices));
}

Mesh::~Mesh() {
    if (!vertexArray || context != Gl::context || !Gl::Ready()) return;
    glDeleteVertexArrays(1, &vertexArray);
    glDeleteBuffers(2, buffers);
}

void Mesh::Replace(std::vector<Vertex> newVertices, std::vector<uint32_t> newIndices) {
    vertices = std::move(newVertices);
    indices = std::move(newIndices);
    bounds = {};
    for (const Vertex& vertex : vertices) bounds.Hold(vertex.position);
    changed = true;
}

unsigned Mesh::Handle() const {
    // 1. A lost context takes its buffers with it.
    if (context != Gl::context) vertexArray = 0;
    if (vertexArray && !changed) return vertexArray;

    // 2. Describe a vertex once.
    if (!vertexArray) {
        glGenVertexArrays(1, &vertexArray);
        glGenBuffers(2, buffers);
        glBindVertexArray(vertexArray);
        glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
        auto attribute = [](GLuint place, GLint size, GLenum type, size_t offset) {
            glEnableVertexAttribArray(place);
            glVertexAttribPointer(place, size, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex), reinterpret_cast<void*>(offset));
        };
        attribute(0, 3, GL_FLOAT, offsetof(Vertex, position));
        attribute(1, 3, GL_FLOAT, offsetof(Vertex, normal));
        attribute(2, 3, GL_FLOAT, offsetof(Vertex, outward));
        attribute(3, 2, GL_FLOAT, offsetof(Vertex, texel));
        attribute(4, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, colour));
        for (GLuint row = Gl::FirstPoseRow; row < Gl::FirstPoseRow + 3; row++) {  // the renderer fills them
            glEnableVertexAttribArray(row);
            glVertexAttribDivisor(row, 1);
        }
    }

    // 3. Send the triangles.
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(Vertex)), vertices.data(), GL_STATIC_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(uint32_t)), indices.data(), GL_STATIC_DRAW);
    context = Gl::context;
    changed = false;
    return vertexArray;
}
