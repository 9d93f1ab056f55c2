#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/chip/Shader.h"

class Cubemap;
class Texture;

// What a surface looks like: a shader and the values of its properties.
//
// "_Color" is the tint and "_MainTex" the texture. The red, green and blue of "_MaskTex" are the shares of the camouflage colours
// "_Color1", "_Color2" and "_Color3". "_Outline" and "_OutlineColor" mark a vehicle, and "_Cube" is what a reflective surface mirrors. A
// property that the shader doesn't have is kept, but has no effect.
class Material {
public:
    std::string name;
    int renderQueue = 2000;  // transparent surfaces with a higher value are drawn later; solid ones ignore it

    explicit Material(Shared<::Shader> shader, std::string name = {});
    explicit Material(const char* shader) : Material(::Shader::Load(shader)) {}

    // Reads "name.material" (content/models/README.md shows one). Without such a file, it is a plain material with the shader of that name.
    // "bundle:name" looks only in that bundle, and gives none if it isn't there.
    static Shared<Material> Load(const std::string& name);

    const Shared<::Shader>& Shader() const { return shader; }
    void Shader(Shared<::Shader> value) { shader = std::move(value); }
    bool Has(std::string_view key) const;  // whether the shader has it

    // Whether things behind the surface can be seen, too.
    bool ShinesThrough() const { return shader->surface >= ::Shader::Surface::Blended; }
    bool Sets(std::string_view key) const;  // whether the material itself sets this colour or number

    float Float(std::string_view key) const;
    void Float(std::string_view key, float value);
    ::Colour Colour(std::string_view key) const;  // also any vector of four
    void Colour(std::string_view key, ::Colour value);
    const std::vector<::Colour>& Vectors(std::string_view key) const;
    const Shared<::Texture>& Texture(std::string_view key) const;
    void Texture(std::string_view key, Shared<::Texture> value);
    const Shared<::Cubemap>& Cubemap(std::string_view key) const;
    void Cubemap(std::string_view key, Shared<::Cubemap> value);
    Vec2 TextureOffset(std::string_view key) const;
    void TextureOffset(std::string_view key, Vec2 value);
    Vec2 TextureScale(std::string_view key) const;
    void TextureScale(std::string_view key, Vec2 value);

    void CopyPropertiesFrom(const Material& other);

    // Spare: nothing calls these.
    void Vectors(std::string_view key, std::vector<::Colour> value);

private:
    struct Picture {
        Shared<::Texture> texture;
        Shared<::Cubemap> cubemap;
        Vec2 offset, scale{1, 1};
    };
    const Picture& PictureOf(std::string_view key) const;

    template <class T>
    using Properties = std::map<std::string, T, std::less<>>;

    Shared<::Shader> shader;
    Properties<::Colour> values;  // a single number is the red of a colour
    Properties<std::vector<::Colour>> vectors;
    Properties<Picture> pictures;
};
