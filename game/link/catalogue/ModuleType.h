#pragma once

#include "engine/base/Enum.h"

ENUM(ModuleType, None, Cannon, Reloader, Armor, Engine, Tracks)
