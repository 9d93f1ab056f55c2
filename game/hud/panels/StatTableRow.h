#pragma once

#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"

class ActivatedUpDownButton;
struct PlayerStat;

// One player in the statistics table.
class StatTableRow : public Component {
public:
    Ref<TextMesh> lblRank, lblPlayerName, lblScore, lblKills, lblDeaths;
    Ref<TextMesh> lblClanName;  // if not set, the clan follows the name in its own colour
    Colour clanNameColor{1, 1, 0.09f};
    std::string clanNameFormatString = " {0}[{1}]";  // {0} the colour, {1} the clan
    Ref<BaseSprite> sprPremiumIcon, sprGoldRushLeader, sprFlag;
    Ref<BaseSprite> sprKiller;                         // marks whoever last destroyed the player's vehicle
    Ref<ActivatedUpDownButton> interlacedBackgrounds;  // two pictures that alternate from row to row; may be missing, like the next one
    Ref<ObjectRenderer> hideThisBgInTeamMode;
    float lblPlayerNameMaxWidth = 400, lblClanNameMaxWidth = 400;

    void Fill(PlayerStat& player, int rank);
    void SetupInterlacedBackgrounds(int number);

    void WhenWoken() override;

private:
    void ShowNames(const PlayerStat& player);
};
