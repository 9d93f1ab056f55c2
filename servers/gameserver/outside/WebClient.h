#pragma once
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

struct WebPost {
    std::string url, contentType, body;
};

// Posts to other hosts, many at a time on one thread: a host that takes its time holds up nobody but those who wait for it.
class WebClient {
public:
    // The body of an answer with status 200; none for any other, for a long one, and when the time is up.
    using Done = std::function<void(std::optional<std::string> body)>;

    explicit WebClient(double secondsToAnswer);
    ~WebClient();  // those who still wait are never called

    // `done` is called on the client's thread; at once when too many wait already. `whose` names for whom it is, so that nobody takes the
    // others' places; those who have no name yet share half of them.
    void Post(WebPost post, Done done, const std::string& whose);

private:
    struct Transfer;
    void Run();
    void Start(std::unique_ptr<Transfer> transfer);
    void FinishEnded();

    double secondsToAnswer;
    void* transfers;                                      // the library's set of them
    std::map<void*, std::unique_ptr<Transfer>> underWay;  // the thread's own

    std::mutex mutex;  // guards what follows
    std::vector<std::unique_ptr<Transfer>> arrived;
    int unfinished = 0;
    std::map<std::string, int> unfinishedOf;
    bool stopping = false;
    std::thread thread;
};
