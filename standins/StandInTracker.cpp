#include "standins/StandInTracker.h"

#include "engine/web/WebRequest.h"
#include "standins/Collector.h"
#include "standins/StandIns.h"

void StandInTracker::Start(const Options& options) {
    if (kind == Kind::Attribution) AskForConversionData(options);
}

void StandInTracker::Send(std::string name, Values values) {
    // The host shows everything it receives to anybody, and a sale's transaction id is its receipt.
    for (auto& [field, value] : values)
        if (field == "itemTransactionID") value = "***";
    Collector::Report(host, std::move(name), std::move(values));
}

Task<> StandInTracker::AskForConversionData(Options options) {
    WebForm form;
    form.Add("key", options.key);
    form.Add("appId", options.appId);
    const auto request =
        WebRequest::Post(StandIns::Setting("collector") + "/attribution/conversion", form, {}, {.seconds = 5, .bytes = 4096});
    co_await request;  // needs no Alive() after it, because a tracker isn't a component and lives as long as the program
    if (request.Error().empty()) conversionDataReceived(request.Body());
}
