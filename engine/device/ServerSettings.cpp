/*
 * Reads the installation's settings from a JSON file into a fresh object, registers its keys with
 * the log as secrets, and then makes it the current one. The JSON library reports bad syntax,
 * missing entries and wrong types by exceptions, which Load turns into a logged error and false.
 * Find and Service are plain lookups in what was loaded.
 */
#include "engine/device/ServerSettings.h"

#include "engine/device/Files.h"
#include "engine/device/Log.h"

#include <nlohmann/json.hpp>

namespace {
// Current() hands out a reference to this object, so a later Load changes what its holders see.
ServerSettings current;

using Links = std::map<std::string, std::string>;

// The game works without links, so a damaged file only leaves them out.
Links ReadLinks(const std::filesystem::path& file) try {
    // A missing file counts as an empty list and isn't logged; a damaged one is.
    return nlohmann::json::parse(Files::Read(file).value_or("{}")).get<Links>();
} catch (const nlohmann::json::exception& error) {
    Log::Error(file.string() + ": not a valid list of links: " + error.what());
    return {};
}
}

const ServerSettings& ServerSettings::Current() {
    return current;
}

const ServerSettings::Region* ServerSettings::Find(const std::string& region) const {
    for (const Region& each : regions)
        if (each.region == region) return &each;
    return nullptr;
}

std::string ServerSettings::Service(const std::string& name) const {
    const auto found = services.find(name);
    return found == services.end() ? "" : found->second;
}

bool ServerSettings::Load(const std::filesystem::path& file) try {
    const auto text = Files::Read(file);
    if (!text) {
        Log::Error(file.string() + ": can't read the settings");
        return false;
    }

    const auto read = nlohmann::json::parse(*text);
    ServerSettings settings;
    settings.signingKey = read.value("signingKey", "");
    // A region needs its name and its game server: at() throws without them, and the whole file is
    // refused. The room server and its key may be left out.
    for (const auto& region : read.value("regions", nlohmann::json::array()))
        settings.regions.push_back(
            {region.at("region"), region.at("gameServer"), region.value("roomServer", ""), region.value("roomKey", "")});

    settings.bundleHost = read.value("bundleHost", "");
    const auto links = read.value("links", nlohmann::json::object());
    // A text is the name of a file, looked up in the folder of the settings. Otherwise the links
    // are here.
    settings.links = links.is_string() ? ReadLinks(file.parent_path() / links.get<std::string>()) : links.get<Links>();
    settings.services = read.value("services", settings.services);

    Log::KeepSecret(settings.signingKey);
    for (const Region& region : settings.regions) Log::KeepSecret(region.roomKey);
    // By the end of the name, "attributionKey" is masked in the log and "store" isn't.
    for (const auto& [name, value] : settings.services)
        if (name.ends_with("Key")) Log::KeepSecret(value);
    // Comes last, after everything that can throw on bad JSON, so a refused file leaves the old
    // settings whole.
    current = std::move(settings);
    return true;
} catch (const nlohmann::json::exception& error) {
    // The error's own text may quote the file, which holds keys.
    Log::Error(file.string() + ": not valid settings (JSON error " + std::to_string(error.id) + ")");
    return false;
}
