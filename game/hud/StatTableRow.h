#pragma once

#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/Sprite.h"
#include "engine/sprites/TextMesh.h"

class ActivatedUpDownButton;
struct PlayerStat;

// One player in the statistics table.
class StatTableRow : public Component {
public:
    Ref<TextMesh> lblRank, lblPlayerName, lblScore, lblKills, lblDeaths;
    Ref<TextMesh> lblClanName;  // may be missing: then the clan stands behind the name
    Ref<BaseSprite> sprPremiumIcon, sprGoldRushLeader, sprFlag, sprKiller;
    Ref<ActivatedUpDownButton> interlacedBackgrounds;  // may be missing, like the next one
    Ref<ObjectRenderer> hideThisBgInTeamMode;
    float lblPlayerNameMaxWidth = 400, lblClanNameMaxWidth = 400;
    Colour clanNameColor{1, 0, 0.09f};
    std::string clanNameFormatString = " {0}[{1}]";  // colour, clan

    void Fill(PlayerStat& player, int rank);
    void IsOffender(bool value);  // he destroyed the own vehicle last
    void SetupInterlacedBackgrounds(int number);

    void WhenWoken() override;

private:
    void ShowName(const std::string& name, const std::string& clan);
};
