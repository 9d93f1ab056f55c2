#pragma once

#include "engine/data/Enum.h"

ENUM(WorldRegion, Debug = -1, Europe = 0, Asia = 1)
