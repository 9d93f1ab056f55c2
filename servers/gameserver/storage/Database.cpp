#include "servers/gameserver/storage/Database.h"

#include <stdexcept>

static constexpr const char* restoreBackup = ". The file is damaged: restore the backup";

static std::string ErrorOf(sqlite3* file) {
    const int code = sqlite3_errcode(file) & 0xff;
    const bool isDamaged = code == SQLITE_CORRUPT || code == SQLITE_NOTADB;
    return std::string(sqlite3_db_filename(file, "main")) + ": " + sqlite3_errmsg(file) + (isDamaged ? restoreBackup : "");
}

void Rows::Next() {
    int result = sqlite3_step(statement);
    onRow = result == SQLITE_ROW;
    if (result == SQLITE_ROW || result == SQLITE_DONE) return;
    std::string error = ErrorOf(sqlite3_db_handle(statement));
    sqlite3_reset(statement);
    throw std::runtime_error(error);
}

std::string_view Rows::Text(int column) const {
    auto text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
    return text ? std::string_view(text, sqlite3_column_bytes(statement, column)) : std::string_view();
}

// Calls the other constructor first, so that the destructor closes the file if anything fails here.
Database::Database(const std::filesystem::path& path, Access access) : Database(access) {
    // When SQLite opens a file for writing, it first deletes whatever file a journal beside it names. Root also reads files of the servers,
    // where an intruder may have left such a journal.
    const int mode = access == Access::Read ? SQLITE_OPEN_READONLY : SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE;
    if (sqlite3_open_v2(path.c_str(), &file, mode | SQLITE_OPEN_NOMUTEX, nullptr) != SQLITE_OK)
        throw std::runtime_error(path.string() + ": " + sqlite3_errmsg(file));
    sqlite3_busy_timeout(file, 5000);
    if (access == Access::Read) return;

    // A commit returns once it is on disk, and readers never wait for one.
    Run("PRAGMA journal_mode = WAL");
    Run("PRAGMA synchronous = FULL");
}

Database::~Database() {
    for (auto& [sql, statement] : statements) sqlite3_finalize(statement);
    sqlite3_close(file);
}

sqlite3_stmt* Database::Prepared(const char* sql) {
    sqlite3_stmt*& statement = statements[sql];
    if (!statement && sqlite3_prepare_v3(file, sql, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr) != SQLITE_OK)
        throw std::runtime_error(ErrorOf(file) + " in: " + sql);
    if (access == Access::Read && !sqlite3_stmt_readonly(statement)) throw WouldWrite();
    return statement;
}

std::runtime_error Database::Damage(const std::string& what) const {
    return std::runtime_error(std::string(sqlite3_db_filename(file, "main")) + ": " + what + " can't be read" + restoreBackup);
}

void Database::RunScript(const std::string& script) {
    if (sqlite3_exec(file, script.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK) throw std::runtime_error(ErrorOf(file));
}
