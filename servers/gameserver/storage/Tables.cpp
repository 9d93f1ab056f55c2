#include "servers/gameserver/storage/Tables.h"

#include <functional>
#include <iterator>
#include <map>
#include <stdexcept>

#include "engine/base/LetterCase.h"
#include "servers/gameserver/community/Board.h"
#include "servers/gameserver/storage/Database.h"

// A file's `user_version` counts the steps that it has had. Never change a step that has shipped: add a new one.

// The oldest files have these tables, but haven't counted the step. Devices, tokens and passwords are stored as digests, so nobody who
// reads the file can log in with them.
static void AddPlayers(Database& database) {
    database.RunScript(R"(
        CREATE TABLE IF NOT EXISTS players (id INTEGER PRIMARY KEY, profile TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS devices (device TEXT PRIMARY KEY, player INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS sessions (id INTEGER PRIMARY KEY, token TEXT NOT NULL UNIQUE, player INTEGER NOT NULL);
        CREATE INDEX IF NOT EXISTS sessions_of_player ON sessions (player);
        CREATE TABLE IF NOT EXISTS accounts (email TEXT PRIMARY KEY, player INTEGER NOT NULL, password TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS battles (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, request TEXT NOT NULL,
                                            battle TEXT NOT NULL);
        CREATE INDEX IF NOT EXISTS battles_of_player ON battles (player);
        CREATE TABLE IF NOT EXISTS orders (id TEXT PRIMARY KEY, player INTEGER NOT NULL, product TEXT NOT NULL) WITHOUT ROWID;
    )");
}

static void AddServices(Database& database) {
    database.RunScript(R"(
        CREATE INDEX accounts_of_player ON accounts (player);
        CREATE TABLE links (network TEXT, uid TEXT, player INTEGER NOT NULL, PRIMARY KEY (network, uid)) WITHOUT ROWID;
        CREATE TABLE resets (email TEXT PRIMARY KEY, code TEXT NOT NULL UNIQUE, time INTEGER NOT NULL);
        CREATE TABLE conversions (player INTEGER PRIMARY KEY, text TEXT NOT NULL);
        CREATE TABLE screenshots (player INTEGER PRIMARY KEY, name TEXT NOT NULL UNIQUE, base64 TEXT NOT NULL);
        CREATE TABLE support (id INTEGER PRIMARY KEY, player INTEGER NOT NULL, isReply INTEGER NOT NULL, text TEXT NOT NULL,
                              email TEXT NOT NULL, time INTEGER NOT NULL);
        CREATE INDEX support_of_player ON support (player);
    )");
}

// Ids of clans, applications and messages are never reused, because the game remembers them. Profiles count the last visit from 1971, cards
// from 1970. Board 0 has all players, of all time. Scores are negated, so that the index begins with the highest. `bands` counts a board's
// members in each range of scores.
static void AddCommunity(Database& database) {
    database.RunScript(R"(
        CREATE TABLE cards (player INTEGER PRIMARY KEY, nickname TEXT NOT NULL, experience INTEGER NOT NULL, lastVisit INTEGER NOT NULL,
                            vipUntil INTEGER NOT NULL, network TEXT NOT NULL, uid TEXT NOT NULL, hidesFlag INTEGER NOT NULL);
        CREATE TABLE scores (board INTEGER, member INTEGER, negated INTEGER NOT NULL, PRIMARY KEY (board, member)) WITHOUT ROWID;
        CREATE INDEX scores_in_order ON scores (board, negated, member);
        CREATE TABLE bands (board INTEGER, band INTEGER, members INTEGER NOT NULL, PRIMARY KEY (board, band)) WITHOUT ROWID;
        CREATE TABLE friends (player INTEGER, friend INTEGER, PRIMARY KEY (player, friend)) WITHOUT ROWID;

        CREATE TABLE clans (id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL, folded TEXT NOT NULL UNIQUE, slogan TEXT NOT NULL,
                            emblem TEXT NOT NULL, commander INTEGER NOT NULL);
        CREATE TABLE members (player INTEGER PRIMARY KEY, clan INTEGER NOT NULL, joined INTEGER NOT NULL, score INTEGER NOT NULL DEFAULT 0,
                              week INTEGER NOT NULL DEFAULT 0, weekScore INTEGER NOT NULL DEFAULT 0);
        CREATE INDEX members_of_clan ON members (clan);
        CREATE TABLE applications (id INTEGER PRIMARY KEY AUTOINCREMENT, clan INTEGER NOT NULL, player INTEGER NOT NULL,
                                   time INTEGER NOT NULL, UNIQUE (player, clan));
        CREATE INDEX applications_to_clan ON applications (clan);

        CREATE TABLE messages (id INTEGER PRIMARY KEY AUTOINCREMENT, room TEXT NOT NULL, player INTEGER NOT NULL, text TEXT NOT NULL,
                               time INTEGER NOT NULL);
        CREATE INDEX messages_of_room ON messages (room);
        CREATE TABLE blacklist (reader INTEGER, writer INTEGER, PRIMARY KEY (reader, writer)) WITHOUT ROWID;
        CREATE TABLE complaints (about INTEGER, player INTEGER, time INTEGER NOT NULL, text TEXT NOT NULL, PRIMARY KEY (about, player));

        INSERT INTO cards SELECT id, profile ->> 'NickName', profile ->> 'Experience', CAST(profile ->> 'LastVisit' AS INTEGER) + 31536000,
            profile ->> 'VipExpiration', coalesce(profile ->> '$.Services.network', ''), coalesce(profile ->> '$.Services.uid', ''),
            coalesce(profile ->> '$.ClientSettings.HideMyFlag', 0) FROM players;
        INSERT INTO scores SELECT 0, player, -experience FROM cards WHERE experience > 0;
    )");
    Board(database, Board::Of::Players, Board::allTime).CountBands();
}

static void AddCountries(Database& database) {
    database.RunScript("ALTER TABLE cards ADD COLUMN country TEXT NOT NULL DEFAULT ''");
}

static void AddLimits(Database& database) {
    database.RunScript(R"(
        ALTER TABLE accounts ADD COLUMN confirmation TEXT NOT NULL DEFAULT '';
        CREATE TABLE mails (email TEXT, time INTEGER, player INTEGER NOT NULL, PRIMARY KEY (email, time)) WITHOUT ROWID;
        CREATE INDEX mails_by_time ON mails (time);
        CREATE INDEX mails_of_player ON mails (player);
        ALTER TABLE screenshots ADD COLUMN time INTEGER NOT NULL DEFAULT 0;
        CREATE INDEX screenshots_by_time ON screenshots (time);
        CREATE TABLE visitors (player INTEGER PRIMARY KEY, time INTEGER NOT NULL);
        CREATE INDEX visitors_by_time ON visitors (time);
        CREATE INDEX devices_of_player ON devices (player);
        CREATE INDEX friends_by_friend ON friends (friend);
        CREATE INDEX blacklist_by_writer ON blacklist (writer);
    )");
}

// From this step on, each mail has its own link. `mailbox` is the address without the parts that many hosts ignore. Existing accounts
// belong to their players, whether they had been confirmed or not.
static void AddMailedLinks(Database& database) {
    database.RunScript(R"(
        ALTER TABLE accounts DROP COLUMN confirmation;
        ALTER TABLE mails ADD COLUMN code TEXT NOT NULL DEFAULT '';
        ALTER TABLE mails ADD COLUMN mailbox TEXT NOT NULL DEFAULT '';
        ALTER TABLE mails ADD COLUMN isNew INTEGER NOT NULL DEFAULT 0;
        UPDATE mails SET code = coalesce((SELECT code FROM resets WHERE resets.email = mails.email AND resets.time = mails.time), '');
        CREATE INDEX mails_by_code ON mails (code);
        CREATE INDEX mails_by_mailbox ON mails (mailbox, time);
        DROP TABLE resets;
    )");
}

// `claims`: players who would like to have an address. A mail of player 0 was requested by nobody in particular. `carriedOut`: the requests
// that each run of a game has had carried out, deleted with its token. Before this step, profiles held the last of them.
static void AddClaimsAndRequests(Database& database) {
    database.RunScript(R"(
        ALTER TABLE mails DROP COLUMN isNew;
        CREATE TABLE claims (email TEXT, player INTEGER, time INTEGER NOT NULL, PRIMARY KEY (email, player)) WITHOUT ROWID;
        CREATE INDEX claims_by_time ON claims (time);
        INSERT INTO claims SELECT email, player, max(time) FROM mails WHERE player != 0 GROUP BY email, player;

        CREATE TABLE carriedOut (session INTEGER, request TEXT, PRIMARY KEY (session, request)) WITHOUT ROWID;
        CREATE TRIGGER session_ends AFTER DELETE ON sessions BEGIN DELETE FROM carriedOut WHERE session = old.id; END;
        INSERT OR IGNORE INTO carriedOut
            SELECT session, value FROM (SELECT player, max(id) AS session FROM sessions GROUP BY player)
            JOIN players ON players.id = player, json_each(iif(json_valid(profile), profile, '{}'), '$.CarriedOut');
    )");
}

// Requests are now known by their numbers in a run. The signatures that were kept before let a single player fill the disk.
static void NumberRequests(Database& database) {
    database.RunScript(R"(
        DROP TABLE carriedOut;
        CREATE TABLE carriedOut (session INTEGER, number INTEGER, PRIMARY KEY (session, number)) WITHOUT ROWID;
    )");
}

// The host's lists, the logs and other players' friends still name players who are gone, so no newcomer may get their numbers.
static void KeepNumbersOfPlayers(Database& database) {
    database.RunScript(R"(
        CREATE TABLE numbered (id INTEGER PRIMARY KEY AUTOINCREMENT, profile TEXT NOT NULL);
        INSERT INTO numbered SELECT id, profile FROM players;
        DROP TABLE players;
        ALTER TABLE numbered RENAME TO players;
    )");
}

// The odometers of flying vehicles used to count in points of many metres. Newer games have already converted their player's total to
// metres, and marked it so.
static void MakeWaysMetres(Database& database, int metresInOdometerPoint) {
    database.Run(R"(
        WITH stored AS (SELECT id, iif(json_valid(profile), profile, '{}') ->> '$.ClientSettings.OverallBattleStatisticsJson' AS text
                        FROM players),
             old AS (SELECT id, iif(json_valid(text), text, '{}') AS totals FROM stored)
        UPDATE players SET profile = json_set(profile, '$.ClientSettings.OverallBattleStatisticsJson', json_set(totals,
            '$.TotalMileage', min((totals ->> 'TotalMileage') * ?, 2147483647), '$.MileageIsInMetres', 1) || '')  -- a text that holds JSON
        FROM old WHERE old.id = players.id AND totals ->> 'TotalMileage' > 0 AND totals ->> 'MileageIsInMetres' IS NULL
    )",
                 metresInOdometerPoint);
}

// The server used to know the small forms of only a few letters with accents, so players who typed "sói đen" didn't find "Sói Đen". A clan
// keeps the old form if another clan has taken the new one.
static void FoldNamesOfClans(Database& database) {
    std::map<int, std::string> names;
    for (auto row = database.Run("SELECT id, name FROM clans"); row; row.Next()) names[int(row.Number(0))] = row.Text(1);
    for (auto& [id, name] : names) database.Run("UPDATE OR IGNORE clans SET folded = ? WHERE id = ?", InSmallLetters(name), id);
}

DatabaseAge UpdateTables(Database& database, const Upgrade& upgrade) {
    const std::function<void(Database&)> steps[] = {AddPlayers,
                                                    AddServices,
                                                    AddCommunity,
                                                    AddCountries,
                                                    AddLimits,
                                                    AddMailedLinks,
                                                    AddClaimsAndRequests,
                                                    NumberRequests,
                                                    KeepNumbersOfPlayers,
                                                    [&](Database& database) {
                                                        const int metres = upgrade.metresInOdometerPoint;
                                                        if (metres > 1) MakeWaysMetres(database, metres);
                                                    },
                                                    FoldNamesOfClans};

    database.Run("BEGIN IMMEDIATE");
    const bool isNew = !database.Run("SELECT 1 FROM sqlite_master");
    size_t done = size_t(database.Run("PRAGMA user_version").Number(0));
    if (done > std::size(steps)) throw std::runtime_error("the database was written by a newer server");
    const DatabaseAge age = isNew ? DatabaseAge::New : done < std::size(steps) ? DatabaseAge::Older : DatabaseAge::Current;
    for (; done < std::size(steps); done++) steps[done](database);
    database.RunScript("PRAGMA user_version = " + std::to_string(done));
    database.Run("COMMIT");  // after an exception, SQLite rolls everything back when the file is closed
    return age;
}
