#pragma once
#include <condition_variable>
#include <exception>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "servers/gameserver/storage/Database.h"

// Everything that must outlive the process. Waiting for the disk is what costs, so one thread writes: the changes of all requests
// that are under way go there together. Those who only read do so beside it, and see nothing but what the disk has.
class Store {
public:
    using Work = std::function<void(Database&)>;
    using Done = std::function<void(std::exception_ptr error)>;  // none for success

    explicit Store(const std::filesystem::path& file);
    ~Store();

    // On the calling thread, at once. A statement that would change something throws Database::WouldWrite.
    void Read(const Work& work);

    // `done` is called, on the writing thread, when the change is on disk. When the change throws, what it wrote is taken back.
    // Even that waits for the disk, so no answer tells of what could still be lost. `whose` names who asks, in any way; the changes of one
    // go there one by one, so that many of his don't hold up the others.
    void Change(Work change, Done done, std::string_view whose = "");
    void Change(Work change);  // waits, and throws what the change threw

    // For work that may or may not change something: it is tried as a Read, and begun anew as a Change when it wants to write.
    // So it must do nothing that can't be done twice before its first write.
    void Carry(Work work, Done done, std::string_view whose = "");

private:
    struct Job {
        Work change;
        Done done;
        std::string whose;
        std::exception_ptr error;
    };
    std::vector<Job> NextBatch();
    void WriteBatches();
    void Write(std::vector<Job>& batch);

    std::filesystem::path file;
    Database database;  // the writing thread's

    std::mutex mutex;  // guards what follows
    std::condition_variable arrived;
    std::vector<Job> waiting;
    std::vector<std::unique_ptr<Database>> idleReaders;
    bool stopping = false;
    std::thread writer;
};
