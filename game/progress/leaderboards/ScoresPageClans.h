#pragma once

#include "game/progress/leaderboards/ScoresPage.h"

// A board of clans. Who could found one and is in none finds a row for that below the others.
class ScoresPageClans : public ScoresPage {
public:
    void AddItem(const Json& row) override;
    Ref<ScoresItem> Reposition() override;

private:
    Ref<ScoresItem> createClanItem;
};
