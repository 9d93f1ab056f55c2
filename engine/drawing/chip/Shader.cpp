#include "engine/drawing/chip/Shader.h"

#include "engine/device/Log.h"

using Properties = std::map<std::string, Colour, std::less<>>;

static Properties PropertiesOf(std::string_view name, Shader::Surface surface, bool outlined) {
    Properties properties{{"_Color", {}}, {"_MainTex", {}}};
    if (surface == Shader::Surface::Camouflaged) properties.insert({{"_MaskTex", {}}, {"_Color1", {}}, {"_Color2", {}}, {"_Color3", {}}});
    if (surface == Shader::Surface::Reflective) properties.insert({{"_Cube", {}}, {"_Reflection", {0.5f, 0, 0, 0}}});
    if (outlined) properties.insert({{"_Outline", {0.04f, 0, 0, 0}}, {"_OutlineColor", {1, 0, 0, 1}}});
    if (name == "Waves") properties.insert({"_Array", {}});
    if (name == "Hidden/Scan") properties.insert({{"_Intensity", {}}, {"_Distance", {}}, {"_Size", {}}, {"_ScanColor", {}}});
    return properties;
}

Shader::Shader(std::string name, Surface surface, bool outlined)
    : name(std::move(name)), surface(surface), outlined(outlined), properties(PropertiesOf(this->name, surface, outlined)) {}

std::map<std::string, Shared<Shader>, std::less<>>& Shader::Defined() {
    static std::map<std::string, Shared<Shader>, std::less<>> shaders = [] {
        std::map<std::string, Shared<Shader>, std::less<>> first;
        auto add = [&](const char* name, Surface surface, bool outlined = false) {
            first[name] = std::shared_ptr<Shader>(new Shader(name, surface, outlined));
        };
        add("Lit", Surface::Lit);
        add("Lit Outlined", Surface::Lit, true);
        add("Camouflaged", Surface::Camouflaged);
        add("Camouflaged Outlined", Surface::Camouflaged, true);
        add("Reflective", Surface::Reflective);
        add("Vapour", Surface::Vapour);
        add("Unlit", Surface::Unlit);
        add("Blended", Surface::Blended);
        add("Faded", Surface::Faded);
        add("Glowing", Surface::Glowing);
        add("Waves", Surface::Glowing);
        add("Hidden/Scan", Surface::Unlit);         // for a camera's image pass
        add("Additive_Distort", Surface::Glowing);  // for cracked glass; its "_BumpAmt" has no effect

        // The names that vehicles' materials use, and those that the game switches to while a vehicle has an outline.
        add("Mobile/Bumped Specular - 3 Color RGBMask NoAlpha", Surface::Camouflaged);
        add("Mobile/Bumped Specular Emiss - 3 Color RGBMask NoAlpha", Surface::Camouflaged);
        add("Mobile/Bumped Specular - 3ColorRGBMaskNoAlphaOutline", Surface::Camouflaged, true);
        add("Mobile/Diffuse - ColoredMask AlphaMaskNoAlpha Outline", Surface::Lit, true);
        return first;
    }();
    return shaders;
}

Shared<Shader> Shader::Define(std::string name, Surface surface, bool outlined) {
    auto& known = Defined()[name];
    if (!known) known = std::shared_ptr<Shader>(new Shader(name, surface, outlined));
    return known;
}

bool Shader::Has(std::string_view name) {
    return Defined().contains(name);
}

Shared<Shader> Shader::Load(std::string_view name) {
    if (const auto found = Defined().find(name); found != Defined().end()) return found->second;
    Log::Error("There is no shader '" + std::string(name) + "', 'Lit' takes its place");
    return Defined().find("Lit")->second;
}
