#include "standins/StandInPage.h"

#include "engine/objects/Coroutine.h"
#include "standins/Collector.h"
#include "standins/StandIns.h"

std::string StandInPage::Address() const {
    return StandIns::Setting("networks") + "/" + network + "/page";
}

void StandInPage::Call(const std::string& function, const std::vector<std::string>&) {
    Collector::Report("page", function, {{"network", network}});
}

void StandInPage::WhenListening(const std::string& message) {
    static const std::map<std::string, std::string> platforms = {
        {"vk", "Vkontakte"}, {"ok", "Odnoklassniki"}, {"mail", "Mail"}, {"fb", "Facebook"}};
    if (message == "SetPlatform") OnMainThread([this, message] { Deliver(message, platforms.at(network)); });
}
