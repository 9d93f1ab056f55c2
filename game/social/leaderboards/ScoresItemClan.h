#pragma once

#include "game/link/profile/Clan.h"
#include "game/social/leaderboards/ScoresItem.h"

class BaseSprite;
class ClanStateVisualizer;
class ScoresMenuBehaviourClan;

// A clan's row on a leaderboard.
class ScoresItemClan : public ScoresItem {
public:
    Ref<BaseSprite> sprClanImage;
    Ref<ClanStateVisualizer> clanStateVisualizer;  // may be missing

    void Init(const Tanks::Models::Clan& shown, int place, Ref<ScoresMenuBehaviourClan> menu);
    void UpdateData(const Tanks::Models::Clan& newer);  // shows its emblem, and whether it is the player's clan; place and score stay
    bool IsHighlightedItem() const override;

private:
    void OnClick() override;

    Tanks::Models::Clan clan;
    Ref<ScoresMenuBehaviourClan> scoresMenuBehaviourClan;
};
