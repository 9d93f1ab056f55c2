#pragma once

#include "engine/base/Enum.h"

// The characters of bots. A Target doesn't look for enemies, a Fighter picks the weakest one, and an Agressor picks the nearest one and
// fires soonest. Tutorial is the learner's opponent in the battle tutorial, which only aims.
ENUM(BotBehaviours, Target, Fighter, Agressor, Tutorial)
