#pragma once

#include <functional>
#include <mutex>
#include <string>
#include <unordered_set>

// The lines of a server's log that clients cause. They choose the pace and parts of the text, and mustn't fill the disk with it: each
// client has one line a minute, and all together a hundred. One more tells how many were left out.
class GuardedLog {
public:
    using Write = std::function<void(const std::string& line)>;
    GuardedLog(Write write, std::string kind) : write(std::move(write)), kind(std::move(kind)) {}

    // From any thread. The clock may be any that counts seconds.
    void Tell(const std::string& who, std::string line, double now);
    void Look(double now);  // now and then, so that the last minute is summed up even when nothing follows

private:
    Write write;
    std::string kind;                      // of the lines: "refusals"
    std::mutex mutex;                      // guards what follows
    std::unordered_set<std::string> told;  // who has had his line in this minute
    double minuteBegan = 0;
    int leftOut = 0;
};
