#include "game/gui/pictures/AtlasesManager.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/objects/Scenes.h"
#include "engine/sprites/SpriteCollection.h"
#include "game/foundation/tools/DT.h"

SCENE_RECORD(AtlasesManager::Atlas, id, locations, spriteCollectionData)
SCENE_CLASS(AtlasesManager, Component, AtlasesList)

void AtlasesManager::WhenWoken() {
    if (Instance) return object.Destroy();
    Instance = this;
    object.KeepAcrossScenes();
    // The old scene is always unloaded first, so atlases that both scenes need end up in memory.
    Scenes::unloaded += {this, &AtlasesManager::OnSceneUnloaded};
    Scenes::loaded += {this, &AtlasesManager::OnSceneLoaded};
}

static bool IsUsedIn(const AtlasesManager::Atlas& atlas, GameLocation location) {
    return std::ranges::find(atlas.locations, location) != atlas.locations.end();
}

bool AtlasesManager::Atlas::IsPermanent() const {
    return IsUsedIn(*this, GameLocation::Hangar) && IsUsedIn(*this, GameLocation::Battle);
}

std::vector<std::string> AtlasesManager::Atlas::SpriteList() const {
    std::vector<std::string> names;
    for (const auto& picture : spriteCollectionData->Pictures()) names.push_back(picture.name);
    return names;
}

const AtlasesManager::Atlas* AtlasesManager::GetAtlasById(AtlasId id) {
    if (!Instance) return nullptr;
    const auto found = std::ranges::find(Instance->AtlasesList, id, &Atlas::id);
    return found == Instance->AtlasesList.end() ? nullptr : &*found;
}

Shared<SpriteCollection> AtlasesManager::GetAtlasDataById(AtlasId id) {
    const Atlas* atlas = GetAtlasById(id);
    return atlas ? atlas->spriteCollectionData : Shared<SpriteCollection>();
}

Shared<SpriteCollection> AtlasesManager::GetAtlasDataByEntity(Bravik::EntityTypes kind) {
    return GetAtlasDataById(GetAtlasIdForEntity(kind));
}

AtlasId AtlasesManager::GetAtlasIdForEntity(Bravik::EntityTypes kind) {
    switch (kind) {
        case Bravik::EntityTypes::money:
            return AtlasId::Bank;
        case Bravik::EntityTypes::consumable:
            return AtlasId::Consumables;
        case Bravik::EntityTypes::cam:
            return AtlasId::PatternIcons;
        case Bravik::EntityTypes::decal:
            return AtlasId::DecalIcons;
        default:
            return AtlasId::HangarGui;
    }
}

std::vector<Shared<SpriteCollection>> AtlasesManager::TemporaryAtlases(GameLocation location) const {
    std::vector<Shared<SpriteCollection>> found;
    for (const Atlas& atlas : AtlasesList)
        if (IsUsedIn(atlas, location) && !atlas.IsPermanent()) found.push_back(atlas.spriteCollectionData);
    return found;
}

void AtlasesManager::LoadAtlasTexturesForLocation(GameLocation location) {
    for (const auto& atlas : TemporaryAtlases(location)) atlas->ReloadTextures();
}

void AtlasesManager::UnloadAtlasTexturesForLocation(GameLocation location) {
    for (const auto& atlas : TemporaryAtlases(location)) atlas->UnloadTextures();
}

void AtlasesManager::LoadAllLocationsAtlases() {
    for (const auto& entry : EnumEntries(GameLocation{})) LoadAtlasTexturesForLocation(static_cast<GameLocation>(entry.value));
}

GameLocation AtlasesManager::GetSceneLocation(const std::string& sceneName) {
    if (sceneName == "LoadingScene") return GameLocation::Loading;
    if (sceneName.starts_with("Hangar_") || sceneName.starts_with("scnh_")) return GameLocation::Hangar;
    if (sceneName.starts_with("scnb_") || sceneName.starts_with("Battle_")) return GameLocation::Battle;
    DT::LogError("Unknown structure of scene name {0}", sceneName);
    return GameLocation::Loading;
}
