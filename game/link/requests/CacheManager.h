#pragma once

#include <optional>
#include <string>
#include <string_view>

// Small data that the device keeps for some hours. So far, nothing adds any.
namespace CacheManager {
inline constexpr int DEFAULT_STORAGE_DURATION = 24;  // hours

bool Check(const std::string& key);  // whether it is there and fresh; deletes it if it is too old
void Delete(const std::string& key);
void ClearOutdatedCache();

// Spare: nothing calls these.
void Add(const std::string& key, std::string_view data, int storageDuration = DEFAULT_STORAGE_DURATION);
std::optional<std::string> Get(const std::string& key);  // however old: ask Check first
}
