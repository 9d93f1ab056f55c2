#include "game/hud/panels/StatTableRow.h"

#include "engine/data/SceneClass.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/pictures/CountryFlags.h"
#include "game/gui/tools/HelpToolsLooks.h"
#include "game/link/profile/GameDataModes.h"
#include "game/options/MiscToolsNumbers.h"

SCENE_CLASS(StatTableRow, Component, lblRank, lblPlayerName, lblClanName, lblScore, lblKills, lblDeaths, sprPremiumIcon, sprGoldRushLeader,
            sprFlag, sprKiller, interlacedBackgrounds, hideThisBgInTeamMode, lblPlayerNameMaxWidth, lblClanNameMaxWidth, clanNameColor,
            clanNameFormatString)

void StatTableRow::WhenWoken() {
    if (!lblRank || !lblPlayerName || !lblScore || !lblKills || !lblDeaths) {
        DT::LogError(Ref(&object), "Not enough data in StatTableRow. Disabled.");
        return Enabled(false);
    }
    if (hideThisBgInTeamMode && GameData::IsTeamMode()) hideThisBgInTeamMode->Enabled(false);
}

void StatTableRow::ShowNames(const PlayerStat& player) {
    const auto clan = [&](const std::string& colour, const std::string& name) {
        return name.empty() ? "" : Format(clanNameFormatString, colour, name);
    };
    if (lblClanName) {
        lblPlayerName->text = player.playerName;
        lblClanName->text = clan("", player.clanName);
        HelpTools::ClampLabelText(lblClanName, lblClanNameMaxWidth);
    } else {
        lblPlayerName->inlineStyling = true;
        lblPlayerName->text = TextMesh::Plain(player.playerName) +
                              clan(HelpTools::ToSprite2dColorFormatString(clanNameColor), TextMesh::Plain(player.clanName));
    }
    HelpTools::ClampLabelText(lblPlayerName, lblPlayerNameMaxWidth);
}

void StatTableRow::Fill(PlayerStat& player, int rank) {
    if (!Enabled()) return;
    ShowNames(player);
    const auto show = [](const Ref<TextMesh>& label, int number) { label->text = MiscTools::GetCultureSpecificFormatOfNumber(number); };
    show(lblRank, rank);
    show(lblScore, player.score);
    show(lblKills, player.kills);
    show(lblDeaths, player.deaths);

    sprPremiumIcon->object.Active(player.vip);
    sprGoldRushLeader->object.Active(GoldRush::Leader() == player.playerId);
    sprKiller->object.Active(BattleController::LastOffender() == player.playerId);
    sprFlag->object.Active(!player.IsHidingFlag());
    if (!player.IsHidingFlag()) CountryFlags::Show(*sprFlag, player.CountryCode());
}

void StatTableRow::SetupInterlacedBackgrounds(int number) {
    if (interlacedBackgrounds) interlacedBackgrounds->Activated(number % 2 == 0);
}
