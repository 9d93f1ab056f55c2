#pragma once

#include <vector>

#include "game/foundation/tools/Json.h"

class JsonPrefs;

// Readers for the sections that both full copies and changes contain. Each replaces its part of the profile, whatever verb its name begins
// with. A missing section is passed as null.
namespace ProfileInfo {
void GetVehiclesFromDict(const Json* tanks);
void GetDoubleExpVehiclesList(const Json* list);
void ParseKits(const Json* kits);
void GetSocialActivity(const Json* list);
void SetGameMode(const JsonPrefs& profile);
void TakeInitialAcceleration(const JsonPrefs& profile);  // the device's neutral position, for steering by tilt
void LoadInventory(const Json* consumables);
std::vector<int> ReadPanel(const Json* list, int places);  // -1 for an empty place
void LoadConsumableInventoryPanelItemsFromDict(const Json* list);
void LoadSuperWeaponsInventoryPanelItemsFromDict(const Json* list);
void LoadRoulettParamsFromDict(const Json* wheel);
void LoadAdsParametersFromDic(const Json* ads);
void LoadTutorials(const Json* tutorials);
void LoadBravikOffers(const Json* offers);
}
