#pragma once

#include <functional>
#include <mutex>
#include <string>
#include <unordered_set>

// The lines of a server's log that clients cause. Clients decide how often, and write parts of the text, but must not fill the disk with
// it. So each client gets one line a minute, and all of them together a hundred. A last line says how many were left out.
class GuardedLog {
public:
    using Write = std::function<void(const std::string& line)>;
    GuardedLog(Write write, std::string kind) : write(std::move(write)), kind(std::move(kind)) {}

    // Can be called from any thread, with any clock that counts seconds.
    void Tell(const std::string& who, std::string line, double now);
    void SumUp(double now);  // call it now and then, because the last minute is only summed up here or by the next line

private:
    Write write;
    std::string kind;                      // what the lines are, such as "refusals"
    std::mutex mutex;                      // guards what follows
    std::unordered_set<std::string> told;  // clients that have had their line in this minute
    double minuteBegan = 0;
    int leftOut = 0;
};
