#pragma once

#include "engine/base/Enum.h"
#include "game/gui/avatars/StateVisualizer.h"

ENUM(ClanVisualState, None = 1, Self = 2)  // bit flags, including None. Self: the player's own clan
using VisualStateOfClan = VisualState<ClanVisualState>;

// The marks around a clan's row.
class ClanStateVisualizer : public StateVisualizer {
public:
    ClanVisualState clanState = ClanVisualState::None;
    std::vector<VisualStateOfClan> States;  // which marks are shown in which state

    void SetState(ClanVisualState flags);
};
