#include "game/foundation/tools/CollectionExtensions.h"

#include "engine/device/Log.h"

const Json* CollectionExtensions::FindForExtract(const Json& dict, const std::string& key, bool necessary) {
    if (dict.is_object())
        if (const auto found = dict.find(key); found != dict.end()) return &*found;
    if (necessary) Log::Error("Dictionary parsing error. No value with key '" + key + "'");
    return nullptr;
}

void CollectionExtensions::LogWrongType(const std::string& key, const Json& value, const char* expected) {
    Log::Error("Dictionary parsing error. Value with key '" + key + "' is " + value.type_name() + ", " + expected + " expected.");
}

std::optional<long long> CollectionExtensions::ParseEnum(const Json& value, std::span<const EnumEntry> entries) {
    const auto parseOne = [&](std::string_view text) -> std::optional<long long> {
        for (const EnumEntry& entry : entries)
            if (std::equal(entry.name.begin(), entry.name.end(), text.begin(), text.end(),
                           [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); }))
                return entry.value;
        return FromJson<int>(Json(text));
    };

    // Several names with commas between them are flags.
    const auto text = FromJson<std::string>(value);  // a number becomes its digits
    if (!text) return {};
    long long flags = 0;
    for (size_t begin = 0, end; begin <= text->size(); begin = end + 1) {
        end = std::min(text->find(',', begin), text->size());
        std::string_view name = std::string_view(*text).substr(begin, end - begin);
        while (name.starts_with(' ')) name.remove_prefix(1);
        while (name.ends_with(' ')) name.remove_suffix(1);
        const auto one = parseOne(name);
        if (!one) return {};
        flags |= *one;
    }
    return flags;
}

namespace {
const Json* ExtractNode(const Json& dict, const std::string& key, Json::value_t type, const char* typeName, bool necessary) {
    const Json* found = CollectionExtensions::FindForExtract(dict, key, necessary);
    if (!found || found->type() == type) return found;
    if (necessary) CollectionExtensions::LogWrongType(key, *found, typeName);
    return nullptr;
}
}

const Json* CollectionExtensions::ExtractDictionary(const Json& dict, const std::string& key, bool necessary) {
    return ExtractNode(dict, key, Json::value_t::object, "object", necessary);
}

const Json* CollectionExtensions::ExtractList(const Json& dict, const std::string& key, bool necessary) {
    return ExtractNode(dict, key, Json::value_t::array, "array", necessary);
}
