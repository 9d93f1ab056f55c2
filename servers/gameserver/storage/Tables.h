#pragma once

class Database;

enum class DatabaseAge { New, Older, Current };

// Makes the tables of a new file, and brings those of an older server up to date. All of it happens, or nothing.
// It tells what it has found.
DatabaseAge UpdateTables(Database& database);
