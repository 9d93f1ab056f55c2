#pragma once

#include "game/progress/leaderboards/ScoresItem.h"

// The last row of the clans' board, for a player without a clan: it opens the page on which he can found one.
class ScoresItemCreateClan : public ScoresItem {
private:
    void OnClick() override;
};
