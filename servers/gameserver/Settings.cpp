#include "servers/gameserver/Settings.h"

#include "servers/gameserver/Files.h"
#include "servers/gameserver/Json.h"
#include "servers/gameserver/Signing.h"

Settings Settings::Load(const std::filesystem::path& dataFolder) {
    Settings settings;
    settings.dataFolder = dataFolder;
    std::filesystem::path path = dataFolder / "settings.json";
    if (!std::filesystem::exists(path)) {
        Json made = {{"signingKey", RandomSecret(32)},
                     {"storeKey", RandomSecret(32)},
                     {"testStore", settings.testStore},
                     {"address", settings.address},
                     {"realtimeRegion", settings.realtimeRegion},
                     {"countryCode", settings.countryCode}};
        WriteSecretFile(path, made.dump(2) + "\n");
    }

    try {
        Json json = ParseJson(ReadFile(path));
        settings.signingKey = json.at("signingKey");
        settings.storeKey = json.at("storeKey");
        settings.testStore = json.value("testStore", settings.testStore);
        settings.address = json.value("address", settings.address);
        settings.realtimeRegion = json.value("realtimeRegion", settings.realtimeRegion);
        settings.countryCode = json.value("countryCode", settings.countryCode);
    } catch (const Json::exception& error) {
        throw std::runtime_error(path.string() + ": " + error.what());
    }
    if (settings.signingKey.empty() || settings.storeKey.empty()) throw std::runtime_error(path.string() + ": an empty key signs nothing");
    if (settings.testStore && settings.address != "127.0.0.1")
        throw std::runtime_error(path.string() + ": testStore gives money for nothing, so it must be false where others can play");
    return settings;
}
