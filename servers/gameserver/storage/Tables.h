#pragma once

class Database;

// Makes the tables of a new file, and brings those of an older server up to date. All of it happens, or nothing. True: there was something
// to bring up to date.
bool UpdateTables(Database& database);
