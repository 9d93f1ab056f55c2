#include "servers/gameserver/Settings.h"

#include "servers/gameserver/Files.h"
#include "servers/gameserver/Signing.h"

static void ReadOwn(const Json& json, Settings& settings) {
    auto read = [&](const char* key, auto& value) { value = json.value(key, value); };
    read("signingKey", settings.signingKey);
    read("address", settings.address);
    read("publicAddress", settings.publicAddress);
    read("realtimeRegion", settings.realtimeRegion);
    read("askForTerms", settings.askForTerms);
    read("newestVersion", settings.newestVersion);
    read("oldestVersion", settings.oldestVersion);
    read("moderators", settings.moderators);
    read("administrators", settings.administrators);
    read("countryCode", settings.country.code);
    read("countryName", settings.country.name);
    read("regionName", settings.region.name);
    read("cityName", settings.city.name);
    if (settings.signingKey.empty()) throw std::runtime_error("an empty signingKey signs nothing");
}

static void ReadServices(const Json& json, Settings& settings) {
    Services& services = settings.services;
    auto read = [&](const char* key, auto& value) { value = json.value(key, value); };
    read("verifier", services.verifier);
    read("secondsToAnswer", services.secondsToAnswer);
    read("avatars", services.avatars);
    read("uploadHosts", services.uploadHosts);
    read("groups", services.groups);
    read("vkImages", services.vkImages);
    read("push", services.push);
    read("market", services.market);
    if (services.secondsToAnswer < 0.01) throw std::runtime_error("secondsToAnswer must be above 0");
    if (!services.groups.is_object() || !services.push.is_object()) throw std::runtime_error("groups and push must be objects");
}

static void ReadInto(Settings& settings, const std::filesystem::path& path, void (*read)(const Json&, Settings&)) try {
    read(ParseJson(ReadFile(path)), settings);
} catch (const std::exception& error) {
    throw std::runtime_error(path.string() + ": " + error.what());
}

Settings Settings::Load(const std::filesystem::path& dataFolder) {
    Settings settings;
    settings.dataFolder = dataFolder;
    std::filesystem::path own = dataFolder / "settings.json", services = dataFolder / "services.json";
    if (!std::filesystem::exists(own)) {
        Json made = {{"signingKey", RandomSecret(32)},
                     {"address", settings.address},
                     {"realtimeRegion", settings.realtimeRegion},
                     {"countryCode", settings.country.code},
                     {"countryName", settings.country.name},
                     {"askForTerms", settings.askForTerms},
                     {"moderators", settings.moderators},
                     {"administrators", settings.administrators}};
        WriteSecretFile(own, made.dump(2) + "\n");
    }
    ReadInto(settings, own, ReadOwn);
    if (std::filesystem::exists(services)) ReadInto(settings, services, ReadServices);
    return settings;
}

Privilege Settings::PrivilegeOf(int player) const {
    if (administrators.contains(player)) return Privilege::Administrator;
    return moderators.contains(player) ? Privilege::Moderator : Privilege::None;
}
