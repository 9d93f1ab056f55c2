#include "servers/gameserver/Settings.h"

#include <algorithm>
#include <cstdio>
#include <regex>

#include "engine/net/JournalMarks.h"
#include "servers/gameserver/Files.h"
#include "servers/gameserver/Secrets.h"

// An address without a scheme, such as "example.org", opens nothing in the game.
static void RequireScheme(const char* key, const std::string& address) {
    if (!address.empty() && address.find("://") == std::string::npos)
        throw std::runtime_error(std::string(key) + " must begin with https:// or another scheme");
}

// Browsers show addresses with a slash at the end. The paths added to them begin with one, too, and no server knows "//public".
static void DropSlashAtEnd(std::string& address) {
    while (address.ends_with('/')) address.pop_back();
}

static void Doubt(Settings& settings, const std::string& problem) {
    std::fprintf(stderr, "%s%s\n", warningMark, problem.c_str());
    ++settings.doubts;
}

// Reads a file's keys into the settings. Unknown keys only cause a warning, because an older or newer server may know them.
class SettingsReader {
public:
    explicit SettingsReader(const Json& json) : json(json) {}

    template <class Value>
    void operator()(const char* key, Value& value) {
        known.insert(key);
        try {
            value = json.value(key, value);
        } catch (const Json::exception& error) {  // its text names the types, but no secret
            throw std::runtime_error(std::string(key) + " has the wrong type: " + error.what());
        }
    }

    void DoubtOthers(Settings& settings, const std::filesystem::path& file) const {
        for (auto& [key, value] : json.items())
            if (!known.contains(key)) Doubt(settings, file.string() + ": " + key + " is no key that this server knows");
    }

private:
    const Json& json;
    std::set<std::string> known;
};

static void ReadOwn(SettingsReader& read, Settings& settings) {
    read("signingKey", settings.signingKey);
    read("address", settings.address);
    read("publicAddress", settings.publicAddress);
    read("realtimeRegion", settings.realtimeRegion);
    read("askForTerms", settings.askForTerms);
    read("oldestVersion", settings.oldestVersion);
    read("moderators", settings.moderators);
    read("administrators", settings.administrators);
    read("banned", settings.banned);
    read("countryCode", settings.country.code);
    read("countryName", settings.country.name);
    read("regionName", settings.region.name);
    read("cityName", settings.city.name);
    if (settings.signingKey.empty()) throw std::runtime_error("an empty signingKey signs nothing");
    RequireScheme("publicAddress", settings.publicAddress);
    DropSlashAtEnd(settings.publicAddress);
    if (settings.HighestNamed() > 1'000'000'000)  // new players get the numbers above it
        throw std::runtime_error("no player has the number " + std::to_string(settings.HighestNamed()));
    if (settings.realtimeRegion != "Europe" && settings.realtimeRegion != "Asia")
        Doubt(settings, "realtimeRegion is " + settings.realtimeRegion + ", and the game knows only Europe and Asia");
}

static void ReadServices(SettingsReader& read, Settings& settings) {
    Services& services = settings.services;
    read("verifier", services.verifier);
    read("secondsToAnswer", services.secondsToAnswer);
    read("avatars", services.avatars);
    read("uploadHosts", services.uploadHosts);
    read("groups", services.groups);
    read("vkImages", services.vkImages);
    read("push", services.push);
    read("market", services.market);
    RequireScheme("market", services.market);
    DropSlashAtEnd(services.verifier);
    for (std::string& host : services.uploadHosts) DropSlashAtEnd(host);
    if (services.secondsToAnswer < 0.01) throw std::runtime_error("secondsToAnswer must be above 0");
    if (!services.groups.is_object() || !services.push.is_object()) throw std::runtime_error("groups and push must be objects");
}

// Reads what the game reads in engine/device/ServerSettings.h.
static void ReadPlayersFile(SettingsReader& read, Settings& settings) {
    std::string signingKey, bundleHost;
    std::vector<std::map<std::string, std::string>> regions;
    std::map<std::string, std::string> links, services;
    read("signingKey", signingKey);
    read("regions", regions);
    read("bundleHost", bundleHost);
    read("links", links);
    read("services", services);
    if (signingKey != settings.signingKey)
        throw std::runtime_error("signingKey isn't that of settings.json, so no game would get an answer");
    if (regions.empty()) throw std::runtime_error("regions is missing");
    for (auto& region : regions) {
        for (const char* key : {"region", "gameServer", "roomServer", "roomKey"})
            if (!region.contains(key)) throw std::runtime_error(std::string("one of the regions has no ") + key);
        RequireScheme("gameServer", region.at("gameServer"));
        if (!std::regex_match(region.at("roomServer"), std::regex("[^/]+:[0-9]+")))
            throw std::runtime_error("roomServer must be a name and a port, as in game.example.org:5055");
        if (region.at("roomKey").size() != 64) throw std::runtime_error("roomKey must have 64 digits");
    }
    RequireScheme("bundleHost", bundleHost);
    for (auto& [name, address] : links) RequireScheme(name.c_str(), address);
}

static void ReadInto(Settings& settings, const std::filesystem::path& path, void (*readAll)(SettingsReader&, Settings&)) try {
    const Json json = ParseJson(ReadFile(path));
    SettingsReader read(json);
    readAll(read, settings);
    read.DoubtOthers(settings, path);
} catch (const std::exception& error) {
    throw std::runtime_error(path.string() + ": " + error.what());
}

Settings Settings::Load(const std::filesystem::path& dataFolder) {
    const std::filesystem::path own = dataFolder / "settings.json";
    if (!std::filesystem::exists(own)) {
        const Settings settings;
        Json made = {{"signingKey", RandomSecret(32)},
                     {"address", settings.address},
                     {"realtimeRegion", settings.realtimeRegion},
                     {"countryCode", settings.country.code},
                     {"countryName", settings.country.name},
                     {"askForTerms", settings.askForTerms},
                     {"moderators", settings.moderators},
                     {"administrators", settings.administrators},
                     {"banned", settings.banned}};
        WriteSecretFile(own, made.dump(2) + "\n");
        std::fprintf(stderr, "%s%s has a new key: games that were handed out with another one get no answer\n", warningMark, own.c_str());
    }
    return Read(dataFolder);
}

Settings Settings::Read(const std::filesystem::path& dataFolder) {
    Settings settings;
    settings.dataFolder = dataFolder;
    const std::filesystem::path own = dataFolder / "settings.json", services = dataFolder / "services.json";
    if (std::filesystem::exists(own)) ReadInto(settings, own, ReadOwn);
    if (std::filesystem::exists(services)) ReadInto(settings, services, ReadServices);
    return settings;
}

void Settings::CheckPlayersFile() {
    if (const auto file = dataFolder / "players.json"; exists(file)) ReadInto(*this, file, ReadPlayersFile);
}

int Settings::HighestNamed() const {
    int highest = 0;
    for (const std::set<int>* players : {&moderators, &administrators, &banned})
        if (!players->empty()) highest = std::max(highest, *players->rbegin());
    return highest;
}

Privilege Settings::PrivilegeOf(int player) const {
    if (administrators.contains(player)) return Privilege::Administrator;
    return moderators.contains(player) ? Privilege::Moderator : Privilege::None;
}
