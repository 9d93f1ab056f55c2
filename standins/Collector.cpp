#include "standins/Collector.h"

#include <chrono>
#include <thread>

#include "engine/objects/SceneObject.h"
#include "standins/StandIns.h"

static constexpr size_t mostWaiting = 2000;
static constexpr double shortPause = 0.25, pauseAfterFailure = 10;  // seconds between two posts
static constexpr WebLimits limits{.seconds = 5, .bytes = 4096};

void Collector::Start(std::string address) {
    const auto object = SceneObject::Create("Collector");
    object->KeepAcrossScenes();
    instance = object->Add<Collector>();
    instance->address = std::move(address);
}

void Collector::Report(std::string host, std::string what, Tracker::Values details) {
    if (instance && instance->waiting.size() < mostWaiting)
        instance->waiting.push_back({std::move(host), std::move(what), std::move(details)});
}

std::string Collector::TakeBatch() {
    if (!instance || instance->waiting.empty()) return {};
    std::string list;
    for (Entry& entry : instance->waiting) {
        StandIns::Json json;
        json["host"] = std::move(entry.host);
        json["what"] = std::move(entry.what);
        StandIns::Json& details = json["details"] = StandIns::Json::object();
        for (auto& [name, value] : entry.details) std::visit([&](auto& plain) { details[name] = std::move(plain); }, value);
        list += (list.empty() ? "[" : ",") + json.dump(-1, ' ', false, StandIns::Json::error_handler_t::replace);
    }
    instance->waiting.clear();
    return list + "]";
}

void Collector::Post() {
    if (batch.empty()) batch = TakeBatch();
    if (!batch.empty()) request = WebRequest::Post(address + "/collect", batch, {{"Content-Type", "application/json"}}, limits);
}

void Collector::EachFrame() {
    if (request) {
        if (!request.Done()) return;
        const bool hasArrived = request.Status() != 0;  // a refused batch isn't repeated, because it would be refused again
        if (hasArrived) batch.clear();
        nextPost = Now::realTime + (hasArrived ? shortPause : pauseAfterFailure);
        request = {};
    }
    if (Now::realTime >= nextPost) Post();
}

// The program is ending, so the last reports get up to a second to be sent: first the batch that is on its way, then what has been added
// since. A phone's kit would keep them for the next start.
void Collector::WhenDestroyed() {
    using namespace std::chrono;
    const auto limit = steady_clock::now() + seconds(1);
    const auto finish = [&] {
        while (request && !request.Done() && steady_clock::now() < limit) std::this_thread::sleep_for(milliseconds(1));
    };
    finish();
    batch.clear();
    Post();
    finish();
}
