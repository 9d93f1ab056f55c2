#pragma once

#include <map>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "rules/CatalogueTypes.h"

class SpriteCollection;

ENUM(AtlasId, Bank = 1, ClansImages = 2, DecalIcons = 3, HangarGui = 4, PatternIcons = 5, SplashScreens = 6, BravikAdsOffers = 7,
     BattleGui = 100, Consumables = 200, CountryFlags = 201, Universal = 202, Common = 300)
ENUM(GameLocation, Hangar, Battle, Loading, Common)  // GetSceneLocation never returns Common

// Knows the interface's pictures by subject, and keeps only those in memory that the current scene needs.
class AtlasesManager : public Component {
public:
    struct Atlas {
        AtlasId id{};
        std::vector<GameLocation> locations;
        Shared<SpriteCollection> spriteCollectionData;

        bool IsPermanent() const;  // shared by hangar and battle, so it stays in memory

        // Spare: nothing calls these.
        std::vector<std::string> SpriteList() const;
    };

    static inline Ref<AtlasesManager> Instance;

    std::vector<Atlas> AtlasesList;

    static const Atlas* GetAtlasById(AtlasId id);  // null if there is none
    static Shared<SpriteCollection> GetAtlasDataById(AtlasId id);
    static Shared<SpriteCollection> GetAtlasDataByEntity(Bravik::EntityTypes kind);  // the atlas with the pictures for rewards of this kind
    static AtlasId GetAtlasIdForEntity(Bravik::EntityTypes kind);

    void LoadAtlasTexturesForLocation(GameLocation location);
    void UnloadAtlasTexturesForLocation(GameLocation location);
    static GameLocation GetSceneLocation(const std::string& sceneName);

    void WhenWoken() override;

    // Spare: nothing calls these.
    void LoadAllLocationsAtlases();

private:
    void OnSceneLoaded(std::string name) { LoadAtlasTexturesForLocation(GetSceneLocation(name)); }
    void OnSceneUnloaded(std::string name) { UnloadAtlasTexturesForLocation(GetSceneLocation(name)); }
    std::vector<Shared<SpriteCollection>> TemporaryAtlases(GameLocation location) const;
};
