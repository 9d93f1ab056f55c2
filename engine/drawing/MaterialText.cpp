#include "engine/drawing/MaterialText.h"

#include <charconv>
#include <sstream>

#include "engine/drawing/ContentLines.h"
#include "engine/drawing/PackedColour.h"
#include "engine/drawing/Texture.h"

static bool ReadColour(const std::string& word, Colour& colour) {
    unsigned rgb = 0;
    const auto [end, error] = std::from_chars(word.data() + 1, word.data() + word.size(), rgb, 16);
    if (word.size() != 7 || error != std::errc() || end != word.data() + word.size()) return false;
    colour = FromHex(rgb);
    return true;
}

// What stands behind the property's name: a colour, up to four numbers, or a picture with how often it repeats.
static bool ReadProperty(Material& material, const std::string& key, std::istringstream& values) {
    std::string word;
    if (!(values >> word)) return false;
    Colour colour{0, 0, 0, 0};
    if (word[0] == '#') {
        if (!ReadColour(word, colour)) return false;
        material.Colour(key, colour);
        return true;
    }

    values.clear();
    std::istringstream first(word);
    if (first >> colour.r) {
        values >> colour.g >> colour.b >> colour.a;
        material.Colour(key, colour);
        return true;
    }

    Vec2 scale{1, 1};
    if (values >> scale.x && !(values >> scale.y)) scale.y = scale.x;
    material.Texture(key, Texture::Load(word));
    material.TextureScale(key, scale);
    return true;
}

Shared<Material> MaterialText::Read(const std::string& name, std::string_view text, const std::string& file) {
    const auto material = Shared<Material>::Make(Shader::Load("Lit"), name);
    ForEachLine(text, file, [&](const std::string& line) {
        std::istringstream words(line);
        std::string key, shader;
        words >> key;
        if (key == "shader" && std::getline(words >> std::ws, shader))  // its name may have blanks
            material->Shader(Shader::Load(shader));
        else if (!ReadProperty(*material, key, words))
            throw LineMistake("after '" + key + "' a colour '#RRGGBB', numbers or the name of a picture were expected");
    });
    return material;
}
