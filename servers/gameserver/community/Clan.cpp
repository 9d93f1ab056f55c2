#include "servers/gameserver/community/Clan.h"

#include "engine/base/LetterCase.h"
#include "engine/base/Utf8.h"
#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/Text.h"
#include "servers/gameserver/community/Board.h"
#include "servers/gameserver/requests/Request.h"

std::vector<Application> Clan::Applications(Database& database) const {
    std::vector<Application> applications;
    // First the ten who have played most, because anybody can make countless players who hardly have. Then those who have waited longest.
    // Players who were rejected may apply again, so those on the commander's blacklist are left out.
    for (auto row = database.Run("SELECT id, player, time FROM (SELECT *, row_number() OVER (ORDER BY experience DESC, id) AS place "
                                 "FROM applications JOIN cards USING (player) WHERE clan = ? AND player NOT IN "
                                 "(SELECT writer FROM blacklist WHERE reader = ?)) ORDER BY min(place, 11), id LIMIT 20",
                                 id, commander);
         row; row.Next())
        applications.push_back({int(row.Number(0)), int(row.Number(1)), row.Number(2)});
    return applications;
}

Clan Clan::Load(Database& database, int id) {
    auto row =
        database.Run("SELECT name, slogan, emblem, commander, (SELECT count(*) FROM members WHERE clan = ?1) FROM clans WHERE id = ?1", id);
    if (!row) throw Refusal("no such clan");
    return {id, std::string(row.Text(0)), std::string(row.Text(1)), std::string(row.Text(2)), int(row.Number(3)), int(row.Number(4))};
}

int Clan::Of(Database& database, int player) {
    auto row = database.Run("SELECT clan FROM members WHERE player = ?", player);
    return row ? int(row.Number(0)) : 0;
}

int Clan::Named(Database& database, const std::string& name) {
    auto row = database.Run("SELECT id FROM clans WHERE folded = ?", InSmallLetters(name));
    return row ? int(row.Number(0)) : 0;
}

static void TellOfClan(Request& request, int player) {
    ChangeProfile(request, player, &Profile::TellGameWithNextSave);
}

static void CheckFree(const Request& request, Http::Error ifLevelIsLow) {
    if (request.profile.Level() < clanLevel) throw Refusal(ifLevelIsLow, "the player's level is too low");
    if (Clan::Of(request.database, request.profile.id)) throw Refusal(Http::Error::ClanMemberAlreadyInClan, "the player has a clan");
}

static void CheckRoom(const Request& request, const Clan& clan) {
    if (clan.members >= request.catalogue.community.mostClanMembers) throw Refusal(Http::Error::ClanIsFull, "the clan is full");
}

Clan OwnClan(const Request& request) {
    int clan = Clan::Of(request.database, request.profile.id);
    if (!clan) throw Refusal(Http::Error::PlayerNotInClan, "the player has no clan");
    return Clan::Load(request.database, clan);
}

static Clan CommandedClan(const Request& request) {
    Clan clan = OwnClan(request);
    if (clan.commander != request.profile.id) throw Refusal(Http::Error::ClanMemberIsNotCommander, "the player isn't the commander");
    return clan;
}

// A member has no applications, so nobody gets into two clans.
static void Admit(Request& request, int clan, int player) {
    request.database.Run("INSERT INTO members (player, clan, joined) VALUES (?, ?, ?)", player, clan, (long long)request.now);
    request.database.Run("DELETE FROM applications WHERE player = ?", player);
    TellOfClan(request, player);
}

static void Dismiss(Request& request, int player) {
    request.database.Run("DELETE FROM members WHERE player = ?", player);
    TellOfClan(request, player);
}

void FoundClan(Request& request, const std::string& name, const std::string& slogan, const std::string& emblem) {
    Database& database = request.database;
    CheckFree(request, Http::Error::ClanLowLevelForCreateClan);
    if (!IsName(name, 16) || Characters(name)->size() < 3) throw Refusal(Http::Error::ClanInvalidName, "a bad name");
    if (!slogan.empty() && !IsLine(slogan, 60)) throw Refusal(Http::Error::ClanInvalidSlogan, "a bad slogan");
    if (Clan::Named(database, name)) throw Refusal(Http::Error::ClanNameAlreadyExists, "the name is taken");

    database.Run("INSERT INTO clans (name, folded, slogan, emblem, commander) VALUES (?, ?, ?, ?, ?)", name, InSmallLetters(name), slogan,
                 emblem, request.profile.id);
    int clan = int(database.LastId());
    Board(database, Board::Of::Clans, Board::allTime).Add(clan, 0);  // players find clans on this board
    Admit(request, clan, request.profile.id);
}

void ApplyToClan(Request& request, int clan) {
    CheckFree(request, Http::Error::ClanLowLevelForJoinClan);
    CheckRoom(request, Clan::Load(request.database, clan));
    int player = request.profile.id;
    request.database.Run("INSERT OR IGNORE INTO applications (clan, player, time) VALUES (?, ?, ?)", clan, player, (long long)request.now);
    request.database.Run(
        "DELETE FROM applications WHERE player = ?1 AND id NOT IN (SELECT id FROM applications WHERE player = ?1 ORDER BY id DESC LIMIT 5)",
        player);
}

void DecideApplication(Request& request, int application, bool approved) {
    Clan clan = CommandedClan(request);
    int applicant = 0;
    if (auto row = request.database.Run("SELECT player FROM applications WHERE id = ? AND clan = ?", application, clan.id))
        applicant = int(row.Number(0));

    // An application that is gone may still be shown, and the commander must be able to dismiss it.
    if (!approved) {
        request.database.Run("DELETE FROM applications WHERE id = ? AND clan = ?", application, clan.id);
        return;
    }
    if (!applicant) throw Refusal("the clan has no such application");
    CheckRoom(request, clan);
    Admit(request, clan.id, applicant);
}

static void Dissolve(Request& request, int clan) {
    Database& database = request.database;
    database.Run("DELETE FROM clans WHERE id = ?", clan);
    database.Run("DELETE FROM applications WHERE clan = ?", clan);
    database.Run("DELETE FROM messages WHERE room = ?", std::to_string(clan));
    for (int week : {Board::allTime, WeekOf(request.now)}) Board(database, Board::Of::Clans, week).Remove(clan);
}

void LeaveClan(Request& request) {
    Clan clan = OwnClan(request);
    Dismiss(request, request.profile.id);
    if (clan.members == 1)
        Dissolve(request, clan.id);
    else if (clan.commander == request.profile.id)
        request.database.Run(
            "UPDATE clans SET commander = (SELECT player FROM members WHERE clan = ?1 ORDER BY joined LIMIT 1) WHERE id = ?1", clan.id);
}

void RemoveFromClan(Request& request, int player) {
    Clan clan = CommandedClan(request);
    if (player == clan.commander) throw Refusal(Http::Error::ClanCanNotRemoveCommander, "the commander can only leave");
    if (Clan::Of(request.database, player) != clan.id) throw Refusal(Http::Error::ClanPlayerIsNotInClan, "the player isn't a member");
    Dismiss(request, player);
}
