#pragma once

class Database;

enum class DatabaseAge { New, Older, Current };

// Makes the tables of a new file, and brings those of an older server up to date. All of it happens, or nothing.
// It tells what it has found. Of so many metres was a point of the odometer once.
DatabaseAge UpdateTables(Database& database, int oldOdometerPoint);
