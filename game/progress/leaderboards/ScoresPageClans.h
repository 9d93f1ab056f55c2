#pragma once

#include "game/progress/leaderboards/ScoresPage.h"

class ScoresPageClans : public ScoresPage {
public:
    void AddItem(const Json& row) override;
    Ref<ScoresItem> Reposition() override;

private:
    Ref<ScoresItem> createClanItem;
};
