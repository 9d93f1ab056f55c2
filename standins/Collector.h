#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/platform/Tracker.h"
#include "engine/web/WebRequest.h"

// Collects what the stand-ins report to their hosts, and posts it in batches. While the host is unreachable, a limited number waits.
class Collector : public Component {
public:
    static void Start(std::string address);
    static void Report(std::string host, std::string what, Tracker::Values details = {});  // ignored without a collector
    static std::string TakeBatch();  // removes all waiting reports, and returns them as they are posted

    void EachFrame() override;
    void WhenDestroyed() override;

private:
    struct Entry {
        std::string host, what;
        Tracker::Values details;
    };

    void Post();

    static inline Ref<Collector> instance;
    std::string address;
    std::vector<Entry> waiting;
    std::string batch;  // being sent, or to be sent again
    WebRequest request;
    double nextPost = 0;  // real time
};
