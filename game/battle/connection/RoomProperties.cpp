#include "game/battle/connection/RoomProperties.h"

#include <algorithm>
#include <cmath>

#include "engine/net/RealtimeClient.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomGuard.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/ScoreCounter.h"

using Disconnect::PlayerDisconnectInfo;
using Matchmaking::RoomCountryInfo;

RoomProperties RoomProperties::Here() {
    static const NetValue::Table none;
    if (const NetValue::Table* accepted = RoomGuard::Accepted()) return RoomProperties(*accepted);
    const Room* room = Realtime().CurrentRoom();
    return RoomProperties(room ? room->properties : none);
}

const NetValue& RoomProperties::At(std::string_view key) const {
    static const NetValue none;
    const auto found = written->find(key);
    return found == written->end() ? none : found->second;
}

template <class T>
T RoomProperties::Or(std::string_view key, T otherwise) const {
    const T* value = At(key).Get<T>();
    return value ? *value : otherwise;
}

int RoomProperties::Count(std::string_view key, int most) const {
    return std::clamp(Or(key, 0), 0, most);
}

bool RoomProperties::AreComplete() const {
    return At(RoomKey::map).Is<int>() && At(RoomKey::level).Is<int>() && At(RoomKey::mode).Is<int>();
}

std::string RoomProperties::Key() const {
    return Or(RoomKey::again, std::string());
}

int RoomProperties::Map() const {
    return Or(RoomKey::map, 0);
}

int RoomProperties::Level() const {
    return Or(RoomKey::level, 0);
}

GameData::GameMode RoomProperties::Mode() const {
    using enum GameData::GameMode;
    const auto mode = static_cast<GameData::GameMode>(Or(RoomKey::mode, 0));
    return mode == Deathmatch || mode == Team ? mode : Unknown;
}

bool RoomProperties::IsOfBeginner() const {
    return Or(RoomKey::ofBeginner, false);
}

int RoomProperties::ReservedPlaces() const {
    return Count(RoomKey::reservedPlaces, GameData::maxPlayers);
}

int RoomProperties::Bots() const {
    return Count(RoomKey::bots, GameData::maxPlayers);
}

// Only special countries have teams of their own; the team "**" is for all others. A team for any other country would stay empty, because
// MatchMaker sends that country's players to "**". So it counts as open.
std::vector<RoomCountryInfo> RoomProperties::Teams() const {
    using namespace Matchmaking::MatchMaker;
    const auto* found = At(RoomKey::teams).Get<std::vector<RoomCountryInfo>>();
    std::vector<RoomCountryInfo> teams = found ? *found : std::vector<RoomCountryInfo>();
    teams.resize(2);
    for (RoomCountryInfo& team : teams) {
        team.players = std::clamp(team.players, 0, GameData::maxPlayers);
        if (team.countryName != REGULAR_TEAM_COUNTRY_SYMBOL && !IfCountryIsSpecial(team.countryName)) team.countryName.clear();
    }
    return teams;
}

double RoomProperties::Created() const {
    const double now = Realtime().Time(), time = Or(RoomKey::created, now);
    return time > 0 && time < now ? time : now;
}

double RoomProperties::NextBonuses(double interval) const {
    const double now = Realtime().Time(), time = Or(RoomKey::nextBonuses, now);
    return time > 0 && time <= now + interval ? time : now;
}

int RoomProperties::Bonuses() const {
    return Count(RoomKey::bonuses, BonusDispatcher::MAX_BONUSES_IN_ROOM);
}

int RoomProperties::Stake() const {
    return Count(RoomKey::stake, GoldRush::MAX_AWARD);
}

int RoomProperties::GoldLeader() const {
    return std::max(Or(RoomKey::goldLeader, 0), 0);
}

bool RoomProperties::AwardPermission() const {
    return Or(RoomKey::awardPermission, false);
}

int RoomProperties::LastMaster() const {
    return Or(RoomKey::lastMaster, -1);
}

std::string RoomProperties::BrokenScenery() const {
    return Or(RoomKey::brokenScenery, std::string());
}

std::optional<std::array<int, 2>> RoomProperties::PointsOfGone() const {
    const auto* written = At(RoomKey::pointsOfGone).Get<NetValue::Array>();
    if (!written || written->size() != 2) return std::nullopt;
    std::array<int, 2> teams = {};
    for (size_t team : {0, 1})
        if (const int* points = (*written)[team].Get<int>()) teams[team] = ScoreCounter::Bounded(*points);
    return teams;
}

std::vector<PlayerDisconnectInfo> RoomProperties::BusyList() const {
    const auto* found = At(RoomKey::busyList).Get<std::vector<PlayerDisconnectInfo>>();
    std::vector<PlayerDisconnectInfo> list = found ? *found : std::vector<PlayerDisconnectInfo>();
    if (std::ssize(list) > GameData::maxPlayers) list.resize(GameData::maxPlayers);
    const float latest = float(Realtime().Time()) + GameData::reconnectTimeout;
    for (PlayerDisconnectInfo& kept : list) {
        kept.ReconnectTill = kept.ReconnectTill < latest ? kept.ReconnectTill : latest;  // also replaces a NaN
        kept.TeamId = kept.TeamId == 0 ? 0 : 1;
    }
    return list;
}
