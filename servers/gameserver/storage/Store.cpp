#include "servers/gameserver/storage/Store.h"

#include <future>
#include <unordered_set>
#include <utility>

#include "servers/gameserver/storage/Tables.h"

Store::Store(const std::filesystem::path& file) : file(file), database(file) {
    UpdateTables(database);
    writer = std::thread([this] { WriteBatches(); });
}

Store::~Store() {
    {
        std::lock_guard lock(mutex);
        stopping = true;
    }
    arrived.notify_one();
    writer.join();
}

void Store::Read(const Work& work) {
    // 1. A connection that no other thread has.
    std::unique_ptr<Database> reader;
    if (std::lock_guard lock(mutex); !idleReaders.empty()) {
        reader = std::move(idleReaders.back());
        idleReaders.pop_back();
    }
    if (!reader) reader = std::make_unique<Database>(file, Database::Access::Read);

    // 2. The transaction lets all statements see the same moment.
    std::exception_ptr error;
    reader->Run("BEGIN");
    try {
        work(*reader);
    } catch (...) {
        error = std::current_exception();
    }
    reader->Run("COMMIT");

    std::lock_guard lock(mutex);
    idleReaders.push_back(std::move(reader));
    if (error) std::rethrow_exception(error);
}

void Store::Change(Work change, Done done, std::string_view whose) {
    {
        std::lock_guard lock(mutex);
        waiting.push_back({std::move(change), std::move(done), std::string(whose)});
    }
    arrived.notify_one();
}

void Store::Change(Work change) {
    auto outcome = std::make_shared<std::promise<std::exception_ptr>>();
    auto written = outcome->get_future();
    Change(std::move(change), [outcome](std::exception_ptr error) { outcome->set_value(error); });
    if (std::exception_ptr error = written.get()) std::rethrow_exception(error);
}

void Store::Carry(Work work, Done done, std::string_view whose) {
    std::exception_ptr error;
    try {
        Read(work);
    } catch (const Database::WouldWrite&) {
        return Change(std::move(work), std::move(done), whose);
    } catch (...) {
        error = std::current_exception();
    }
    done(error);
}

std::vector<Store::Job> Store::NextBatch() {
    std::vector<Job> batch, later;
    std::unordered_set<std::string_view> askers;
    batch.reserve(waiting.size());  // the names stay where they are
    for (Job& job : waiting) {
        const bool isNext = job.whose.empty() || !askers.contains(job.whose);
        (isNext ? batch : later).push_back(std::move(job));
        if (isNext) askers.insert(batch.back().whose);
    }
    waiting = std::move(later);
    return batch;
}

void Store::WriteBatches() {
    while (true) {
        std::unique_lock lock(mutex);
        arrived.wait(lock, [&] { return stopping || !waiting.empty(); });
        std::vector<Job> batch = NextBatch();
        lock.unlock();
        if (batch.empty()) return;
        Write(batch);
        for (Job& job : batch) job.done(job.error);
    }
}

void Store::Write(std::vector<Job>& batch) {
    try {
        // 1. A savepoint lets one change alone be taken back.
        if (database.InTransaction()) database.Run("ROLLBACK");  // what a failed batch left
        database.Run("BEGIN IMMEDIATE");
        for (Job& job : batch) {
            database.Run("SAVEPOINT change");
            try {
                job.change(database);
            } catch (...) {
                job.error = std::current_exception();
                database.Run("ROLLBACK TO change");
            }
            database.Run("RELEASE change");
        }

        // 2. The disk takes all of them, or none.
        database.Run("COMMIT");
    } catch (...) {
        for (Job& job : batch) job.error = std::current_exception();
    }
}
