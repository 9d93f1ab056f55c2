#pragma once

#include "engine/base/Enum.h"

// The parts of the world that have a game server of their own. A server of the region Debug is offered to no player.
ENUM(WorldRegion, Debug = -1, Europe = 0, Asia = 1)
