/*
 * Registers this installation for push messages under a lasting id, and passes the scheduling and
 * clearing of local notifications to the collector.
 */
#include "standins/StandInPush.h"

#include "engine/web/WebRequest.h"
#include "standins/Collector.h"
#include "standins/StandIns.h"

Task<Push::Registration> StandInPush::Register(std::string appCode, std::string senderId) {
    WebForm form;
    form.Add("application", appCode);
    form.Add("sender", senderId);
    form.Add("hwid", HardwareId());
    const auto request = WebRequest::Post(StandIns::Setting("push") + "/push/register", form, {}, {.seconds = 5, .bytes = 4096});
    co_await request;
    // Just one of the two fields is filled: the reply's body as the token, or the reason for the
    // failure.
    co_return request.Error().empty() ? Registration{.token = request.Body()} : Registration{.error = request.Error()};
}

std::string StandInPush::HardwareId() {
    StandIns::Json state = StandIns::Recall("push");
    // For a missing key the brackets insert null, which is no string, so a first run creates an id
    // here. Later calls find it in the file.
    if (!state["hwid"].is_string()) {
        state["hwid"] = StandIns::RandomId();
        StandIns::Remember("push", state);
    }
    return state["hwid"];
}

void StandInPush::ScheduleLocalNotification(const std::string& text, int seconds) {
    Collector::Report("push", "schedule", {{"text", text}, {"seconds", static_cast<long long>(seconds)}});
}

void StandInPush::ClearLocalNotifications() {
    Collector::Report("push", "clear");
}
