#pragma once

#include "engine/base/Enum.h"

// Regions with their own game server. Players are never offered a Debug server.
ENUM(WorldRegion, Debug = -1, Europe = 0, Asia = 1)
