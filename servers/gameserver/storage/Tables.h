#pragma once

class Database;

enum class DatabaseAge { New, Older, Current };

// What an older file doesn't say about itself, but the edition knows.
struct Upgrade {
    int metresInOdometerPoint = 1;  // the odometers of flying vehicles once counted in points of this many metres
};

// Creates the tables of a new file, and upgrades those of an older server, all or nothing. Returns which kind of file it was.
DatabaseAge UpdateTables(Database& database, const Upgrade& upgrade);
