#include "standins/StandIns.h"

#include <random>

#include "engine/data/Templates.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Log.h"
#include "engine/device/ServerSettings.h"
#include "engine/host/HostOptions.h"
#include "standins/Collector.h"
#include "standins/ConsentSheet.h"
#include "standins/StandInAdNetwork.h"
#include "standins/StandInBilling.h"
#include "standins/StandInBridge.h"
#include "standins/StandInGameService.h"
#include "standins/StandInKit.h"
#include "standins/StandInPackages.h"
#include "standins/StandInPage.h"
#include "standins/StandInPush.h"
#include "standins/StandInTracker.h"

static StandIns::Translate translator;

// The name "push" leads to standins/push.json in the data folder.
static std::filesystem::path FileOf(const std::string& name) {
    return Device::DataFolder() / "standins" / (name + ".json");
}

// A phone has all networks. Inside a network's page there is only that one, and Facebook uses its kit there, too.
static void InstallNetworks(const HostOptions& options) {
    const auto installKit = [&](SocialKit::Network network) {
        SocialKit::Install(network,
                           std::make_unique<StandInKit>(network, StandInKit::Start{options.link, /*isOnPage=*/!options.page.empty()}));
    };
    // Without a page, both kits and the bridge are installed. On the page "fb" it is Facebook's
    // kit alone, and on "vk" none of them, because the page itself answers there.
    if (options.page.empty() || options.page == "fb") installKit(SocialKit::Network::Facebook);
    if (!options.page.empty()) return;
    installKit(SocialKit::Network::Odnoklassniki);
    NativeBridge::Install(std::make_unique<StandInBridge>());  // VK's
}

void StandIns::Install(const HostOptions& options, Translate translate) {
    translator = std::move(translate);
    ConsentSheet::presetAnswer = FromString<Consent>(options.consent);

    // A page takes precedence over the phone. With neither a page nor any services, the platform
    // stays as it was.
    if (!options.page.empty()) {
        Device::Platform(Device::RuntimePlatform::WebPlayer);
        HostPage::Install(std::make_unique<StandInPage>(options.page));
    } else if (!ServerSettings::Current().services.empty()) {
        Device::Platform(Device::RuntimePlatform::Android);
        StandInPackages::Install();
    }

    if (!Setting("networks").empty()) InstallNetworks(options);
    if (!Setting("store").empty()) Billing::Install(std::make_unique<StandInBilling>(Setting("store")));
    if (!Setting("push").empty()) Push::Install(std::make_unique<StandInPush>());
    if (!Setting("collector").empty()) {
        // The collector starts before the trackers that report to it are installed.
        Collector::Start(Setting("collector"));
        for (const auto kind : {Tracker::Kind::Hits, Tracker::Kind::Events, Tracker::Kind::Attribution})
            Tracker::Install(kind, std::make_unique<StandInTracker>(kind));
        AdNetwork::Install(std::make_unique<StandInAdNetwork>());
        if (options.page.empty()) GameService::Install(std::make_unique<StandInGameService>());
    }
}

std::string StandIns::Setting(const std::string& name) {
    return ServerSettings::Current().Service(name);
}

std::string StandIns::Text(const std::string& key, const std::vector<std::string>& parameters) {
    // Before Install there is no translator, and the key itself is shown.
    return translator ? translator(key, parameters) : key;
}

Ref<SceneObject> StandIns::Open(const std::string& screen) {
    const auto original = Templates::Load("StandIns/" + screen);
    // Callers have to expect null if the template is missing. Otherwise they get a copy of their
    // own, which survives a change of scene.
    if (!original) {
        Log::Error("The resources have no StandIns/" + screen);
        return nullptr;
    }
    const auto copy = original->Copy();
    copy->KeepAcrossScenes();
    return copy;
}

std::string StandIns::RandomId() {
    std::random_device random;
    // Both bounds are included. The smallest is a 1 with 17 zeros, so an id has at least 18 digits
    // and never a leading zero.
    return std::to_string(std::uniform_int_distribution<long long>(1e17, 1e18)(random));
}

StandIns::Json StandIns::Recall(const std::string& name) {
    const auto text = Files::Read(FileOf(name));
    // The result is an object in every case, so callers can look up keys without checking. A file
    // with anything else, even valid JSON such as [1, 2], is set aside and the state starts empty.
    if (!text) return Json::object();
    Json state = Json::parse(*text, nullptr, false);
    if (state.is_object()) return state;
    Files::SetAside(FileOf(name), "it is no JSON object");
    return Json::object();
}

bool StandIns::Remember(const std::string& name, const Json& state) {
    // The state given here becomes the file's whole content. To change one key, recall the state,
    // alter it and pass all of it back, as ShowStorePage does.
    const std::string failure = Files::Write(FileOf(name), state.dump(1));
    if (!failure.empty()) Log::Error(FileOf(name).string() + ": " + failure);
    return failure.empty();
}
