#pragma once

#include <string>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Shared.h"

// How a camouflage looks: the mask that lies over the vehicle, and the mask's colours. content/README.md describes the file.
struct PatternEntity {
    static constexpr const char* assetType = "json";
    static Shared<PatternEntity> Load(const std::string& name);  // logs an error and returns null if it can't be used

    struct PropertyKeyColorPair {
        std::string propertyKey;
        Colour color;
    };
    struct VehicleMaskScalePair {
        int vehicleId = 0;
        Vec2 scale{1, 1};
    };

    std::string name;  // of the asset; ends in the id
    int Id = 0;
    std::string maskPropertyKey = "_MaskTex";
    std::string texturePath;
    std::vector<PropertyKeyColorPair> colors{{"_Color1", {}}, {"_Color2", {}}, {"_Color3", {}}};
    Vec2 scale{1, 1};
    std::vector<VehicleMaskScalePair> scales;  // for vehicles that need their own

    int ParsedId() const;  // throws std::invalid_argument if the name doesn't end in digits
};
