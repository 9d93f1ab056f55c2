#pragma once

#include "game/progress/leaderboards/ScoresItem.h"

// The last row of the clans' board, for a player who has none.
class ScoresItemCreateClan : public ScoresItem {
private:
    void OnClick() override;
};
