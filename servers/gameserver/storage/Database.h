#pragma once
#include <sqlite3.h>

#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>

// The rows of a statement's result. True while there is a current row: `for (auto row = database.Run(...); row; row.Next())`.
class Rows {
public:
    explicit Rows(sqlite3_stmt* statement) : statement(statement) { Next(); }
    Rows(const Rows&) = delete;
    ~Rows() { sqlite3_reset(statement); }

    explicit operator bool() const { return onRow; }
    void Next();
    long long Number(int column) const { return sqlite3_column_int64(statement, column); }
    std::string_view Text(int column) const;

private:
    sqlite3_stmt* statement;
    bool onRow = false;
};

// An SQLite file, for one thread at a time. Values reach a statement only through its question marks, never as part of its text.
class Database {
public:
    enum class Access { Read, Write };
    // Thrown by a statement that would change something, if the access is Read. The store then repeats the whole work where it may write.
    struct WouldWrite {};

    explicit Database(const std::filesystem::path& file, Access access = Access::Write);
    Database(const Database&) = delete;
    ~Database();

    // The text must be a literal, because each statement is prepared once and cached under its text's address.
    template <class... Values>
    Rows Run(const char* sql, const Values&... values) {
        sqlite3_stmt* statement = Prepared(sql);
        int place = 0;
        (Bind(statement, ++place, values), ...);
        return Rows(statement);
    }
    void RunScript(const std::string& statements);  // for creating the tables; ignores the access

    // Throws WouldWrite at once if the access is Read. For work that takes long and always writes in the end: it would be done twice.
    void ExpectWrite() const {
        if (access == Access::Read) throw WouldWrite();
    }
    bool InTransaction() const { return !sqlite3_get_autocommit(file); }
    std::runtime_error Damage(const std::string& what) const;  // to be thrown when `what` is stored here but can't be read
    long long LastId() const { return sqlite3_last_insert_rowid(file); }

private:
    explicit Database(Access access) : access(access) {}
    sqlite3_stmt* Prepared(const char* sql);
    static void Bind(sqlite3_stmt* statement, int place, long long value) { sqlite3_bind_int64(statement, place, value); }
    // An empty view may hold a null pointer, which would be stored as NULL.
    static void Bind(sqlite3_stmt* statement, int place, std::string_view value) {
        sqlite3_bind_text(statement, place, value.empty() ? "" : value.data(), int(value.size()), SQLITE_TRANSIENT);
    }

    sqlite3* file = nullptr;
    Access access;
    std::unordered_map<const char*, sqlite3_stmt*> statements;
};
