#pragma once

#include "game/foundation/tools/Json.h"

enum class MapId;

// A map in the game server's list.
struct MapInfo {
    MapInfo() = default;
    MapInfo(const Json& dict, int order);

    MapId id{};
    bool isEnabled = false;
    int mapLevel = 0;  // the level that the player must have reached
    bool isTutorialMap = false;
    int fuelRequired = 0;  // cans
    int order = 0;         // in the list

    bool IsAvailableByLevel() const;
};
