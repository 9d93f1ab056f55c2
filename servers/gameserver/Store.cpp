#include "servers/gameserver/Store.h"

#include <cstdio>
#include <stdexcept>

Store::Store(const std::filesystem::path& file) : database(file) {
    database.Run("CREATE TABLE IF NOT EXISTS players (id INTEGER PRIMARY KEY, profile TEXT NOT NULL)");
    // Devices and tokens are kept as digests: who reads the file can't log in with them.
    database.Run("CREATE TABLE IF NOT EXISTS devices (device TEXT PRIMARY KEY, player INTEGER NOT NULL) WITHOUT ROWID");
    database.Run("CREATE TABLE IF NOT EXISTS sessions (id INTEGER PRIMARY KEY, token TEXT NOT NULL UNIQUE, player INTEGER NOT NULL)");
    database.Run("CREATE INDEX IF NOT EXISTS sessions_of_player ON sessions (player)");
    database.Run(
        "CREATE TABLE IF NOT EXISTS accounts (email TEXT PRIMARY KEY, player INTEGER NOT NULL, password TEXT NOT NULL) WITHOUT ROWID");
    database.Run(
        "CREATE TABLE IF NOT EXISTS battles (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, request TEXT NOT NULL, battle "
        "TEXT NOT NULL)");
    database.Run("CREATE INDEX IF NOT EXISTS battles_of_player ON battles (player)");
    database.Run("CREATE TABLE IF NOT EXISTS orders (id TEXT PRIMARY KEY, player INTEGER NOT NULL, product TEXT NOT NULL) WITHOUT ROWID");
    committer = std::thread([this] { CommitBatches(); });
}

Store::~Store() {
    {
        std::lock_guard lock(mutex);
        stopping = true;
    }
    changed.notify_one();
    committer.join();
}

void Store::Change(const std::function<void(Database&)>& change) {
    arriving++;
    std::unique_lock lock(mutex);
    std::exception_ptr error;
    std::shared_ptr<Batch> mine;
    try {
        // 1. The first change of a batch opens its transaction.
        if (!batch) {
            database.Run("BEGIN IMMEDIATE");
            batch = std::make_shared<Batch>();
        }
        mine = batch;

        // 2. A savepoint lets this change alone be taken back.
        database.Run("SAVEPOINT change");
        try {
            change(database);
        } catch (...) {
            error = std::current_exception();
            database.Run("ROLLBACK TO change");
        }
        database.Run("RELEASE change");
    } catch (...) {
        error = std::current_exception();
    }

    // 3. The disk.
    arriving--;
    changed.notify_one();
    if (mine) committed.wait(lock, [&] { return mine->finished; });
    if (error) std::rethrow_exception(error);
    if (mine->failed) throw std::runtime_error("the change could not be written to disk");
}

void Store::CommitBatches() {
    std::unique_lock lock(mutex);
    while (true) {
        changed.wait(lock, [&] { return batch ? arriving == 0 : stopping; });
        if (!batch) return;
        try {
            database.Run("COMMIT");
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s\n", error.what());
            batch->failed = true;
            if (database.InTransaction()) database.Run("ROLLBACK");
        }
        batch->finished = true;
        batch = nullptr;
        committed.notify_all();
    }
}
