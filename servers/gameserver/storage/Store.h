#pragma once
#include <condition_variable>
#include <exception>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "servers/gameserver/Shares.h"
#include "servers/gameserver/storage/Database.h"
#include "servers/gameserver/storage/Tables.h"

// Jobs that wait for one thread. It takes one job of each client at a time, so that many jobs of one don't hold up the others.
class JobQueue {
public:
    struct Job {
        std::function<void(Database&)> work;
        std::function<void(std::exception_ptr)> done;
        std::string whose;  // who asks for it; "": nobody in particular
        std::exception_ptr error;
    };

    explicit JobQueue(std::function<void(std::vector<Job>&)> carryOut);
    ~JobQueue();  // finishes all jobs first
    void Add(Job job);

private:
    std::vector<Job> NextBatch();

    std::mutex mutex;  // guards what follows
    std::condition_variable arrived;
    std::vector<Job> waiting;
    bool stopping = false;
    std::thread thread;
};

// Everything that must outlive the process. Waiting for the disk is what costs time, so a single thread writes, and takes the changes of
// all current requests together. Requests rely on there being no other writer: they load a whole profile, change it and store it whole.
// Readers work beside it, and see only what is already on disk.
class Store {
public:
    using Work = std::function<void(Database&)>;
    using Done = std::function<void(std::exception_ptr error)>;  // null for success

    explicit Store(const std::filesystem::path& file, const Upgrade& upgrade = {});  // `upgrade`: for files of older servers

    // Runs at once, on the calling thread. A statement that would change something throws Database::WouldWrite.
    void Read(const Work& work);

    // `done` is called on the writing thread, once the change is on disk. If the change throws, what it wrote is rolled back. Even that
    // waits for the disk, so no answer tells of anything that could still be lost. `whose` identifies the client in any way. Its changes
    // are written one by one, so that many of them don't hold up the others.
    void Change(Work change, Done done, std::string_view whose = "");
    void Change(Work change);  // blocks, and throws what the change threw

    // For work that may or may not change something. It is tried as a Read, and starts again as a Change when it wants to write. So before
    // its first write it mustn't do anything that can't be done twice. Clients that have kept the threads busy for longer than their share
    // are served on a separate thread, in turn.
    void ReadOrChange(Work work, Done done, std::string_view whose = "");

private:
    void ReadOrChange(JobQueue::Job& job);
    void Write(std::vector<JobQueue::Job>& batch);

    std::filesystem::path file;
    Database database;  // used by the writing thread

    // How long each client may keep threads busy: 0.01 s a second, and 0.2 s at once. A game needs some milliseconds a minute.
    Shares busyTimes{0.01, 0.2};

    std::mutex mutex;  // guards what follows
    std::vector<std::unique_ptr<Database>> idleReaders;

    JobQueue writing, heavyAskers;  // the second is for clients that have used up their share
};
