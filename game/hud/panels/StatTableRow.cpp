#include "game/hud/panels/StatTableRow.h"

#include "engine/data/SceneClass.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/options/GameData.h"
#include "game/foundation/tools/HelpToolsLooks.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"

SCENE_CLASS(StatTableRow, Component, lblRank, lblPlayerName, lblClanName, lblScore, lblKills, lblDeaths, sprPremiumIcon, sprGoldRushLeader,
            sprFlag, sprKiller, interlacedBackgrounds, hideThisBgInTeamMode, lblPlayerNameMaxWidth, lblClanNameMaxWidth)

void StatTableRow::WhenWoken() {
    if (hideThisBgInTeamMode && GameData::IsTeamMode()) hideThisBgInTeamMode->Enabled(false);
}

void StatTableRow::Fill(PlayerStat& player, int rank) {
    lblPlayerName->text = player.playerName;
    HelpTools::ClampLabelText(lblPlayerName, lblPlayerNameMaxWidth);
    lblClanName->text = player.clanName.empty() ? "" : "[" + player.clanName + "]";
    HelpTools::ClampLabelText(lblClanName, lblClanNameMaxWidth);

    const auto show = [](const Ref<TextMesh>& label, int number) { label->text = MiscTools::GetCultureSpecificFormatOfNumber(number); };
    show(lblRank, rank);
    show(lblScore, player.score);
    show(lblKills, player.kills);
    show(lblDeaths, player.deaths);

    sprPremiumIcon->object.Active(player.vip);
    sprGoldRushLeader->object.Active(GoldRush::Leader() == player.playerId);
    sprKiller->object.Active(BattleController::LastOffender() == player.playerId);
    sprFlag->object.Active(!player.IsHidingFlag());
    if (!player.IsHidingFlag()) sprFlag->picture = player.CountryCode().empty() ? GameData::UNKNOWN_FLAG_NAME : player.CountryCode();
}

void StatTableRow::SetupInterlacedBackgrounds(int number) {
    if (interlacedBackgrounds) interlacedBackgrounds->Activated(number % 2 == 0);
}
