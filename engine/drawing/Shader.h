#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/math/Vec.h"

// How a surface is drawn, and which properties its materials have. Shaders live for the whole program; compare them by address.
class Shader {
public:
    enum class Surface { Lit, Camouflaged, Unlit, Blended, Glowing };  // Blended and Glowing ones hide nothing behind them

    const std::string name;
    const Surface surface;
    const bool outlined;                                          // draws "_OutlineColor" round the vehicle, "_Outline" wide
    const std::map<std::string, Colour, std::less<>> properties;  // with their first values

    // A name that nobody defined is logged and gives "Lit".
    static const Shader* Find(std::string_view name);

    // Content may know a surface by further names. Defining a name twice keeps the first.
    static const Shader* Define(std::string name, Surface surface, bool outlined = false);

private:
    Shader(std::string name, Surface surface, bool outlined);
};
