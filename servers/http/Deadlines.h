#pragma once
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>
#include <unordered_map>

// Shuts down sockets whose time is up. A limit on silence alone wouldn't do: a byte now and then would hold a connection for ever.
class Deadlines {
public:
    Deadlines();
    ~Deadlines();

    void Set(int socket, double seconds);  // from now on
    void Clear(int socket);                // at the latest before the socket is closed, since its number is used again

private:
    using Clock = std::chrono::steady_clock;
    void Watch();

    std::mutex mutex;
    std::condition_variable stop;
    bool stopping = false;
    std::unordered_map<int, Clock::time_point> ends;
    std::thread watcher;
};
