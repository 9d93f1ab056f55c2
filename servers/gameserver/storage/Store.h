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

// Jobs that wait for one thread. It takes one job of each asker at a time, so that somebody's many jobs don't hold up the others.
class JobQueue {
public:
    struct Job {
        std::function<void(Database&)> work;
        std::function<void(std::exception_ptr)> done;
        std::string whose;  // who asks for it; "": nobody in particular
        std::exception_ptr error;
    };

    explicit JobQueue(std::function<void(std::vector<Job>&)> carryOut);
    ~JobQueue();  // waits until all is done
    void Add(Job job);

private:
    std::vector<Job> NextBatch();

    std::mutex mutex;  // guards what follows
    std::condition_variable arrived;
    std::vector<Job> waiting;
    bool stopping = false;
    std::thread thread;
};

// Everything that must outlive the process. Waiting for the disk is what costs, so one thread writes: the changes of all requests
// that are under way go there together. Those who only read do so beside it, and see nothing but what the disk has.
class Store {
public:
    using Work = std::function<void(Database&)>;
    using Done = std::function<void(std::exception_ptr error)>;  // none for success

    explicit Store(const std::filesystem::path& file, const Upgrade& upgrade = {});  // which a file of an older server needs

    // On the calling thread, at once. A statement that would change something throws Database::WouldWrite.
    void Read(const Work& work);

    // `done` is called, on the writing thread, when the change is on disk. When the change throws, what it wrote is taken back.
    // Even that waits for the disk, so no answer tells of what could still be lost. `whose` names who asks, in any way: his changes go
    // there one by one, so that many of them don't hold up the others.
    void Change(Work change, Done done, std::string_view whose = "");
    void Change(Work change);  // waits, and throws what the change threw

    // For work that may or may not change something: it is tried as a Read, and begun anew as a Change when it wants to write.
    // So it must do nothing that can't be done twice before its first write. Who has kept the threads busy for longer than his share is
    // served on one apart, in turn with others like him.
    void ReadOrChange(Work work, Done done, std::string_view whose = "");

private:
    void ReadOrChange(JobQueue::Job& job);
    void Write(std::vector<JobQueue::Job>& batch);

    std::filesystem::path file;
    Database database;  // the writing thread's

    // How long each asker may keep threads busy: 0.01 s a second, and 0.2 s at once. A game needs some milliseconds a minute.
    Shares busyTimes{0.01, 0.2};

    std::mutex mutex;  // guards what follows
    std::vector<std::unique_ptr<Database>> idleReaders;

    JobQueue writing, heavyAskers;  // the latter for those who have used up their share
};
