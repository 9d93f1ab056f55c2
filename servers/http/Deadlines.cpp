#include "servers/http/Deadlines.h"

#include <sys/socket.h>

Deadlines::Deadlines() : watcher([this] { Watch(); }) {}

Deadlines::~Deadlines() {
    {
        std::lock_guard lock(mutex);
        stopping = true;
    }
    stop.notify_one();
    watcher.join();
}

void Deadlines::Set(int socket, double seconds) {
    auto end = Clock::now() + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(seconds));
    std::lock_guard lock(mutex);
    ends[socket] = end;
}

void Deadlines::Clear(int socket) {
    std::lock_guard lock(mutex);
    ends.erase(socket);
}

void Deadlines::Watch() {
    // Connections that were opened together also expire together. They are shut down in batches, so that nobody waits long for the lock.
    constexpr int mostAtOnce = 200;
    std::unique_lock lock(mutex);
    while (!stop.wait_for(lock, std::chrono::milliseconds(200), [&] { return stopping; })) {
        auto now = Clock::now();
        int shut = 0;
        for (auto entry = ends.begin(); entry != ends.end() && shut < mostAtOnce;) {
            if (entry->second > now) {
                ++entry;
                continue;
            }
            shutdown(entry->first, SHUT_RDWR);  // its owner sees the end of the stream, and closes it
            entry = ends.erase(entry);
            shut++;
        }
    }
}
