#pragma once

#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "game/foundation/tools/Json.h"
#include "game/foundation/tools/MiscTools.h"

// Typed reads from a JSON object, for records whose keys must be there, and random picks.
namespace CollectionExtensions {
inline constexpr bool Optional = false;  // pass it as `necessary` so that a missing value isn't logged

// Returns false, and leaves `output` as it was, if the key is missing or its value doesn't convert. That is logged if `necessary`.
template <class T>
bool Extract(const Json& dict, const std::string& key, T& output, bool necessary = true);
// Reads an enumeration's value: a name in any case, a number, or several names with commas. Only a missing key is logged, never
// an invalid value.
template <NamedEnum E>
bool Extract(const Json& dict, const std::string& key, E& output, bool necessary = true);

template <class T>
T ExtractOrDefault(const Json& dict, const std::string& key, T defaultValue = {}) {
    Extract(dict, key, defaultValue, false);
    return defaultValue;
}

// The object or the list under this key; null if the key is missing or has something else.
const Json* ExtractDictionary(const Json& dict, const std::string& key, bool necessary = true);
const Json* ExtractList(const Json& dict, const std::string& key, bool necessary = true);

template <class Map, class Key>
auto GetValueOrDefault(const Map& source, const Key& key) {
    const auto found = source.find(key);
    return found == source.end() ? decltype(found->second){} : found->second;
}

// Throws if the list is empty.
template <class T>
const T& GetRandomItem(const std::vector<T>& source) {
    return source.at(source.empty() ? 0 : MiscTools::RandomBelow(int(source.size())));
}
template <class T>
T GetRandomItemOrDefault(const std::vector<T>& source) {
    return source.empty() ? T{} : GetRandomItem(source);
}

const Json* FindForExtract(const Json& dict, const std::string& key, bool necessary);
void LogWrongType(const std::string& key, const Json& value, const char* expected);
std::optional<long long> ParseEnum(const Json& value, std::span<const EnumEntry> entries);
}

template <class T>
bool CollectionExtensions::Extract(const Json& dict, const std::string& key, T& output, bool necessary) {
    const Json* value = FindForExtract(dict, key, necessary);
    if (!value) return false;
    if (auto converted = FromJson<T>(*value)) {
        output = std::move(*converted);
        return true;
    }
    if (necessary) LogWrongType(key, *value, std::is_same_v<T, std::string> ? "text" : std::is_same_v<T, bool> ? "yes or no" : "number");
    return false;
}

template <NamedEnum E>
bool CollectionExtensions::Extract(const Json& dict, const std::string& key, E& output, bool necessary) {
    const Json* value = FindForExtract(dict, key, necessary);
    const auto parsed = value ? ParseEnum(*value, EnumEntries(E{})) : std::nullopt;
    if (parsed) output = static_cast<E>(*parsed);
    return parsed.has_value();
}
