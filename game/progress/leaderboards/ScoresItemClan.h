#pragma once

#include "game/progress/leaderboards/ScoresItem.h"
#include "game/social/clans/Clan.h"

class BaseSprite;
class ClanStateVisualizer;
class ScoresMenuBehaviourClan;

class ScoresItemClan : public ScoresItem {
public:
    Ref<BaseSprite> sprClanImage;
    Ref<ClanStateVisualizer> clanStateVisualizer;  // may be missing

    void Init(const Tanks::Models::Clan& shown, int place, Ref<ScoresMenuBehaviourClan> menu);
    void UpdateData(const Tanks::Models::Clan& newer);
    bool IsHighlightedItem() override;

private:
    void OnClick() override;

    Tanks::Models::Clan clan;
    Ref<ScoresMenuBehaviourClan> scoresMenuBehaviourClan;
};
