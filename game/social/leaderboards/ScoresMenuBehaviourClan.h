#pragma once

#include "game/link/profile/Clan.h"
#include "game/social/leaderboards/ScoresMenuBehaviour.h"

// The context menu of a clan's row on the leaderboard.
class ScoresMenuBehaviourClan : public ScoresMenuBehaviour {
public:
    void ShowContextMenu(const Ref<ClickableItem>& clickedItem, const Ref<LayoutBox>& itsLayout, const Tanks::Models::Clan& clan);

    void ShowClanInfo();
    void OnClanApplyToJoin();

private:
    void SetUpSpecialButtons();
    Task<> ClanApplyToJoin(Tanks::Models::Clan clan);

    Tanks::Models::Clan scoresClan;  // of the row that was tapped last
};
