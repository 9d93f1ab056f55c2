#pragma once

#include "engine/data/Enum.h"

ENUM(BotBehaviours, Target, Fighter, Agressor, Tutorial)
