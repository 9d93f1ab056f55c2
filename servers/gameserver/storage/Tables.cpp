#include "servers/gameserver/storage/Tables.h"

#include <iterator>
#include <stdexcept>

#include "servers/gameserver/storage/Database.h"

// A file's `user_version` counts the steps that it has had. A step that has shipped is never changed: add one.

// The oldest files have these tables without having counted the step. Devices, tokens and passwords are kept as digests: who reads
// the file can't log in with them.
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

void UpdateTables(Database& database) {
    static void (*const steps[])(Database&) = {AddPlayers, AddServices};

    database.Run("BEGIN IMMEDIATE");
    size_t done = size_t(database.Run("PRAGMA user_version").Number(0));
    if (done > std::size(steps)) throw std::runtime_error("the database was written by a newer server");
    for (; done < std::size(steps); done++) steps[done](database);
    database.RunScript("PRAGMA user_version = " + std::to_string(done));
    database.Run("COMMIT");
}
