#include "engine/drawing/Shader.h"

#include <memory>

#include "engine/device/Log.h"

static std::map<std::string, std::unique_ptr<const Shader>, std::less<>>& Defined() {
    static std::map<std::string, std::unique_ptr<const Shader>, std::less<>> shaders;
    return shaders;
}

static std::map<std::string, Colour, std::less<>> PropertiesOf(Shader::Surface surface, bool outlined) {
    std::map<std::string, Colour, std::less<>> properties{{"_Color", {}}, {"_MainTex", {}}};
    if (surface == Shader::Surface::Camouflaged) properties.insert({{"_MaskTex", {}}, {"_Color1", {}}, {"_Color2", {}}, {"_Color3", {}}});
    if (outlined) properties.insert({{"_Outline", {0.04f, 0, 0, 0}}, {"_OutlineColor", {1, 0, 0, 1}}});
    return properties;
}

Shader::Shader(std::string name, Surface surface, bool outlined)
    : name(std::move(name)), surface(surface), outlined(outlined), properties(PropertiesOf(surface, outlined)) {}

const Shader* Shader::Define(std::string name, Surface surface, bool outlined) {
    auto& known = Defined()[name];
    if (!known) known.reset(new Shader(name, surface, outlined));
    return known.get();
}

const Shader* Shader::Find(std::string_view name) {
    static const Shader* const lit = [] {
        Define("Camouflaged", Surface::Camouflaged);
        Define("Camouflaged Outlined", Surface::Camouflaged, true);
        Define("Lit Outlined", Surface::Lit, true);
        Define("Unlit", Surface::Unlit);
        Define("Blended", Surface::Blended);
        Define("Glowing", Surface::Glowing);
        return Define("Lit", Surface::Lit);
    }();
    const auto found = Defined().find(name);
    if (found != Defined().end()) return found->second.get();
    Log::Error("There is no shader '" + std::string(name) + "', 'Lit' takes its place");
    return lit;
}
