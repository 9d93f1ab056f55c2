#pragma once

#include <fstream>
#include <string>

#include "engine/objects/Component.h"

// Tells another program the player's state: writes a line to a file whenever it changes, in all scenes.
//     place=battle room=R master=0 message=0 own=7 table=7:40:1:0,8:0:0:1, teams=40:0 bots=-902:0:0:0, team=0 room.pot=0 *2.armour=300...
// `place` is "battle", "hangar", or "away" for anything in between. `message` is 1 while a message box is shown. `own` is the player's
// profile, `team` the player's team, and `teams` has the score of both, team 0 first. A row of the table is a profile, its score, kills and
// deaths; a bot's profile is its negated number. In the final table are also players who left before.
// What has a point in its name is what all players in the battle have to see alike, such as the armour of player 2. The asterisk marks what
// this device decides. tools/KeepUp.cpp compares them.
class StateReport : public Component {
public:
    void Begin(const std::string& file);
    void EachFrameLate() override;

private:
    std::ofstream out;
    std::string last;
};
