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

// Who is behind a question; either may be unknown.
struct AskedFor {
    std::string address, player;
};

// Posts to other hosts, many at a time on one thread. A slow host holds up only those who are waiting for it.
class WebClient {
public:
    // Gets the body of an answer with status 200. It gets none for any other status, for a long answer, and when the time is up.
    using Done = std::function<void(std::optional<std::string> body)>;

    explicit WebClient(double secondsToAnswer);
    ~WebClient();  // callbacks that are still waiting are never called

    // `done` is called on the client's thread. Only so many posts can wait at a time. When it gets crowded, whoever has many of
    // them loses some.
    void Post(WebPost post, Done done, AskedFor whose);

private:
    struct Transfer;
    using Transfers = std::vector<std::unique_ptr<Transfer>>;
    void Run();
    bool MakePlaceFor(const AskedFor& asker);
    void Start(std::unique_ptr<Transfer> transfer);
    void FinishEnded();
    void Finish(Transfers::iterator which, bool isGood);

    double secondsToAnswer;
    void* transfers;     // the library's set of transfers
    Transfers underWay;  // used only by the thread; the newest is last

    std::mutex mutex;  // guards what follows
    Transfers arrived;
    bool stopping = false;
    std::thread thread;
};
