#include <algorithm>

#include "game/foundation/tools/DT.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/PatternData.h"
#include "game/startup/Loading.h"
#include "game/vehicles/looks/Pattern.h"
#include "game/vehicles/looks/PatternEntity.h"

// Matches the camouflages that the game server sells with their looks in the content.
Task<> Loading::LoadPatternEntitiesFromBundles() {
    if (GameData::patternInfos.empty()) co_return;  // none is on sale
    DT::Log("[PatternStorage] Load patterns from bundle");
    const auto entities = co_await ContentBundles::ContentBundleManager::LoadAllGameAssetsAsync<PatternEntity>("patterns");

    // This scene may be gone by now, but nothing below needs it.
    GameData::patternEntities.clear();
    GameData::patternTextureParams.clear();
    GameData::patternsSortedByPosition.clear();
    for (const auto& entity : entities) {
        const auto sold = GameData::patternInfos.find(entity->Id);
        if (sold == GameData::patternInfos.end()) {
            DT::LogError("GameData.patternInfos doesnt contain pattern with id <{0}>. Skip it!", entity->Id);
        } else if (GameData::patternEntities.contains(entity->Id)) {
            DT::LogError("There are two patterns with id <{0}>", entity->Id);
        } else {
            GameData::patternEntities[entity->Id] = entity;
            GameData::patternTextureParams[entity->Id] = Shared<Pattern>::Make(entity);
            GameData::patternsSortedByPosition.push_back(sold->second);
        }
    }
    std::ranges::stable_sort(GameData::patternsSortedByPosition, {}, [](const auto& pattern) { return pattern->position; });
    DT::Log("[PatternStorage] Loaded {0} patterns", GameData::patternEntities.size());
}
