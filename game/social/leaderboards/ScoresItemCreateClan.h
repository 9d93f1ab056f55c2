#pragma once

#include "game/social/leaderboards/ScoresItem.h"

// The last row of the clans' leaderboard, for players without a clan. It opens the page where they can found one.
class ScoresItemCreateClan : public ScoresItem {
private:
    void OnClick() override;
};
