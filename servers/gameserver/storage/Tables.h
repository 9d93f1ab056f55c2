#pragma once

class Database;

enum class DatabaseAge { New, Older, Current };

// What an older file doesn't say about itself, and the edition knows.
struct Upgrade {
    int metresInOdometerPoint = 1;  // the odometers of what flies once counted in points of so many metres
};

// Makes the tables of a new file, and brings those of an older server up to date. All of it happens, or nothing. Tells what it has found.
DatabaseAge UpdateTables(Database& database, const Upgrade& upgrade);
