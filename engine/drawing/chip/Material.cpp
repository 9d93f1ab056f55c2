#include "engine/drawing/chip/Material.h"

#include "engine/content/Assets.h"
#include "engine/device/Log.h"
#include "engine/drawing/chip/MaterialText.h"

Material::Material(Shared<::Shader> shader, std::string name) : name(std::move(name)), shader(std::move(shader)) {}

bool Material::Has(std::string_view key) const {
    return shader->properties.contains(key);
}

bool Material::Sets(std::string_view key) const {
    return values.contains(key);
}

float Material::Float(std::string_view key) const {
    return Colour(key).r;
}
void Material::Float(std::string_view key, float value) {
    Colour(key, {value, 0, 0, 0});
}

::Colour Material::Colour(std::string_view key) const {
    if (const auto own = values.find(key); own != values.end()) return own->second;
    const auto usual = shader->properties.find(key);
    return usual == shader->properties.end() ? ::Colour{0, 0, 0, 0} : usual->second;
}
void Material::Colour(std::string_view key, ::Colour value) {
    values[std::string(key)] = value;
}

const std::vector<::Colour>& Material::Vectors(std::string_view key) const {
    static const std::vector<::Colour> none;
    const auto found = vectors.find(key);
    return found == vectors.end() ? none : found->second;
}
void Material::Vectors(std::string_view key, std::vector<::Colour> value) {
    vectors[std::string(key)] = std::move(value);
}

const Material::Picture& Material::PictureOf(std::string_view key) const {
    static const Picture none;
    const auto found = pictures.find(key);
    return found == pictures.end() ? none : found->second;
}

const Shared<::Texture>& Material::Texture(std::string_view key) const {
    return PictureOf(key).texture;
}
void Material::Texture(std::string_view key, Shared<::Texture> value) {
    pictures[std::string(key)].texture = std::move(value);
}

const Shared<::Cubemap>& Material::Cubemap(std::string_view key) const {
    return PictureOf(key).cubemap;
}
void Material::Cubemap(std::string_view key, Shared<::Cubemap> value) {
    pictures[std::string(key)].cubemap = std::move(value);
}

Vec2 Material::TextureOffset(std::string_view key) const {
    return PictureOf(key).offset;
}
void Material::TextureOffset(std::string_view key, Vec2 value) {
    pictures[std::string(key)].offset = value;
}

Vec2 Material::TextureScale(std::string_view key) const {
    return PictureOf(key).scale;
}
void Material::TextureScale(std::string_view key, Vec2 value) {
    pictures[std::string(key)].scale = value;
}

void Material::CopyPropertiesFrom(const Material& other) {
    values = other.values;
    vectors = other.vectors;
    pictures = other.pictures;
}

Shared<Material> Material::Load(const std::string& name) {
    static AssetCache<Material> materials;
    return materials.Get(name, [&]() -> std::shared_ptr<Material> {
        try {
            auto found = Assets::Read("Materials/" + name, "material");  // its path in the resources; in other bundles, the name alone
            if (!found) found = Assets::Read(name, "material");
            if (found) return MaterialText::Read(name.substr(name.find(':') + 1), found->bytes, found->file).Pointer();
        } catch (const std::exception& error) {
            Log::Error(error.what());
        }
        if (name.find(':') != std::string::npos) return nullptr;
        if (!::Shader::Has(name)) Log::Error("There is no material '" + name + "'");
        return std::make_shared<Material>(::Shader::Load(::Shader::Has(name) ? name : "Lit"), name);
    });
}
