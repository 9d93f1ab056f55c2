#pragma once

#include "engine/data/Enum.h"

// Videos that players watch for a reward. There is no network to show any yet.
namespace RewardedVideoController {
ENUM(State, Idle, ModuleDelivery, AfterBattle)

inline void BtnAfterBattleScreenOnClick() {}  // Stand-in: its button is never shown
inline bool ServiceHasAds() {
    return false;
}
}
