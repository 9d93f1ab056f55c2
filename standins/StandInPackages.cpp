/*
 * Keeps track of which apps count as installed and handles attempts to start one. Install restores
 * the remembered packages and registers Start, which opens a store page or reports the start of an
 * installed app.
 */
#include "standins/StandInPackages.h"

#include "engine/device/Device.h"
#include "standins/Collector.h"
#include "standins/ConsentSheet.h"
#include "standins/StandIns.h"

namespace {
Task<> ShowStorePage(std::string package) {
    Collector::Report("packages", "storePage", {{"package", package}});
    if (co_await ConsentSheet::Ask({"standInStore", "standInStorePage", package, "icoShop"}) != Consent::Accept) co_return;
    // Read only after the player's answer, so that a package installed while the sheet was open
    // isn't overwritten.
    StandIns::Json installed = StandIns::Recall("packages");
    installed[package] = true;
    StandIns::Remember("packages", installed);
    Device::PackageInstalled(package, true);
}

bool Start(const std::string& id, const std::string& data) {
    constexpr std::string_view storePage = "market://details?id=";
    if (data.starts_with(storePage)) {
        ShowStorePage(data.substr(storePage.size()));
        return true;
    }
    if (!Device::PackageInstalled(id)) return false;
    Collector::Report("packages", "start", {{"package", id}});
    return true;
}
}

void StandInPackages::Install() {
    Device::PackageInstalled("com.android.vending", true);  // the store
    // This needs a variable of its own, because items() refers to the object it iterates over.
    const StandIns::Json installed = StandIns::Recall("packages");
    for (const auto& package : installed.items()) Device::PackageInstalled(package.key(), true);
    Device::PackageStarter(Start);
}
