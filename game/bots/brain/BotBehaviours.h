#pragma once

#include "engine/base/Enum.h"

// The characters of bots: a Target looks for nobody, a Fighter goes for the weakest enemy, an Agressor for the nearest one and fires
// soonest. The learner's opponent in the battle tutorial only aims.
ENUM(BotBehaviours, Target, Fighter, Agressor, Tutorial)
