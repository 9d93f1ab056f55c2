#include "game/peers/PointsBook.h"

#include <algorithm>
#include <utility>

#include "engine/net/RealtimeClient.h"
#include "engine/objects/Now.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/PlayerIds.h"
#include "game/link/profile/ProfileInfo.h"

// A player's vehicle stays until the end of the frame in which they leave, and by then they may be back. So the room is checked, too.
static bool IsThere(int player) {
    const Room* room = Realtime().CurrentRoom();
    return BattleController::Vehicle(player) && room && room->players.contains(player);
}

PointsBook::Account& PointsBook::AccountOf(const PlayerStat& row) {
    if (const auto known = profiles.find(row.playerId); known != profiles.end()) return accounts.at(known->second);

    const int profile = OwnsProfile(row) ? row.profileId : -row.playerId;
    profiles[row.playerId] = profile;
    const auto account = accounts.find(profile);
    if (account == accounts.end()) return accounts.emplace(profile, Open(row)).first->second;
    PassOn(account->second);
    return account->second;
}

// Whether the player gets the points of the profile that their row names. Anybody can name another player's profile, but while its owner is
// there, nobody else gets those points.
bool PointsBook::OwnsProfile(const PlayerStat& row) const {
    if (row.profileId <= 0) return false;
    if (row.profileId == ProfileInfo::profileId) return row.playerId == Realtime().LocalPlayerNumber();
    return std::ranges::none_of(profiles, [&](const auto& known) { return known.second == row.profileId && IsThere(known.first); });
}

PointsBook::Account PointsBook::Open(const PlayerStat& row) const {
    Account account;
    if (ownAbsence.MayHaveFoughtIn(row)) account.points.earned.MayHaveWon(ownAbsence.MostPoints());

    // While Boris is disconnected, Eve can join under his profile and get his points. When he comes back he has them all the same, and his
    // team counts them only once.
    const auto taken = row.profileId > 0 ? accounts.find(row.profileId) : accounts.end();
    if (taken != accounts.end() && Absence::CanComeBackSince(taken->second.passedOnAt)) account.points.Inherit(taken->second.points.earned);
    return account;
}

// A master who loses the connection goes on fighting bots and taking bonuses until the loss is noticed, and so may win points that nobody
// sees. Other players aren't credited with such points. Otherwise their team would get some every time they rejoin.
void PointsBook::PassOn(Account& account) {
    account.passedOnAt = Now::realTime;
    if (std::exchange(account.wasMaster, false)) account.points.earned.MayHaveWon(Absence::MostPointsInMoments());
}

void PointsBook::EnterRoom() {
    profiles.clear();  // the numbers may be another room's
    const double created = RoomProperties::Here().Created();
    ForgetBots(std::exchange(roomCreated, created) == created);
    const double unseen = ownAbsence.End();  // the most points that anybody can have won meanwhile
    for (auto& [profile, account] : accounts) account.points.earned.MayHaveWon(unseen);
}

// Nobody else saw what a master's bots did after the master lost the connection, so the room reports their points again. Another
// room has other bots.
void PointsBook::ForgetBots(bool isSameRoom) {
    const auto isBots = [](const auto& entry) { return PlayerIds::IsBotId(-entry.first); };
    if (!isSameRoom) std::erase_if(accounts, isBots);
    for (auto& entry : accounts)
        if (isBots(entry)) entry.second.points.ForgetTold();
}

void PointsBook::Watch() {
    ownAbsence.Watch();
    for (const auto& [player, row] : BattleController::GameStat())
        if (IsThere(player)) AccountOf(*row).wasMaster = player == Realtime().MasterNumber();
}
