#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

struct WebPost {
    std::string url, contentType, body;
};

// For whom something is asked; either may be unknown.
struct AskedFor {
    std::string address, player;
};

// Posts to other hosts, many at a time on one thread: a host that takes its time holds up nobody but those who wait for it.
class WebClient {
public:
    // The body of an answer with status 200; none for any other, for a long one, and when the time is up.
    using Done = std::function<void(std::optional<std::string> body)>;

    explicit WebClient(double secondsToAnswer);
    ~WebClient();  // those who still wait are never called

    // `done` is called on the client's thread. Only so many posts wait at a time, and when it gets crowded, who has many loses some of
    // them.
    void Post(WebPost post, Done done, AskedFor whose);

private:
    struct Transfer;
    using Transfers = std::vector<std::unique_ptr<Transfer>>;
    void Run();
    bool FindPlaceFor(const AskedFor& asker);
    void Start(std::unique_ptr<Transfer> transfer);
    void FinishEnded();
    void Finish(Transfers::iterator which, bool isGood);

    double secondsToAnswer;
    void* transfers;     // the library's set of them
    Transfers underWay;  // the thread's own, the newest last

    std::mutex mutex;  // guards what follows
    Transfers arrived;
    bool stopping = false;
    std::thread thread;
};
