#pragma once
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>
#include <unordered_map>

// Shuts down sockets whose time is up. A timeout for silence alone wouldn't do: a byte now and then would keep a connection open for ever.
class Deadlines {
public:
    Deadlines();
    ~Deadlines();

    void Set(int socket, double seconds);  // counted from now
    void Clear(int socket);                // before the socket is closed at the latest, because its number will be reused

private:
    using Clock = std::chrono::steady_clock;
    void Watch();

    std::mutex mutex;
    std::condition_variable stop;
    bool stopping = false;
    std::unordered_map<int, Clock::time_point> ends;
    std::thread watcher;
};
