#include "servers/gameserver/storage/Store.h"

#include <cstdio>
#include <future>
#include <unordered_set>
#include <utility>

#include "engine/net/JournalMarks.h"
#include "engine/net/SteadySeconds.h"

JobQueue::JobQueue(std::function<void(std::vector<Job>&)> carryOut) {
    thread = std::thread([this, carryOut = std::move(carryOut)] {
        while (true) {
            std::unique_lock lock(mutex);
            arrived.wait(lock, [&] { return stopping || !waiting.empty(); });
            std::vector<Job> batch = NextBatch();
            lock.unlock();
            if (batch.empty()) return;
            carryOut(batch);
        }
    });
}

JobQueue::~JobQueue() {
    {
        std::lock_guard lock(mutex);
        stopping = true;
    }
    arrived.notify_one();
    thread.join();
}

void JobQueue::Add(Job job) {
    {
        std::lock_guard lock(mutex);
        waiting.push_back(std::move(job));
    }
    arrived.notify_one();
}

std::vector<JobQueue::Job> JobQueue::NextBatch() {
    std::vector<Job> batch, later;
    std::unordered_set<std::string_view> askers;
    batch.reserve(waiting.size());  // so that the names that `askers` points to don't move
    for (Job& job : waiting) {
        const bool isNext = job.whose.empty() || !askers.contains(job.whose);
        (isNext ? batch : later).push_back(std::move(job));
        if (isNext) askers.insert(batch.back().whose);
    }
    waiting = std::move(later);
    return batch;
}

Store::Store(const std::filesystem::path& file, const Upgrade& upgrade)
    : file(file), database(file), writing([this](auto& batch) { Write(batch); }), heavyAskers([this](auto& batch) {
          for (JobQueue::Job& job : batch) ReadOrChange(job);
      }) {
    const DatabaseAge age = UpdateTables(database, upgrade);
    if (age == DatabaseAge::New) std::fprintf(stderr, "%s%s is a new database, without players\n", warningMark, file.c_str());
    if (age == DatabaseAge::Older) std::fprintf(stderr, "%s is of an older server, and is up to date now\n", file.c_str());
}

void Store::Read(const Work& work) {
    // 1. Take a connection that no other thread has.
    std::unique_ptr<Database> reader;
    if (std::lock_guard lock(mutex); !idleReaders.empty()) {
        reader = std::move(idleReaders.back());
        idleReaders.pop_back();
    }
    if (!reader) reader = std::make_unique<Database>(file, Database::Access::Read);

    // 2. The transaction lets all statements see the same state.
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
    writing.Add({std::move(change), std::move(done), std::string(whose)});
}

void Store::Change(Work change) {
    auto outcome = std::make_shared<std::promise<std::exception_ptr>>();
    auto written = outcome->get_future();
    Change(std::move(change), [outcome](std::exception_ptr error) { outcome->set_value(error); });
    if (std::exception_ptr error = written.get()) std::rethrow_exception(error);
}

void Store::ReadOrChange(Work work, Done done, std::string_view whose) {
    JobQueue::Job job{std::move(work), std::move(done), std::string(whose)};
    if (!busyTimes.Offers(whose, /*amount=*/0)) return heavyAskers.Add(std::move(job));  // its share is used up
    ReadOrChange(job);
}

void Store::ReadOrChange(JobQueue::Job& job) {
    const double began = SteadySeconds();
    bool isRead = true;
    try {
        Read(job.work);
    } catch (const Database::WouldWrite&) {
        isRead = false;
    } catch (...) {
        job.error = std::current_exception();
    }
    if (isRead) job.done(job.error);
    busyTimes.Note(job.whose, SteadySeconds() - began);
    if (!isRead) writing.Add(std::move(job));
}

void Store::Write(std::vector<JobQueue::Job>& batch) {
    try {
        // 1. Savepoints allow a single change to be rolled back.
        if (database.InTransaction()) database.Run("ROLLBACK");  // left over from a failed batch
        database.Run("BEGIN IMMEDIATE");
        for (JobQueue::Job& job : batch) {
            database.Run("SAVEPOINT change");
            try {
                job.work(database);
            } catch (...) {
                job.error = std::current_exception();
                database.Run("ROLLBACK TO change");
            }
            database.Run("RELEASE change");
        }

        // 2. Either all of them get to the disk, or none.
        database.Run("COMMIT");
    } catch (...) {
        for (JobQueue::Job& job : batch) job.error = std::current_exception();
    }
    for (JobQueue::Job& job : batch) job.done(job.error);
}
