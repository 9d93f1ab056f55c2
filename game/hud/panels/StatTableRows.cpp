#include <algorithm>
#include <tuple>

#include "engine/sprites/SlicedSprite.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/hud/panels/StatTable.h"
#include "game/hud/panels/StatTableRow.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"

// Runs once, when the mode of the battle is known.
void StatTable::Init() {
    if (initiated) return;
    initiated = true;

    // 1. What depends on the battle and on the player.
    const bool teams = GameData::IsTeamMode();
    MiscTools::SetObjectsActivity(objectsActivatedIfTeamMode, teams);
    MiscTools::SetObjectsActivity(objectsActivatedIfDeathmatch, !teams);
    if (lblHeader) lblHeader->text = Localizer::GetText(GameData::GameModeLocalizationKey());
    MiscTools::CheckBtnVipState(objectsActivatedIfVip, objectsDisactivatedIfVip);
    // Like VIPs, beginners (the "newbie sandbox") may respawn early for free. So what is hidden from VIPs, the price, is hidden from
    // beginners, too.
    if (!ProfileInfo::IsPlayerVIP()) MiscTools::CheckNewbieSandBoxState(objectsActivatedIfNewbieSandBox, objectsDisactivatedIfVip);

    // 2. The rows.
    mainRow = MakeRow(RowType::Own, tableBody);
    const auto frame = mainRow->object.GetFirstBelow<SlicedSprite>(HiddenToo);
    rowHeight = rowSpacing + frame->dimensions.y * frame->scale.y;
    if (!teams) return MakeColumn(enemyRows, GameData::maxPlayers, RowType::Enemy, tableBody);
    MakeColumn(friendRows, TeamRows(), RowType::Friend, tableBody);
    MakeColumn(enemyRows, TeamRows(), RowType::Enemy, tableBody2);
    MakeFillers(friendEmptyRows, friendEmptyRow, tableBody);
    MakeFillers(enemyEmptyRows, enemyEmptyRow, tableBody2);
}

Ref<StatTableRow> StatTable::MakeRow(RowType type, const Ref<SceneObject>& column) {
    const auto& from = type == RowType::Own ? ownRowTemplate : type == RowType::Friend ? friendRowTemplate : otherRowTemplate;
    const auto row = from->object.Copy(column);
    row->Active(false);
    return row->Get<StatTableRow>();
}

void StatTable::MakeColumn(Rows& rows, int count, RowType type, const Ref<SceneObject>& column) {
    for (int i = 0; i < count; ++i) rows.push_back(MakeRow(type, column));
}

void StatTable::MakeFillers(std::vector<Ref<SceneObject>>& fillers, const Ref<SceneObject>& from, const Ref<SceneObject>& column) {
    if (!from) return;
    for (int i = 0; i < TeamRows(); ++i) {
        fillers.push_back(from->Copy(column));
        fillers.back()->pose.position.y = -rowHeight * float(i);
    }
}

int StatTable::TeamRows() {
    return (GameData::maxPlayers + 1) / 2;
}

// As long as there is room, the players are listed in one column, one team above the other. More players get two smaller columns.
void StatTable::ArrangeColumns(const Players& players) {
    const bool teams = !friendRows.empty();
    const int all = int(players.size()), inTeam0 = int(std::ranges::count(players, 0, &PlayerStat::teamId));
    const int rows = teams ? 2 * std::min(std::max(inTeam0, all - inTeam0), TeamRows()) : std::min(all, GameData::maxPlayers);
    const bool isCrowded = leftColumn && rightColumn && rows > rowsBelowEachOther;
    rowsInColumn = isCrowded && !teams ? (rows + 1) / 2 : rows;

    tableBody->pose = isCrowded ? leftColumn->pose : upperPlace;
    tableBody2->pose = isCrowded ? rightColumn->pose : lowerPlace;
    // The lower team needs no headings of its own.
    if (const auto heads = tableBody2->Child("Heads")) heads->Active(isCrowded);
}

// The place within the column. A deathmatch has only the left column; rows that don't fit there go where a team battle has the right one.
Vec3 StatTable::PlaceOfRow(int index) const {
    if (index < rowsInColumn) return {0, -rowHeight * float(index), 0};
    const float step = (tableBody2->pose.position.x - tableBody->pose.position.x) / tableBody->pose.scale.x;
    return {step, -rowHeight * float(index - rowsInColumn), 0};
}

void StatTable::FillRows(const Statistics& statistics) {
    Init();
    for (const auto& row : friendRows) row->object.Active(false);
    for (const auto& row : enemyRows) row->object.Active(false);

    // The best players first; equal ones keep their order.
    Players players;
    for (const auto& [id, player] : statistics) players.push_back(player);
    std::ranges::stable_sort(players, {}, [](const Shared<PlayerStat>& one) { return std::tuple(-one->score, -one->kills, one->deaths); });

    ArrangeColumns(players);

    if (friendRows.empty()) {  // not IsTeamMode, which may change when the profile arrives late
        FillColumn(players, enemyRows, GameData::maxPlayers, /*hasOwn=*/true);
        return;
    }
    const auto fillUp = [](const std::vector<Ref<SceneObject>>& fillers, size_t used) {
        for (size_t i = 0; i < fillers.size(); ++i) fillers[i]->Active(i >= used);
    };
    fillUp(friendEmptyRows, FillColumn(players, friendRows, TeamRows(), /*hasOwn=*/true) + 1);  // plus the player's own row
    fillUp(enemyEmptyRows, FillColumn(players, enemyRows, TeamRows(), /*hasOwn=*/false));
}

// `hasOwn` means the column of the player's team, which always shows the player, if necessary in the last row. In a deathmatch all are in
// team 0. Returns how many other rows it has filled.
size_t StatTable::FillColumn(const Players& players, const Rows& rows, int count, bool hasOwn) {
    const int team = hasOwn ? BattleController::MyPlayerTeamId() : 1 - BattleController::MyPlayerTeamId();
    const size_t others = size_t(hasOwn ? count - 1 : count);
    size_t used = 0;
    int rank = 0;
    for (const auto& player : players) {
        if (player->teamId != team) continue;
        ++rank;
        const bool own = player->playerId == BattleController::MyPlayerId();
        if (!own && used == others) continue;

        const Ref<StatTableRow> row = own ? mainRow : rows[used++];
        row->Fill(*player, rank);
        row->SetupInterlacedBackgrounds(rank);
        row->object.pose.position = PlaceOfRow(std::min(rank, count) - 1);
        row->object.Active(true);
    }
    return used;
}

void StatTable::ShowTeamScores() {
    const bool teams = GameData::IsTeamMode();
    if (lblMyTeamScore) lblMyTeamScore->text = teams ? std::to_string(ScoreCounter::FriendTeamScore) : "";
    if (lblEnemyTeamScore) lblEnemyTeamScore->text = teams ? std::to_string(ScoreCounter::EnemyTeamScore) : "";
}
