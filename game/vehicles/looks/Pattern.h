#pragma once

#include <map>
#include <string>

#include "engine/math/Vec.h"
#include "engine/objects/Coroutine.h"
#include "engine/objects/Shared.h"
#include "engine/objects/Tracked.h"
#include "game/foundation/tools/OrderedMap.h"
#include "game/vehicles/looks/PatternEntity.h"

class Texture;

// A camouflage that is ready to be painted. Its mask is loaded on first use and kept until the scene ends.
class Pattern : public Tracked {
public:
    static constexpr const char* MASK_TEX_KEY = "_MaskTex";
    static constexpr const char *COLOR_FIRST_KEY = "_Color1", *COLOR_SECOND_KEY = "_Color2", *COLOR_THIRD_KEY = "_Color3";

    explicit Pattern(Shared<PatternEntity> entity);

    int Id = 0;
    std::map<std::string, Colour> PropertyKeysToColors;
    std::map<int, Vec2> TanksToMaskScales;  // for vehicles that need their own scale

    Vec2 GetScale(int vehicleId) const;
    Task<Shared<Texture>> GetTextureMask();                               // null if it can't be loaded
    Task<Shared<Texture>> GetTextureMask(const std::string& bundleName);  // takes the bundle's full name
    void UnloadTexture() { textureMask = {}; }                            // its memory is freed once no material uses it

private:
    static Task<Shared<Texture>> LoadMask(Ref<Pattern> pattern, std::string bundleName);

    Shared<PatternEntity> entity;
    Shared<Texture> textureMask;
};

namespace GameData {
// The looks of the camouflages by id, from the content: as in their files, and ready to be painted. A camouflage that is missing here isn't
// on sale.
inline OrderedMap<int, Shared<PatternEntity>> patternEntities;
inline OrderedMap<int, Shared<Pattern>> patternTextureParams;
}
