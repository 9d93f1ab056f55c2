/*
 * Stores each piece of data in the device's preferences under its own key, and the expiry times of
 * all of them together in one JSON object under another key. Add and Delete change both, so data
 * and expiry stay in step. Reading doesn't look at the time; Check does, and it deletes what has
 * expired.
 */
#include "game/link/requests/CacheManager.h"

#include <chrono>

#include "engine/base/Base64.h"
#include "engine/device/Log.h"
#include "engine/device/Preferences.h"
#include "game/foundation/time/Clock.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/link/requests/JsonPrefs.h"

namespace {
constexpr const char* EXPIRATION_DATA_KEY = "expirationData";

double NowOnDevice() {
    return Clock::DateTimeToUnixTimeStamp(std::chrono::floor<std::chrono::milliseconds>(std::chrono::system_clock::now()));
}

// {"key": Unix second}
Json ExpirationData() {
    // Before anything has been cached the text is empty, which counts as an object without
    // entries.
    const std::string text = Preferences::GetText(EXPIRATION_DATA_KEY);
    const JsonPrefs prefs = text.empty() ? JsonPrefs(Json::object()) : JsonPrefs(text);
    return prefs.GetDataAsDictionary() ? *prefs.GetDataAsDictionary() : Json::object();
}

void Save(const Json& expirationData) {
    Preferences::SetText(EXPIRATION_DATA_KEY, ToJsonString(expirationData));
    std::string failure;
    if (!Preferences::Flush(&failure)) Log::Error("The device's storage takes no more cached data: " + failure);
}
}

void CacheManager::Add(const std::string& key, std::string_view data, int storageDuration) {
    // An existing key is refused, neither overwritten nor prolonged.
    if (Preferences::Has(key)) return Log::Error("The cache holds '" + key + "' already. Check a key before adding it");
    // Base64 lets arbitrary bytes be kept as text.
    Preferences::SetText(key, Base64Encode(data));
    Json expirations = ExpirationData();
    // Hours become seconds: 24 hours put the expiry 86400 seconds from now.
    expirations[key] = NowOnDevice() + storageDuration * 3600.0;
    Save(expirations);
}

std::optional<std::string> CacheManager::Get(const std::string& key) {
    if (!Preferences::Has(key)) return {};
    std::optional<std::string> data = Base64Decode(Preferences::GetText(key));
    if (!data) Delete(key);  // damaged on the device
    return data;
}

bool CacheManager::Check(const std::string& key) {
    const Json expirations = ExpirationData();
    // A key without an expiry time counts as 0, so it is treated as outdated and its data is
    // deleted.
    if (CollectionExtensions::ExtractOrDefault<double>(expirations, key) > NowOnDevice()) return true;
    Delete(key);
    return false;
}

void CacheManager::Delete(const std::string& key) {
    Preferences::Delete(key);
    Json expirations = ExpirationData();
    expirations.erase(key);
    Save(expirations);
}

void CacheManager::ClearOutdatedCache() {
    // Check rewrites the stored object when it deletes a key, so the loop runs over its own copy.
    const Json expirations = ExpirationData();
    for (auto& [key, expiration] : expirations.items()) Check(key);
}
