#pragma once
#include <atomic>
#include <condition_variable>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>

#include "servers/gameserver/Database.h"

// Everything that must outlive the process. Waiting for the disk is what costs, so the changes of all requests that are
// under way go there together, and each request goes on when its own has arrived.
class Store {
public:
    explicit Store(const std::filesystem::path& file);
    ~Store();

    // Carries out one request's change and returns when it is on disk. When the change throws, what it wrote is taken back
    // and the same exception comes out here. Even that waits for the disk, so no answer tells of what could still be lost.
    void Change(const std::function<void(Database&)>& change);

private:
    struct Batch {
        bool finished = false, failed = false;
    };
    void CommitBatches();

    Database database;
    std::mutex mutex;  // guards everything below and the database
    std::condition_variable changed, committed;
    std::shared_ptr<Batch> batch;   // the one that changes go into now; none when no transaction is open
    std::atomic<int> arriving = 0;  // changes that will be in the batch soon; it waits for them
    bool stopping = false;
    std::thread committer;
};
