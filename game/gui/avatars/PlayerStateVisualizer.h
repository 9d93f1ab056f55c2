#pragma once

#include "engine/base/Enum.h"
#include "game/gui/avatars/StateVisualizer.h"

ENUM(PlayerVisualState, None = 1, Self = 2, Online = 4, Offline = 8, Vip = 16)  // bit flags, including None
using VisualStateOfPlayer = VisualState<PlayerVisualState>;

// The marks around a player's name or picture.
class PlayerStateVisualizer : public StateVisualizer {
public:
    PlayerVisualState playerState = PlayerVisualState::None;
    std::vector<VisualStateOfPlayer> States;

    void SetState(PlayerVisualState flags);
};
