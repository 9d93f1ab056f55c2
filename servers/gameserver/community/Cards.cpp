#include "servers/gameserver/community/Cards.h"

#include <algorithm>

#include "servers/gameserver/Presence.h"
#include "servers/gameserver/community/Board.h"
#include "servers/gameserver/community/Clan.h"
#include "servers/gameserver/requests/Request.h"

const Cards::Card& Cards::CardOf(int player) {
    if (auto known = players.find(player); known != players.end()) return known->second;
    auto row = context.database.Run(
        "SELECT nickname, experience, lastVisit, vipUntil, network, uid, hidesFlag, clan, country FROM cards LEFT JOIN members USING "
        "(player) "
        "WHERE player = ?",
        player);
    if (!row) throw Refusal("no such player");

    Card card{Json::object(), std::string(row.Text(8))};
    if (card.country.empty()) card.country = context.settings.country.code;
    if (row.Number(6)) card.country = "unknown";  // the player hides the flag
    card.player["id"] = player;
    card.player["nickName"] = row.Text(0);
    card.player["score"] = row.Number(1);
    card.player["lastActiveTime"] = std::max(row.Number(2), (long long)context.presence.LastSeen(player));
    card.player["isVip"] = double(row.Number(3)) > context.now;
    if (!row.Text(4).empty()) card.player[std::string(row.Text(4))] = row.Text(5);  // the network's name is the key
    if (int clan = int(row.Number(7))) card.player["clan"] = Clan(clan);
    return players[player] = std::move(card);
}

Json Cards::Player(int player) {
    return CardOf(player).player;
}

Json Cards::Row(int player, int place) {
    Json row = Player(player);
    row["place"] = place;
    row["countryCode"] = CardOf(player).country;
    return row;
}

Json Cards::Clan(int id) {
    Json& card = clans[id];
    if (!card.is_null()) return card;
    auto clan = ::Clan::Load(context.database, id);
    long long score = Board(context.database, Board::Of::Clans, Board::allTime).ScoreOf(id).value_or(0);
    return card = {{"id", id},
                   {"name", clan.name},
                   {"slogan", clan.slogan},
                   {"image", clan.emblem},
                   {"membersCount", clan.members},
                   {"score", ScoreForGame(score)}};
}
