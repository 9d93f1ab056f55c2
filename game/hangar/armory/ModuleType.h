#pragma once

#include "engine/data/Enum.h"

ENUM(ModuleType, None, Cannon, Reloader, Armor, Engine, Tracks)
