#pragma once

#include "engine/base/Enum.h"

// The places where an interstitial may be shown, as bit flags. OnQuit: before the game closes.
ENUM(AdsShowingMode, Nowhere = 0, BeforeBattle = 1, AfterBattle = 2, OnQuit = 4, Everywhere = 7)
