#include "engine/models/Mesh.h"

#include <algorithm>
#include <cassert>

#include "engine/content/Assets.h"
#include "engine/device/Log.h"
#include "engine/models/MeshLevels.h"
#include "engine/models/ModelText.h"

Mesh::Mesh(std::string name, std::vector<Vertex> vertices, std::vector<uint32_t> indices) : name(std::move(name)) {
    Replace(std::move(vertices), std::move(indices));
}

Mesh::~Mesh() = default;

using Model = std::vector<ModelText::Piece>;

static std::shared_ptr<Model> ReadModel(const std::string& name) {
    std::optional<Assets::Found> found;
    try {
        found = Assets::Read("Models/" + name, "model");  // its path in the resources; in other bundles, the name alone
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

void Mesh::Replace(std::vector<Vertex> newVertices, std::vector<uint32_t> newIndices) {
    assert(newIndices.size() % 3 == 0);
    assert(std::ranges::all_of(newIndices, [&](uint32_t index) { return index < newVertices.size(); }));
    vertices = std::move(newVertices);
    indices = std::move(newIndices);
    bounds = {};
    for (const Vertex& vertex : vertices) bounds.Hold(vertex.position);
    levels.reset();
    onChip.reset();
}

const Mesh& Mesh::SeenWith(float pixel) const {
    if (pixel < MeshLevels::FinestPixel) return *this;
    if (!levels) levels = std::make_unique<MeshLevels>(*this);
    const Mesh* simpler = levels->For(pixel);
    return simpler ? *simpler : *this;
}
