#include "game/vehicles/looks/Pattern.h"

#include "engine/drawing/chip/Texture.h"
#include "engine/objects/Scenes.h"
#include "game/foundation/tools/DT.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/vehicles/looks/PatternEntity.h"

Pattern::Pattern(Shared<PatternEntity> looks) : Id(looks->Id), entity(std::move(looks)) {
    for (const auto& [key, color] : entity->colors) PropertyKeysToColors.emplace(key, color);
    for (const auto& [vehicleId, scale] : entity->scales) TanksToMaskScales[vehicleId] = scale;
    if (entity->texturePath.empty()) DT::LogError("Texture mask of pattern {0} not found!", entity->name);
    Scenes::unloaded += {this, &Pattern::UnloadTexture};
}

Vec2 Pattern::GetScale(int vehicleId) const {
    const auto own = TanksToMaskScales.find(vehicleId);
    return own == TanksToMaskScales.end() ? entity->scale : own->second;
}

Task<Shared<Texture>> Pattern::GetTextureMask() {
    return GetTextureMask(HelpTools::GameBundle("patterns"));
}

Task<Shared<Texture>> Pattern::GetTextureMask(const std::string& bundleName) {
    return LoadMask(this, bundleName);
}

Task<Shared<Texture>> Pattern::LoadMask(Ref<Pattern> pattern, std::string bundleName) {
    const std::string& path = pattern->entity->texturePath;
    if (pattern->textureMask || path.empty()) co_return pattern->textureMask;

    const std::string file = path.substr(path.rfind('/') + 1);
    auto mask = co_await ContentBundles::ContentBundleManager::LoadAssetAsync<Texture>(bundleName, file.substr(0, file.find('.')));
    if (pattern) pattern->textureMask = mask;
    co_return mask;
}
