#include "game/battle/course/ScoreCounter.h"

#include "engine/data/SceneClass.h"
#include "engine/net/RoomProtocol.h"
#include "engine/objects/Now.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/Refusals.h"
#include "game/foundation/options/GameData.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/peers/Earnings.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(ScoreCounter, Component)

namespace {
struct Points {
    int told = 0;  // by the vehicle's owner, last
    int toldKills = 0;
    int64_t all = 0;      // that he has told in all battles of his in this room
    int64_t counted = 0;  // for his team
    Earnings earned;
    double lacksSince = INFINITY;   // he tells more than he can have earned
    bool ledBots = false;           // as the master, when he was last seen
    double passedOnAt = -INFINITY;  // to another number, his own or somebody else's
};

// In the moments until a lost line is noticed, or whose last word has got lost.
constexpr int fewKills = 3;

// By profile, since who comes back after a drop has a new number and a new row, with his old score in it.
std::map<int, Points> points;
std::map<int, int> profiles;  // by player: under which his points are kept

// What others did while this game wasn't there it can only guess.
double unseenBefore = 0, unseenAway = 0;  // it came, and after drops
std::optional<double> lastSeen;           // on the game's own clock: another server's begins anew
double cameAt = 0;                        // on the same, also after a drop
std::set<int> fromBefore;                 // by profile: whose line was cut then, and bots

double roomCreated = 0;
int friendTeam = 0;  // for which FriendTeamScore has been counted

// What this game counts for those who have left, and what the master does.
using Teams = std::array<int, 2>;
Teams difference, taken;    // that he has more: now, and taken over from him
double differentSince = 0;  // by as much as now
double missed = 0;          // seconds of the battle that this game wasn't there

// The vehicle of who has left stands until the frame's end, and by then he may have come back.
bool IsThere(int player) {
    const Room* room = Realtime().CurrentRoom();
    return BattleController::Vehicle(player) && room && room->players.contains(player);
}

// Anybody can name another's profile. While its player is there, nobody else gets his points.
bool IsHis(const PlayerStat& row) {
    if (row.profileId <= 0) return false;
    if (row.profileId == ProfileInfo::profileId) return row.playerId == Realtime().LocalPlayerNumber();
    return std::ranges::none_of(profiles, [&](const auto& known) { return known.second == row.profileId && IsThere(known.first); });
}

bool IsBot(const PlayerStat& row) {
    return row.playerId > RoomLimits::lastPlayerNumber;
}

// The place of whom the room has lost is kept so long, and his way back takes a little more.
bool CanComeBackSince(double time) {
    return Now::realTime < time + Peer::tolerance * GameData::reconnectTimeout;
}

// Before this player came, or while his line was cut. Whoever comes later begins with nothing: a master could else send bots with any
// number of points. Only when a server has died nobody knows who comes back, and then all may.
bool HasFoughtUnseen(const PlayerStat& row) {
    if (fromBefore.contains(row.profileId)) return true;
    if (IsBot(row)) return false;
    return (lastSeen && CanComeBackSince(cameAt)) || row.playerId < Realtime().LocalPlayerNumber();
}

// Whoever comes while a player's line is cut can take his profile. So the player, when he is back, may have what was seen of it all the
// same, and no team gets that twice.
void ShareProfile(const PlayerStat& row, Points& his) {
    const auto known = row.profileId > 0 ? points.find(row.profileId) : points.end();
    if (known == points.end() || !CanComeBackSince(known->second.passedOnAt)) return;
    his.earned = known->second.earned;
    his.told = his.all = his.counted = ScoreCounter::Bounded(his.earned.MostPoints());
}

Points& PointsOf(const PlayerStat& row) {
    const bool hasCome = !profiles.contains(row.playerId);
    if (hasCome) profiles[row.playerId] = IsHis(row) ? row.profileId : -row.playerId;
    const auto [known, isNew] = points.try_emplace(profiles[row.playerId]);
    Points& his = known->second;
    if (isNew && HasFoughtUnseen(row)) his.earned.MayHaveWon(lastSeen ? unseenAway : unseenBefore);
    if (isNew) ShareProfile(row, his);
    if (!hasCome || isNew) return his;

    // He is back. A master whose line was cut has fought on with his bots until he noticed it. Nobody else has won anything unseen, or his
    // team would get points for each time that he comes.
    his.passedOnAt = Now::realTime;
    if (std::exchange(his.ledBots, false)) his.earned.MayHaveWon(fewKills * BonusDispatcher::MostExperience());
    return his;
}

void Count(PlayerStat& row, bool mayFall = false) {
    Points& his = PointsOf(row);
    const int64_t most = his.earned.MostPoints();
    row.score = static_cast<int>(std::min<int64_t>(his.told, most));
    const auto vehicle = BattleController::Vehicle(row.playerId);
    if (vehicle && !vehicle->IsMine())
        row.kills = row.score > 0 ? static_cast<int>(std::min<int64_t>(his.toldKills, his.earned.MostKills())) : 0;
    // A master's bots fight on when his line is cut, and nobody else hears of that.
    if (vehicle && vehicle->IsBot() && Realtime().IsUnderWay(vehicle->KeyForScore)) return;
    const int64_t counted = std::min(his.all, most);
    if (!BattleController::MyVehicle() || (counted <= his.counted && !mayFall)) return;
    ScoreCounter::RecalcTeamScore(row.teamId, static_cast<int>(counted - std::exchange(his.counted, counted)));
}
}

// What a team has beyond the rows of those who are there, who tell their points to each newcomer.
static int PointsOfGone(int team) {
    int64_t sum = team == friendTeam ? ScoreCounter::FriendTeamScore : ScoreCounter::EnemyTeamScore;
    for (const auto& [player, row] : BattleController::GameStat()) {
        const Points& his = PointsOf(*row);
        if (row->teamId == team) sum -= his.counted - (his.all - his.told);
    }
    return ScoreCounter::Bounded(sum);
}

// What a master's bots did after his line was cut nobody else has seen: so the room tells their points anew. Those of another room are
// other bots.
static void ForgetBots(bool isSameRoom) {
    const auto isBots = [](const auto& entry) { return entry.first < -RoomLimits::lastPlayerNumber; };
    if (!isSameRoom) return void(std::erase_if(points, isBots));
    for (auto& entry : points)
        if (isBots(entry)) entry.second.told = 0, entry.second.all = 0;
}

void ScoreCounter::WhenWoken() {
    FriendTeamScore = EnemyTeamScore = 0;
    points.clear();
    profiles.clear();
    unseenBefore = unseenAway = 0;
    lastSeen.reset();
    fromBefore.clear();
    friendTeam = 0;
    difference = taken = {};
    missed = 0;
    Dispatcher::Subscribe(EventId::MainTankAppeared, {this, &ScoreCounter::OnMainTankAppeared});
    Dispatcher::Subscribe(EventId::NetJoinedRoom, {this, &ScoreCounter::OnJoined});
    Dispatcher::Subscribe(EventId::BeforeReconnecting, {this, &ScoreCounter::OnDropped});
    CallEvery(1, &ScoreCounter::Recount, 1);
}

// They are for those whose line was cut when this player came.
static void NoteKeptPlaces() {
    for (const auto& kept : RoomProperties::Here().BusyList()) fromBefore.insert(kept.InnerId);
}

void ScoreCounter::BotWasThere(int profile) {
    fromBefore.insert(profile);
}

// What somebody has honestly earned all have seen as soon as the slowest line has brought it.
void ScoreCounter::Recount() {
    if (Now::realTime < cameAt + Realtime().longestWay) NoteKeptPlaces();  // the master may tell of the last one a moment later
    const bool hasBots = std::ranges::any_of(BattleController::GameStat(), [](auto& one) { return IsBot(*one.second); });
    for (const auto& [player, row] : BattleController::GameStat()) {
        Points& his = PointsOf(*row);
        if (IsThere(player)) his.ledBots = hasBots && player == Realtime().MasterNumber();
        his.earned.HasTold(his.all);
        Count(*row);
        his.lacksSince = his.told <= row->score ? INFINITY : std::min(his.lacksSince, Now::realTime);
        if (Now::realTime > his.lacksSince + Realtime().longestWay)
            Refusals::Log(player, "Player {0} tells {1} points, and {2} were seen", player, his.told, row->score);
    }
    if (GameData::IsTeamMode() && BattleController::MyVehicle()) AgreeOnThoseWhoLeft();
}

// Who comes late hasn't seen them, and the last word that a server passes on before it dies reaches only some. So all follow the master
// when they differ from him for longer than anything is under way.
void ScoreCounter::AgreeOnThoseWhoLeft() {
    const bool isMaster = Realtime().IsMaster();
    const std::optional<Teams> told = RoomProperties::Here().PointsOfGone();
    if (!told && !isMaster) return;
    const Teams mine = {PointsOfGone(0), PointsOfGone(1)}, his = told.value_or(Teams());
    const Teams before = std::exchange(difference, {his[0] - mine[0], his[1] - mine[1]});
    if (difference != before) differentSince = Now::realTime;
    if (difference == Teams() || Now::realTime < differentSince + Realtime().longestWay) return;
    if (isMaster) return Realtime().SetRoomProperties({{RoomKey::pointsOfGone, NetValue::Array{mine[0], mine[1]}}});

    const int most =
        Bounded(std::llround(fewKills * BonusDispatcher::MostExperience() + missed / 60 * BonusDispatcher::MostExperienceAMinute()));
    for (int team : {0, 1}) {
        const int all = taken[team] + difference[team], believed = std::clamp(all, -most, most);
        if (believed != all)
            Refusals::Log(Realtime().MasterNumber(), "The master counts {0} points more for those who left, at most {1} can be", all, most);
        RecalcTeamScore(team, believed - std::exchange(taken[team], believed));
    }
}

void ScoreCounter::OnJoined() {
    profiles.clear();  // the numbers may be another room's
    cameAt = Now::realTime;
    NoteKeptPlaces();
    const double created = RoomProperties::Here().Created();
    ForgetBots(std::exchange(roomCreated, created) == created);
    const double longest = GameData::BattleRoomLifetime();  // nobody new comes into an older room
    // Several may fall to one within moments.
    constexpr double atOnce = 120;  // seconds' worth
    const double away = lastSeen ? Now::realTime - *lastSeen : Realtime().Time() - RoomProperties::Here().Created();
    const double most = std::clamp((away + atOnce) / 60, 0.0, longest) * BonusDispatcher::MostExperienceAMinute();
    (lastSeen ? unseenAway : unseenBefore) += most;
    missed += std::clamp(away, 0.0, longest * 60);
    for (auto& [profile, his] : points) his.earned.MayHaveWon(most);
}

// He has heard nothing since the silence began by which the drop was noticed.
void ScoreCounter::OnDropped() {
    lastSeen = Now::realTime - RoomLimits::silence;
}

// Until now the player had no team to count for. After a drop it may be the other one.
void ScoreCounter::OnMainTankAppeared() {
    const int before = std::exchange(friendTeam, BattleController::MyPlayerTeamId());
    if (friendTeam != before) std::swap(FriendTeamScore, EnemyTeamScore);
    for (const auto& [id, row] : BattleController::GameStat()) Count(*row, true);
}

int ScoreCounter::Bounded(int64_t figure) {
    return static_cast<int>(std::clamp<int64_t>(figure, 0, 9'999'999));
}

// What is published comes back at once as a change of properties, which brings the vehicle's row up to date.
void ScoreCounter::DeathInto(const Ref<VehicleController>& vehicle, int amount) {
    if (vehicle->IsMine()) vehicle->Publish(vehicle->KeyForDeaths, vehicle->statistics->deaths + amount);
}

void ScoreCounter::KillInto(const Ref<VehicleController>& vehicle, int amount) {
    if (vehicle->IsMine()) vehicle->Publish(vehicle->KeyForKills, vehicle->statistics->kills + amount);
}

void ScoreCounter::ScoreInto(const Ref<VehicleController>& attacker, int amount) {
    if (amount != 0 && BattleController::MyVehicle() && attacker->IsMine())
        attacker->Publish(attacker->KeyForScore, attacker->statistics->score + amount);
}

// Less than before: he has begun anew.
void ScoreCounter::TakeScore(const Ref<VehicleController>& vehicle, int told) {
    Points& his = PointsOf(*vehicle->statistics);
    his.earned.BeginsToTell();
    const int before = std::exchange(his.told, Bounded(told));
    his.all += his.told >= before ? his.told - before : his.told;
    if (vehicle->IsMine()) his.earned.KnowAll(his.all);
    Count(*vehicle->statistics);
}

void ScoreCounter::TakeKills(const Ref<VehicleController>& vehicle, int told) {
    PointsOf(*vehicle->statistics).toldKills = vehicle->statistics->kills = Bounded(told);
    Count(*vehicle->statistics);
}

void ScoreCounter::Witness(const Ref<VehicleController>& vehicle, int amount) {
    PointsOf(*vehicle->statistics).earned.Witness(Bounded(amount));
    Count(*vehicle->statistics);
}

void ScoreCounter::WitnessKill(const Ref<VehicleController>& vehicle, int amount) {
    PointsOf(*vehicle->statistics).earned.WitnessKill(Bounded(amount));
    Count(*vehicle->statistics);
}

void ScoreCounter::RecalcTeamScore(int teamId, int scoreDelta) {
    if (!GameData::IsTeamMode() || !BattleController::MyVehicle()) return;
    int& total = teamId == BattleController::MyPlayerTeamId() ? FriendTeamScore : EnemyTeamScore;
    total = Bounded(total + scoreDelta);
    Dispatcher::Send(EventId::TeamScoreChanged);
}
