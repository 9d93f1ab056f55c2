#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class Material;
class Shader;

// Spare: gives its object and all below it copies of their materials, to change without anybody else's looks changing. Parts that
// had one material share one copy; those tagged "IgnoreMaterial" are left alone.
class MaterialsContainer : public Component {
public:
    const std::vector<Shared<Material>>& Materials();  // the copies, made at first use
    std::vector<Shared<Material>> GetMaterials(const Shared<Shader>& shader);
    void Init();

private:
    std::vector<Shared<Material>> processMaterials;
};
