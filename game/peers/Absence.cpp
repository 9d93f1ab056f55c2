#include "game/peers/Absence.h"

#include <algorithm>

#include "engine/net/RealtimeClient.h"
#include "engine/net/RoomProtocol.h"
#include "engine/objects/Now.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/PlayerStat.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/options/GameData.h"
#include "game/peers/Peer.h"

void Absence::Begin() {
    if (!lastSeen) mostPoints = 0;                   // those who fought before this player came are known by now; later absences add up
    lastSeen = Now::realTime - RoomLimits::silence;  // a line counts as cut after so long a silence
}

double Absence::End() {
    cameAt = Now::realTime;
    NoteKeptPlaces();

    const double longest = 60 * GameData::BattleRoomLifetime();  // nobody new comes into an older room
    const double away = lastSeen ? Now::realTime - *lastSeen : Realtime().Time() - RoomProperties::Here().Created();
    seconds += std::clamp(away, 0.0, longest);

    constexpr double atOnce = 120;  // seconds' worth: several may fall to one within moments
    const double most = std::clamp(away + atOnce, 0.0, longest) / 60 * BonusDispatcher::MostExperienceAMinute();
    mostPoints += most;
    return most;
}

bool Absence::HasJustCome() const {
    const bool hasOpenedTheRoom = Realtime().LocalPlayerNumber() == 1;
    return !hasOpenedTheRoom && Now::realTime < cameAt + 2 * Realtime().longestWay;
}

bool Absence::IsNewHere() const {
    return !WasAway() && HasJustCome();
}

void Absence::Watch() {
    if (Now::realTime < cameAt + Realtime().longestWay) NoteKeptPlaces();  // the master may tell a moment later whose line was cut last
}

void Absence::NoteKeptPlaces() {
    for (const auto& kept : RoomProperties::Here().BusyList()) fromBefore.insert(kept.InnerId);  // the profile's
}

// Whoever came later than this player began with nothing: a master could else send bots with any number of points. But when this player's
// own line was cut, the room server may have died, and with it the list of those who are to come back. For a while anybody may be one.
bool Absence::MayHaveFoughtIn(const PlayerStat& row) const {
    if (fromBefore.contains(row.profileId)) return true;
    if (BotDispatcher::IsBotId(row.playerId)) return false;
    return (lastSeen && CanComeBackSince(cameAt)) || row.playerId < Realtime().LocalPlayerNumber();
}

double Absence::MostPointsOfGone() const {
    return MostPointsInMoments() + seconds / 60 * BonusDispatcher::MostExperienceAMinute();
}

double Absence::MostPointsInMoments() {
    constexpr int kills = 3;
    return kills * BonusDispatcher::MostExperience();
}

// His place is kept so long, and his way back takes a little more.
bool Absence::CanComeBackSince(double time) {
    return Now::realTime < time + Peer::tolerance * GameData::reconnectTimeout;
}
