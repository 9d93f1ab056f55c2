#pragma once

#include "game/social/leaderboards/ScoresPage.h"

// A leaderboard of clans. Players who can found a clan get a row for that at the end.
class ScoresPageClans : public ScoresPage {
public:
    void AddItem(const Json& row) override;
    Ref<ScoresItem> Reposition() override;

private:
    Ref<ScoresItem> createClanItem;
};
