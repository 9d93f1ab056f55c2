#pragma once

#include "engine/base/Enum.h"

// The characters of bots. A Fighter picks the weakest enemy, the others a near one. An Agressor picks and fires sooner than a Target.
// Tutorial is the learner's opponent in the battle tutorial, which only aims.
ENUM(BotBehaviours, Target, Fighter, Agressor, Tutorial)
