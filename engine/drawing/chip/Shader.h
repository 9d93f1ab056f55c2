#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/math/Vec.h"
#include "engine/objects/Shared.h"

// How a surface is drawn, and which properties its materials have. The same name gives the same shader.
class Shader {
public:
    // From Blended on, surfaces hide nothing behind them. Faded ones are also blended by the alpha of their vertices. Vapour is for
    // the puffs of a cloud, which the sun lights like solid things.
    enum class Surface { Lit, Reflective, Camouflaged, Unlit, Blended, Faded, Glowing, Vapour };

    const std::string name;
    const Surface surface;
    const bool outlined;                                          // draws "_OutlineColor" around the vehicle, "_Outline" wide
    const std::map<std::string, Colour, std::less<>> properties;  // with their initial values

    // An unknown name is logged and gives "Lit".
    static Shared<Shader> Load(std::string_view name);
    static bool Has(std::string_view name);

    // Gives a surface another name, for content. A name that is already defined keeps its meaning.
    static Shared<Shader> Define(std::string name, Surface surface, bool outlined = false);

private:
    static std::map<std::string, Shared<Shader>, std::less<>>& Defined();
    Shader(std::string name, Surface surface, bool outlined);
};
