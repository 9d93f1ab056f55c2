#include "game/peers/PointsBook.h"

#include <algorithm>
#include <utility>

#include "engine/net/RealtimeClient.h"
#include "engine/objects/Now.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/vehicles/base/VehicleController.h"

// The vehicle of who has left stands until the frame's end, and by then he may have come back. So the room is asked, too.
static bool IsThere(int player) {
    const Room* room = Realtime().CurrentRoom();
    return BattleController::Vehicle(player) && room && room->players.contains(player);
}

PointsBook::Account& PointsBook::AccountOf(const PlayerStat& row) {
    if (const auto known = profiles.find(row.playerId); known != profiles.end()) return accounts.at(known->second);

    const int profile = IsHis(row) ? row.profileId : -row.playerId;
    profiles[row.playerId] = profile;
    const auto account = accounts.find(profile);
    if (account == accounts.end()) return accounts.emplace(profile, Open(row)).first->second;
    PassOn(account->second);
    return account->second;
}

// Anybody can name another's profile. While its player is there, nobody else gets his points.
bool PointsBook::IsHis(const PlayerStat& row) const {
    if (row.profileId <= 0) return false;
    if (row.profileId == ProfileInfo::profileId) return row.playerId == Realtime().LocalPlayerNumber();
    return std::ranges::none_of(profiles, [&](const auto& known) { return known.second == row.profileId && IsThere(known.first); });
}

PointsBook::Account PointsBook::Open(const PlayerStat& row) const {
    Account account;
    if (ownAbsence.MayHaveFoughtIn(row)) account.points.earned.MayHaveWon(ownAbsence.MostPoints());

    // While Boris's line is cut, Eve can come under his profile and get his points. When he is back, he has them all the same, and his team
    // counts them once.
    const auto taken = row.profileId > 0 ? accounts.find(row.profileId) : accounts.end();
    if (taken != accounts.end() && Absence::CanComeBackSince(taken->second.passedOnAt)) account.points.Inherit(taken->second.points.earned);
    return account;
}

// A master whose line was cut has taken bonuses, and fought on with his bots, until he noticed it: he may have won points that nobody saw.
// Of others that isn't believed, or their team would get points for each time that they come.
void PointsBook::PassOn(Account& account) {
    account.passedOnAt = Now::realTime;
    if (std::exchange(account.wasMaster, false)) account.points.earned.MayHaveWon(Absence::MostPointsInMoments());
}

void PointsBook::EnterRoom() {
    profiles.clear();  // the numbers may be another room's
    const double created = RoomProperties::Here().Created();
    ForgetBots(std::exchange(roomCreated, created) == created);
    const double unseen = ownAbsence.End();  // the most points that one can have won meanwhile
    for (auto& [profile, account] : accounts) account.points.earned.MayHaveWon(unseen);
}

// What a master's bots did after his line was cut nobody else has seen: so the room tells their points anew. Those of another room are
// other bots.
void PointsBook::ForgetBots(bool isSameRoom) {
    const auto isBots = [](const auto& entry) { return BotDispatcher::IsBotId(-entry.first); };
    if (!isSameRoom) std::erase_if(accounts, isBots);
    for (auto& entry : accounts)
        if (isBots(entry)) entry.second.points.ForgetTold();
}

void PointsBook::Watch() {
    ownAbsence.Watch();
    for (const auto& [player, row] : BattleController::GameStat())
        if (IsThere(player)) AccountOf(*row).wasMaster = player == Realtime().MasterNumber();
}
