#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class Material;
class Shader;

// Spare: gives its object and everything below it copies of their materials, so that changes don't affect other objects. Parts that shared
// a material share the copy; those tagged "IgnoreMaterial" are left alone.
class MaterialsContainer : public Component {
public:
    const std::vector<Shared<Material>>& Materials();  // the copies, made at first use
    std::vector<Shared<Material>> GetMaterials(const Shared<Shader>& shader);
    void Init();

private:
    std::vector<Shared<Material>> processMaterials;
};
