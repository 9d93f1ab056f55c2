#include "game/battle/course/ScoreCounter.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/Now.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/Refusals.h"
#include "game/link/profile/GameDataModes.h"
#include "game/peers/PointsBook.h"
#include "game/vehicles/base/PublishedValues.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(ScoreCounter, Component)

namespace {
// What this game knows of a battle's points.
struct Knowledge {
    PointsBook book;     // each player's points, and what this game has missed of the battle
    int friendTeam = 0;  // whose points FriendTeamScore counts

    // The points of players who have left, by team.
    ScoreCounter::Teams masterHasMore{};    // how many more than this game has counted
    double differentSince = 0;              // when `masterHasMore` last changed
    ScoreCounter::Teams takenFromMaster{};  // what this game has added because the master said so
    bool hasAgreed = false;                 // with the master, at least once
    ScoreCounter::Teams ofLastBattle{};     // from before the local player's battle
} known;
}

void ScoreCounter::WhenWoken() {
    FriendTeamScore = EnemyTeamScore = 0;
    known = {};
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &ScoreCounter::OnMainTankAppeared);
    Dispatcher::Subscribe(EventId::NetJoinedRoom, this, &ScoreCounter::OnJoined);
    Dispatcher::Subscribe(EventId::BeforeReconnecting, this, &ScoreCounter::OnDropped);
    CallEvery(1, &ScoreCounter::Recount, /*first=*/1);
}

void ScoreCounter::OnJoined() {
    known.book.EnterRoom();
}

void ScoreCounter::OnDropped() {
    known.book.ownAbsence.Begin();
}

void ScoreCounter::BotWasThere(int profile) {
    known.book.ownAbsence.NoteBot(profile);
}

bool ScoreCounter::HasJustCome() {
    return known.book.ownAbsence.HasJustCome();
}

// ---- Publishing

// Published values come back at once as a change of properties, which updates the vehicle's row.
void ScoreCounter::DeathInto(const Ref<VehicleController>& vehicle, int amount) {
    if (vehicle->IsMine()) vehicle->published->Publish(KeyForDeaths, vehicle->statistics->deaths + amount);
}

void ScoreCounter::KillInto(const Ref<VehicleController>& vehicle, int amount) {
    if (vehicle->IsMine()) vehicle->published->Publish(KeyForKills, vehicle->statistics->kills + amount);
}

// A master who has no vehicle yet publishes no points for bots.
void ScoreCounter::ScoreInto(const Ref<VehicleController>& attacker, int amount) {
    if (amount != 0 && BattleController::MyVehicle() && attacker->IsMine())
        attacker->published->Publish(KeyForScore, attacker->statistics->score + amount);
}

// ---- What the owners publish, and what is seen

int ScoreCounter::Bounded(int64_t figure) {
    return int(std::clamp<int64_t>(figure, 0, 9'999'999));
}

void ScoreCounter::TakeScore(const Ref<VehicleController>& vehicle, int published) {
    PlayerPoints& points = known.book.Of(*vehicle->statistics);
    if (vehicle->IsBot()) points.ForgetTold();  // its last master may have reported too many
    points.Tell(Bounded(published));
    // Points won on this device need no witness. A bot that is still being set up has won its points elsewhere.
    const bool isWonHere = vehicle->IsMine() && (!vehicle->IsBot() || vehicle->IsInitialized());
    if (isWonHere) points.earned.KnowAll(points.ToldInAll());
    Count(*vehicle->statistics);
}

void ScoreCounter::TakeKills(const Ref<VehicleController>& vehicle, int published) {
    vehicle->statistics->kills = Bounded(published);
    known.book.Of(*vehicle->statistics).TellKills(Bounded(published));
    Count(*vehicle->statistics);
}

void ScoreCounter::Witness(const Ref<VehicleController>& vehicle, int amount) {
    known.book.Of(*vehicle->statistics).earned.Witness(Bounded(amount));
    Count(*vehicle->statistics);
}

void ScoreCounter::WitnessKill(const Ref<VehicleController>& vehicle, int amount) {
    known.book.Of(*vehicle->statistics).earned.WitnessKill(Bounded(amount));
    Count(*vehicle->statistics);
}

// All points are checked again once a second, because the events that explain them may arrive later.
void ScoreCounter::Recount() {
    known.book.Watch();
    for (const auto& [player, row] : BattleController::GameStat()) {
        PlayerPoints& points = known.book.Of(*row);
        points.Watch();
        Count(*row);
        if (points.TellsTooMuch())
            Refusals::Log(player, "Player {0} tells {1} points, and {2} were seen", player, points.Told(), row->score);
    }
    if (GameData::IsTeamMode() && BattleController::MyVehicle()) AgreeOnPointsOfGone();
}

// ---- Rows and teams

void ScoreCounter::Count(PlayerStat& row) {
    ShowInTable(row);
    if (known.book.Of(row).Uncounted() > 0) CountForTeam(row);
}

void ScoreCounter::ShowInTable(PlayerStat& row) {
    const PlayerPoints& points = known.book.Of(row);
    row.score = points.Score();
    const auto vehicle = BattleController::Vehicle(row.playerId);
    if (vehicle && !vehicle->IsMine()) row.kills = points.Kills();
}

void ScoreCounter::CountForTeam(const PlayerStat& row) {
    if (!BattleController::MyVehicle()) return;
    // If the master's connection breaks, the bots fight on there, and nobody else hears of it. So their points only count once the room
    // has confirmed them.
    const auto vehicle = BattleController::Vehicle(row.playerId);
    if (vehicle && vehicle->IsBot() && Realtime().IsUnderWay(vehicle->published->PropertyKey(KeyForScore))) return;
    RecalcTeamScore(row.teamId, known.book.Of(row).TakeUncounted());
}

void ScoreCounter::RecalcTeamScore(int teamId, int scoreDelta) {
    if (!GameData::IsTeamMode() || !BattleController::MyVehicle()) return;
    int& total = teamId == BattleController::MyPlayerTeamId() ? FriendTeamScore : EnemyTeamScore;
    total = Bounded(total + scoreDelta);
    Dispatcher::Send(EventId::TeamScoreChanged);
}

// Until now the player had no team to count for. After a lost connection, the player may come back in the other team. Then the two scores
// change places.
void ScoreCounter::OnMainTankAppeared() {
    const int before = std::exchange(known.friendTeam, BattleController::MyPlayerTeamId());
    if (known.friendTeam != before) std::swap(FriendTeamScore, EnemyTeamScore);
    for (const auto& [player, row] : BattleController::GameStat()) {
        ShowInTable(*row);
        CountForTeam(*row);
    }
}

// ---- The points of players who have left

// The points of players who left still count for their teams. But players who joined later haven't seen them, and the last messages of a
// crashing server reach only some devices. So the master publishes its count whenever it changes, and the others adopt it if theirs differs
// for longer than any message can take. A player who has just joined only waits until the others' rows are there.
void ScoreCounter::AgreeOnPointsOfGone() {
    const std::optional<Teams> published = RoomProperties::Here().PointsOfGone();
    const Teams mine = {PointsOfGone(0), PointsOfGone(1)};
    if (published == mine) known.hasAgreed = true;
    if (BattleController::IsLastBattleEnding() && RoomProperties::Here().BusyList().empty()) known.ofLastBattle = mine;
    // A new player who becomes the master first adopts the last master's count. One who has rejoined after a lost connection has a count.
    const bool hasNoCountYet = published && !known.hasAgreed && known.book.ownAbsence.IsNewHere();
    if (Realtime().IsMaster() && !hasNoCountYet) return PublishPointsOfGone(published, ForgetLastBattle(mine));
    if (!published) return;

    const Teams before = std::exchange(known.masterHasMore, {(*published)[0] - mine[0], (*published)[1] - mine[1]});
    if (known.masterHasMore != before) known.differentSince = Now::realTime;
    // Seconds without another difference. When a player returns, the master takes up to a second to publish that their points aren't gone.
    constexpr double untilRowsAreThere = 2;
    const bool hasForgotten = known.masterHasMore == Teams{-known.ofLastBattle[0], -known.ofLastBattle[1]};
    const double patience = HasJustCome() || hasForgotten ? untilRowsAreThere : Realtime().longestWay;
    if (known.masterHasMore == Teams() || Now::realTime < known.differentSince + patience) return;
    for (int team : {0, 1}) TakeFromMaster(team, known.masterHasMore[team]);
}

// Those points still count for players who were here before. One of them may be left although the local player is the master: a master who
// looks at another application hands the room over.
ScoreCounter::Teams ScoreCounter::ForgetLastBattle(const Teams& gone) {
    const Room* room = Realtime().CurrentRoom();
    const bool isFirstHere = room && room->players.begin()->first == Realtime().LocalPlayerNumber();  // numbers rise with each arrival
    if (!isFirstHere) return gone;
    const Teams forgotten = std::exchange(known.ofLastBattle, {});
    if (forgotten == Teams()) return gone;
    for (int team : {0, 1}) RecalcTeamScore(team, -forgotten[team]);
    return {gone[0] - forgotten[0], gone[1] - forgotten[1]};
}

void ScoreCounter::PublishPointsOfGone(const std::optional<Teams>& published, const Teams& mine) {
    const Teams now = {Bounded(mine[0]), Bounded(mine[1])};
    if (published.value_or(Teams()) != now && !Realtime().IsUnderWay(RoomKey::pointsOfGone))
        Realtime().SetRoomProperties({{RoomKey::pointsOfGone, NetValue::Array{now[0], now[1]}}});
}

// What players who have left won for this team: its score without what those who are here have won in their present battle. What they won
// in an earlier one counts as a leaver's. Below 0, this game has missed some points.
int ScoreCounter::PointsOfGone(int team) {
    int64_t sum = team == known.friendTeam ? FriendTeamScore : EnemyTeamScore;
    for (const auto& [player, row] : BattleController::GameStat())
        if (row->teamId == team) sum -= known.book.Of(*row).CountedOfThisBattle();
    return sum < 0 ? -Bounded(-sum) : Bounded(sum);
}

void ScoreCounter::TakeFromMaster(int team, int more) {
    const int most = Bounded(std::llround(known.book.ownAbsence.MostPointsOfGone()));
    const int all = known.takenFromMaster[team] + more, accepted = std::clamp(all, -most, most);
    if (accepted != all)
        Refusals::Log(Realtime().MasterNumber(), "The master counts {0} points more for those who left, at most {1} can be", all, most);
    const int taken = accepted - std::exchange(known.takenFromMaster[team], accepted);
    if (taken < 0) known.ofLastBattle[team] = std::max(0, known.ofLastBattle[team] + taken);  // the master has forgotten these
    RecalcTeamScore(team, taken);
}
