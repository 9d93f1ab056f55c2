#include "game/peers/Absence.h"

#include <algorithm>

#include "engine/net/RealtimeClient.h"
#include "engine/net/RoomProtocol.h"
#include "engine/objects/Now.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/PlayerIds.h"
#include "game/battle/course/PlayerStat.h"
#include "game/peers/Peer.h"

void Absence::Begin() {
    // Until the first loss, `mostPoints` stands for the time before this player joined, and whoever fought then is known by now. The points
    // of later absences add up.
    if (!lastSeen) mostPoints = 0;
    lastSeen = Now::realTime - RoomLimits::silence;  // a connection that was silent for so long counts as lost
}

double Absence::End() {
    cameAt = Now::realTime;
    NoteKeptPlaces();

    const double longest = 60 * GameData::BattleRoomLifetime;  // older rooms take no new players
    const double away = lastSeen ? Now::realTime - *lastSeen : Realtime().Time() - RoomProperties::Here().Created();
    seconds += std::clamp(away, 0.0, longest);

    constexpr double atOnce = 120;  // seconds of income on top, because a player may destroy several vehicles within moments
    const double most = std::clamp(away + atOnce, 0.0, longest) / 60 * BonusDispatcher::MostExperienceAMinute();
    mostPoints += most;
    return most;
}

// News of a kill may reach the master late, and the bonus that the master then drops may reach this player just as late.
bool Absence::HasJustCome() const {
    const bool hasOpenedTheRoom = Realtime().LocalPlayerNumber() == 1;
    return !hasOpenedTheRoom && Now::realTime < cameAt + 2 * Realtime().longestWay;
}

bool Absence::IsNewHere() const {
    return !WasAway() && HasJustCome();
}

void Absence::Watch() {
    if (Now::realTime < cameAt + Realtime().longestWay) NoteKeptPlaces();  // the master may be late to list a player who has just dropped
}

void Absence::NoteKeptPlaces() {
    for (const auto& kept : RoomProperties::Here().BusyList()) fromBefore.insert(kept.InnerId);  // InnerId is the profile's id
}

// Whoever joined after this player must have started with 0 points. Otherwise a master could create bots with any number of points. But if
// this player's own connection was lost, the room server may have crashed, and lost the list of players who may return. For a while,
// anybody may be one of them.
bool Absence::MayHaveFoughtIn(const PlayerStat& row) const {
    if (fromBefore.contains(row.profileId)) return true;
    if (PlayerIds::IsBotId(row.playerId)) return false;
    return (lastSeen && CanComeBackSince(cameAt)) || row.playerId < Realtime().LocalPlayerNumber();
}

double Absence::MostPointsOfGone() const {
    return MostPointsInMoments() + seconds / 60 * BonusDispatcher::MostExperienceAMinute();
}

double Absence::MostPointsInMoments() {
    constexpr int kills = 3;
    return kills * BonusDispatcher::MostExperience();
}

// A player's place is kept for this long, and the way back takes a little more.
bool Absence::CanComeBackSince(double time) {
    return Now::realTime < time + Peer::tolerance * GameData::reconnectTimeout;
}
