#include <algorithm>

#include "engine/net/GuardedLog.h"
#include "servers/gameserver/Text.h"
#include "servers/gameserver/community/Cards.h"
#include "servers/gameserver/community/Clan.h"
#include "servers/gameserver/requests/Handlers.h"

// A common room is stored under its area's key, and a clan's room under the clan's id.

// The room's messages after the one whose id the field holds, without those by players on the reader's blacklist. A request that only reads
// may ask for several rooms, so it names that field after the room; one that writes names it "lastMessageId".
static Json NewMessages(const Request& request, Cards& cards, const std::string& room, const char* lastIdField) {
    long long lastId = request.form.Has(lastIdField) ? request.form.Number(lastIdField, 0, 2000000000) : 0;
    Json messages = Json::array();
    for (auto row = request.database.Run("SELECT id, player, text, time FROM messages WHERE room = ? AND id > ? AND NOT EXISTS "
                                         "(SELECT 1 FROM blacklist WHERE reader = ? AND writer = messages.player) ORDER BY id",
                                         room, lastId, request.profile.id);
         row; row.Next()) {
        Json message = cards.Player(int(row.Number(1)));
        message["messageId"] = row.Number(0);
        message["message"] = row.Text(2);
        message["createTime"] = row.Number(3);
        message["isModerator"] = request.settings.PrivilegeOf(int(row.Number(1))) != Privilege::None;
        messages.push_back(std::move(message));
    }
    return messages;
}

static bool IsBanned(const Request& request) {
    return request.profile.services.chatBanUntil > request.now;
}

static void Write(Request& request, const std::string& room) {
    // 1. Check the player and the message.
    const Community& rules = request.catalogue.community;
    const std::string& text = request.form.Text("message", 10000);
    if (IsBanned(request) || request.profile.Level() < rules.levelToChat)
        throw Refusal(Http::Error::InternalInvalidChatMessage, "the player may not write");
    if (!IsLine(text, GameRules::longestChatMessage)) throw Refusal(Http::Error::InternalInvalidChatMessage, "a bad message");

    // 2. Limit the rate: each message takes up some seconds, and a player may be a few messages ahead of the clock.
    double& busyUntil = request.profile.services.chatBusyUntil;
    busyUntil = std::max(busyUntil, request.now) + rules.secondsAMessage;
    if (busyUntil - request.now > rules.secondsAMessage * rules.messagesInARow)
        throw Refusal(Http::Error::InternalInvalidChatMessage, "too many messages");

    // 3. Store it. A room keeps its last hundred messages.
    request.database.Run("INSERT INTO messages (room, player, text, time) VALUES (?, ?, ?, ?)", room, request.profile.id, text,
                         (long long)request.now);
    request.database.Run(
        "DELETE FROM messages WHERE room = ?1 AND id <= (SELECT id FROM messages WHERE room = ?1 ORDER BY id DESC LIMIT 1 OFFSET 100)",
        room);
}

static Json CommonRoom(const Request& request, Cards& cards, const Area& area, const char* lastIdField) {
    Json room = {{"name", area.name}, {"code", area.code}};
    room["messages"] = NewMessages(request, cards, area.key, lastIdField);
    return room;
}

Json TellChat(Request& request) {
    Cards cards(request);
    Json answer = {{"ban", IsBanned(request) ? (long long)request.profile.services.chatBanUntil : 0},
                   {"isInClan", Clan::Of(request.database, request.profile.id) > 0},
                   {"messages", Json::object()}};
    for (const Area* area : request.settings.Areas())
        if (area->IsKnown()) answer["messages"][area->key] = CommonRoom(request, cards, *area, area->key);
    return answer;
}

Json WriteInChat(Request& request) {
    auto areas = request.settings.Areas();
    const std::string& room = request.form.Text("room", 20);
    auto area = std::ranges::find_if(areas, [&](const Area* area) { return area->key == room && area->IsKnown(); });
    if (area == areas.end()) throw Refusal("no such room");
    if (IsBanned(request)) return {{"ban", (long long)request.profile.services.chatBanUntil}, {"messages", Json::object()}};

    // All players at one address share a limit, so that nobody can fill the room by having many. Players who write rarely have a second
    // limit, which frequent writers can't use up. Both are taken after Write, so that a message that it refuses costs the others nothing.
    constexpr double rarely = 60;  // seconds
    const bool isRare = request.profile.services.chatBusyUntil < request.now - rarely;
    Write(request, room);
    AddressShares& shares = request.shares;
    if (!shares.messages.Take(request.sender) && !(isRare && shares.rareMessages.Take(request.sender)))
        throw Refusal(Http::Error::InternalInvalidChatMessage, "too many messages from one address");

    Cards cards(request);
    return {{"ban", 0}, {"messages", {{room, CommonRoom(request, cards, **area, "lastMessageId")}}}};
}

static Json ClanRoom(const Request& request, const Clan& clan, const char* lastIdField) {
    Cards cards(request);
    Json room = {{"name", clan.name}, {"code", clan.emblem}, {"requests", Json::array()}};
    room["messages"] = NewMessages(request, cards, std::to_string(clan.id), lastIdField);
    if (clan.commander != request.profile.id) return room;
    for (const Application& application : clan.Applications(request.database)) {
        Json& shown = room["requests"].emplace_back(cards.Player(application.player));
        shown["requestId"] = application.id;
        shown["createTime"] = application.time;
    }
    return room;
}

Json TellClanChat(Request& request) {
    return ClanRoom(request, OwnClan(request), "clan");
}

Json WriteInClanChat(Request& request) {
    Clan clan = OwnClan(request);
    Write(request, std::to_string(clan.id));
    return ClanRoom(request, clan, "lastMessageId");
}

Json BanFromChat(Request& request) {
    int player = OtherPlayer(request);
    if (request.settings.PrivilegeOf(request.profile.id) <= request.settings.PrivilegeOf(player))
        throw Refusal("the player has no right to ban this one");
    ChangeProfile(request, player,
                  [&](Profile& banned) { banned.services.chatBanUntil = request.now + request.catalogue.community.banSeconds; });
    const std::string who = "player " + std::to_string(request.profile.id);
    request.log.Tell("bans of " + who, who + " bans player " + std::to_string(player) + " from the chat", request.now);
    return {};
}

// Moderators see complaints on the support page, with the player's last messages, the newest first. These are more than the player can add
// while somebody is complaining.
Json Complain(Request& request) {
    const Community& rules = request.catalogue.community;
    if (!rules.complaints || request.profile.Level() < rules.levelToComplain) throw Refusal("the player may not complain");
    request.database.Run(
        "INSERT OR REPLACE INTO complaints (about, player, time, text) VALUES (?1, ?2, ?3, coalesce((SELECT group_concat(text, ' / ') FROM "
        "(SELECT text FROM messages WHERE room IN ('country', 'region', 'city') AND player = ?1 ORDER BY id DESC LIMIT 10)), ''))",
        OtherPlayer(request), request.profile.id, (long long)request.now);
    return {};
}

Json AddToBlacklist(Request& request) {
    constexpr int longest = 1000;  // names
    int reader = request.profile.id;
    request.database.Run("INSERT OR IGNORE INTO blacklist (reader, writer) VALUES (?, ?)", reader, OtherPlayer(request));
    if (request.database.Run("SELECT count(*) FROM blacklist WHERE reader = ?", reader).Number(0) > longest)
        throw Refusal("the blacklist is full");  // the exception also takes back the new name
    return {};
}
