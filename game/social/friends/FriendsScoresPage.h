#pragma once

#include "game/social/leaderboards/ScoresPagePlayers.h"

// The leaderboard of the player's friends, with a last row for inviting more.
class FriendsScoresPage : public ScoresPagePlayers {
public:
    Ref<SceneObject> inviteTemplate;  // may be missing

    bool CheckIfAlreadyFriends(int playerId) const { return PageItems().contains(playerId); }

    void AddItem(const Json& row) override;
    Ref<ScoresItem> Reposition() override;
    void Clear() override;
    void WhenWoken() override;

private:
    Ref<SceneObject> inviteItem;
};
