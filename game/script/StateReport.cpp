#include "game/script/StateReport.h"

#include <set>

#include "engine/objects/SceneObject.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/windows/MessageBox.h"
#include "game/hangar/pages/HangarController.h"
#include "game/link/profile/ProfileInfo.h"

// By profile, because a player who comes back has a new number in the room.
static std::string Table(bool ofBots) {
    std::multiset<std::string> rows;
    for (const auto& [id, row] : BattleController::GameStat())
        if ((row->profileId < 0) == ofBots) rows.insert(Format("{0}:{1}:{2}:{3},", row->profileId, row->score, row->kills, row->deaths));
    std::string table;
    for (const std::string& row : rows) table += row;
    return table;
}

static std::string Teams() {
    const int own = ScoreCounter::FriendTeamScore, other = ScoreCounter::EnemyTeamScore;
    return BattleController::MyPlayerTeamId() == 0 ? Format("{0}:{1}", own, other) : Format("{0}:{1}", other, own);
}

void StateReport::Begin(const std::string& file) {
    object.KeepAcrossScenes();
    out.open(file, std::ios::app);  // a player whose game is started again keeps the same file
}

void StateReport::EachFrameLate() {
    const Room* room = Realtime().CurrentRoom();
    const bool fights = room && BattleController::PlayerInBattle();
    const std::string place = fights ? "battle" : HangarController::IsReady() ? "hangar" : "away";
    std::string state = Format("place={0} room={1} master={2} message={3} own={4} table={5} teams={6} bots={7} team={8}", place,
                               room ? room->name : "", int{room && Realtime().IsMaster()}, int{MessageBox::IsShown()},
                               ProfileInfo::profileId, Table(false), Teams(), Table(true), BattleController::MyPlayerTeamId());
    if (state == last) return;
    last = std::move(state);
    out << last << std::endl;
}
