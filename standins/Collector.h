#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/platform/Tracker.h"
#include "engine/web/WebRequest.h"

// Takes what stand-ins have to tell their hosts, and posts it in batches. While the host is away a bounded number waits.
class Collector : public Component {
public:
    static void Start(std::string address);
    static void Report(std::string host, std::string what, Tracker::Values details = {});  // lost without a collector
    static std::string TakeBatch();                                                        // all that waits, as it is posted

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
    std::string batch;  // on its way, or to be sent again
    WebRequest request;
    double nextPost = 0;  // real time
};
