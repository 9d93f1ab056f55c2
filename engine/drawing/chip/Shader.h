#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/math/Vec.h"
#include "engine/objects/Shared.h"

// How a surface is drawn, and which properties its materials have. The same name gives the same shader.
class Shader {
public:
    // From Blended on they hide nothing behind them. A Faded one is also blended by the alpha of its vertices. Vapour is the puffs of a
    // cloud, on which the sun shines as on solid things.
    enum class Surface { Lit, Reflective, Camouflaged, Unlit, Blended, Faded, Glowing, Vapour };

    const std::string name;
    const Surface surface;
    const bool outlined;                                          // draws "_OutlineColor" round the vehicle, "_Outline" wide
    const std::map<std::string, Colour, std::less<>> properties;  // with the values that they have at first

    // A name that nobody defined is logged and gives "Lit".
    static Shared<Shader> Load(std::string_view name);
    static bool Has(std::string_view name);

    // Content may know a surface by further names. Defining a name twice keeps the first.
    static Shared<Shader> Define(std::string name, Surface surface, bool outlined = false);

private:
    static std::map<std::string, Shared<Shader>, std::less<>>& Defined();
    Shader(std::string name, Surface surface, bool outlined);
};
