/*
 * Declares the page for boards of players, whose rows can be changed after loading without adding
 * them again.
 */
#pragma once

#include "game/social/leaderboards/ScoresPage.h"

namespace Tanks::Models {
struct Player;
}

class ScoresPagePlayers : public ScoresPage {
public:
    void AddItem(const Json& row) override;
    void UpdatePlayer(const Tanks::Models::Player& player);

protected:
    void Init() override;

private:
    void ChangePlayersNickName();  // in their own row
};
