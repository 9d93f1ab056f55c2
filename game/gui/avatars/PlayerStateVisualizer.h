#pragma once

#include "engine/base/Enum.h"
#include "game/gui/avatars/StateVisualizer.h"

// Bit flags. None is one, too, so that a rule can ask for it.
ENUM(PlayerVisualState, None = 1, Self = 2, Online = 4, Offline = 8, Vip = 16)
using VisualStateOfPlayer = VisualState<PlayerVisualState>;

// The marks around a player's name or picture.
class PlayerStateVisualizer : public StateVisualizer {
public:
    PlayerVisualState playerState = PlayerVisualState::None;  // spare: the flags last set
    std::vector<VisualStateOfPlayer> States;

    void SetState(PlayerVisualState flags);
};
