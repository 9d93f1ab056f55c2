#include "game/progress/rewards/OpenedByLevel.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/connection/MapId.h"
#include "game/foundation/options/GameData.h"
#include "game/hangar/armory/VehicleInfo.h"
#include "game/hangar/looks/DecalData.h"
#include "game/hangar/looks/PatternData.h"
#include "game/hangar/maps/MapInfo.h"
#include "game/link/texts/Localizer.h"

SCENE_CLASS(OpenedItem, Component, sprPicture, lblName)
SCENE_CLASS(OpenedByLevel, Component, mapCell, vehicleCell, patternCell, decalCell, row, interval)

static std::string PictureOf(const VehicleInfo& vehicle) {
    return vehicle.HangarShopItemSprite();
}

static std::string PictureOf(const BodykitData& bodykit) {
    return bodykit.IdString();
}

void OpenedByLevel::Show(int level) {
    // 1. A new cell for each thing.
    for (const auto& cell : cells) cell->Destroy();
    cells.clear();
    for (const auto& [id, map] : GameData::allMapsDic)
        if (map->mapLevel == level && map->isEnabled && id != MapId::random_map)
            Add(mapCell, "Map_Selection_" + ToString(id), Localizer::GetText(ToString(id)));
    AddEach(vehicleCell, GameData::vehicleInfos, level);
    AddEach(patternCell, GameData::patternInfos, level);
    AddEach(decalCell, GameData::decalInfos, level);

    // 2. About the middle.
    const float first = -interval * static_cast<float>(cells.size() - 1) / 2;
    for (size_t i = 0; i < cells.size(); ++i) cells[i]->pose.position = {first + interval * static_cast<float>(i), 0, 0};
    object.Active(!cells.empty());
}

template <class Catalogue>
void OpenedByLevel::AddEach(const Ref<SceneObject>& cell, const Catalogue& catalogue, int level) {
    for (const auto& [id, entry] : catalogue) {
        if (entry->AvailabilityLevel() != level || entry->IsHidden() || entry->IsComingSoon() || entry->IsForVip()) continue;
        if (const std::string name = entry->Description(); !name.empty()) Add(cell, PictureOf(*entry), name);
    }
}

void OpenedByLevel::Add(const Ref<SceneObject>& cell, const std::string& picture, const std::string& name) {
    const auto added = cell->Copy(row);
    const auto opened = added->Get<OpenedItem>();
    opened->sprPicture->picture = picture;
    opened->lblName->text = name;
    cells.push_back(added);
}
