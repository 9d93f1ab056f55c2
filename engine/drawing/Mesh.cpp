#include "engine/drawing/Mesh.h"

#include <algorithm>
#include <cassert>
#include <cstddef>

#include "engine/content/Assets.h"
#include "engine/device/Log.h"
#include "engine/drawing/Gl.h"
#include "engine/drawing/MeshLevels.h"
#include "engine/drawing/ModelText.h"

Mesh::Mesh(std::string name, std::vector<Vertex> vertices, std::vector<uint32_t> indices) : name(std::move(name)) {
    Replace(std::move(vertices), std::move(indices));
}

using Model = std::vector<ModelText::Piece>;

static std::shared_ptr<Model> ReadModel(const std::string& name) {
    std::optional<Assets::Found> found;
    try {
        found = Assets::Read("Models/" + name, "model");  // in the resources; other bundles have it by its name alone
        if (!found) found = Assets::Read(name, "model");
        if (!found) Log::Error("There is no model '" + name + "'");
    } catch (const std::exception& error) {
        Log::Error(error.what());
    }
    return std::make_shared<Model>(found ? ModelText::Read(name, found->bytes, found->file)
                                         : ModelText::Read(name, "", ""));  // the pink box
}

Shared<Mesh> Mesh::Load(const std::string& name) {
    // The meshes of a model are read together and live as long as any of them is in use.
    static AssetCache<Model> models;
    const std::string modelName = name.substr(0, name.find('/'));
    const std::shared_ptr<Model> model = models.Get(modelName, [&] { return ReadModel(modelName); });
    for (const ModelText::Piece& piece : *model)
        if (piece.mesh->name == name) return std::shared_ptr<Mesh>(model, &*piece.mesh);
    Log::Error("The model '" + modelName + "' has no mesh '" + name + "'");
    return std::shared_ptr<Mesh>(model, &*model->front().mesh);
}

Mesh::~Mesh() {
    if (!vertexArray || context != Gl::context || !Gl::Ready()) return;
    glDeleteVertexArrays(1, &vertexArray);
    glDeleteBuffers(2, buffers);
}

void Mesh::Replace(std::vector<Vertex> newVertices, std::vector<uint32_t> newIndices) {
    assert(newIndices.size() % 3 == 0);
    assert(std::ranges::all_of(newIndices, [&](uint32_t index) { return index < newVertices.size(); }));
    vertices = std::move(newVertices);
    indices = std::move(newIndices);
    bounds = {};
    for (const Vertex& vertex : vertices) bounds.Hold(vertex.position);
    levels.reset();
    changed = true;
}

const Mesh& Mesh::SeenWith(float pixel) const {
    if (pixel < MeshLevels::FinestPixel) return *this;
    if (!levels) levels = std::make_unique<MeshLevels>(*this);
    const Mesh* simpler = levels->For(pixel);
    return simpler ? *simpler : *this;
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
        // The places are those in ShaderSources.
        auto attribute = [](GLuint place, GLint size, GLenum type, size_t offset) {
            glEnableVertexAttribArray(place);
            glVertexAttribPointer(place, size, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex), reinterpret_cast<void*>(offset));
        };
        attribute(0, 3, GL_FLOAT, offsetof(Vertex, position));
        attribute(1, 3, GL_FLOAT, offsetof(Vertex, normal));
        attribute(2, 3, GL_FLOAT, offsetof(Vertex, outward));
        attribute(3, 2, GL_FLOAT, offsetof(Vertex, texel));
        attribute(4, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, colour));
        for (GLuint row = Gl::FirstPoseRow; row < Gl::FirstPoseRow + 3; row++) {  // a pose for each copy that is drawn, from the renderer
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
