#include "engine/drawing/chip/MaterialText.h"

#include <sstream>

#include "engine/data/FieldType.h"
#include "engine/drawing/chip/Cubemap.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/models/ContentLines.h"

// Reads what follows the property's name: a colour, up to four numbers, or a picture and how often it repeats.
static bool ReadProperty(Material& material, const std::string& key, std::istringstream& words) {
    std::string first;
    if (!(words >> first)) return false;
    if (first[0] == '#') {
        Colour colour;
        if (!ReadColour(colour, {.text = first})) return false;
        material.Colour(key, colour);
        return true;
    }

    const std::optional<float> firstNumber = ReadNumber(first);
    std::vector<float> numbers;
    if (firstNumber) numbers.push_back(*firstNumber);
    for (std::string word; words >> word;) {
        const std::optional<float> number = ReadNumber(word);
        if (!number) return false;
        numbers.push_back(*number);
    }
    if (firstNumber) {
        numbers.resize(4);  // a material stores them like a colour
        material.Colour(key, {numbers[0], numbers[1], numbers[2], numbers[3]});
    } else if (key == "_Cube") {
        material.Cubemap(key, Cubemap::Load(first));
    } else {
        material.Texture(key, Texture::Load(first));
        if (!numbers.empty()) material.TextureScale(key, {numbers.front(), numbers.back()});  // a single number applies to both directions
    }
    return true;
}

Shared<Material> MaterialText::Read(const std::string& name, std::string_view text, const std::string& file) {
    const auto material = Shared<Material>::Make(Shader::Load("Lit"), name);
    ForEachLine(text, file, [&](const std::string& line) {
        std::istringstream words(line);
        std::string key, shader;
        words >> key;
        if (key == "shader" && std::getline(words >> std::ws, shader))  // its name may contain spaces
            material->Shader(Shader::Load(shader));
        else if (!ReadProperty(*material, key, words))
            throw LineMistake("after '" + key + "' a colour '#RRGGBB', numbers or the name of a picture were expected");
    });
    return material;
}
