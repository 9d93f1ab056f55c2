#include "game/link/requests/JsonPrefs.h"

#include <algorithm>
#include <charconv>
#include <exception>

#include "engine/device/Log.h"
#include "game/link/profile/Price.h"

namespace {
const Json emptyList = Json::array(), emptyObject = Json::object();

// Takes the first step off a path; empty at its end.
std::string_view NextStep(std::string_view& path) {
    path.remove_prefix(std::min(path.find_first_not_of('/'), path.size()));
    const std::string_view step = path.substr(0, path.find('/'));
    path.remove_prefix(step.size());
    return step;
}

const Json* Child(const Json* node, std::string_view step) {
    if (!node) return nullptr;
    if (node->is_object()) {
        for (const auto& [key, child] : node->get_ref<const Json::object_t&>())
            if (key == step) return &child;
        return nullptr;
    }
    size_t index = 0;
    const auto read = std::from_chars(step.data(), step.data() + step.size(), index);
    const bool isIndex = node->is_array() && read.ec == std::errc() && read.ptr == step.data() + step.size() && index < node->size();
    return isIndex ? &(*node)[index] : nullptr;
}

const Json* Walk(const Json* from, std::string_view path) {
    for (std::string_view step; from && !(step = NextStep(path)).empty();) from = Child(from, step);
    return from;
}

const Json* Walk(const Json* from, const std::vector<std::string>& steps) {
    for (const std::string& step : steps) from = Child(from, step);
    return from;
}

template <class T>
T Convert(const Json* node, T defaultValue) {
    if (!node) return defaultValue;
    return node->is_null() ? T{} : FromJson<T>(*node).value_or(std::move(defaultValue));
}
}

JsonPrefs::JsonPrefs(std::string_view json) {
    try {
        data = std::make_shared<Json>(ParseJson(json));
    } catch (const std::exception& error) {
        Log::Error("JsonPrefs: Can't deserialize JSON data, error: " + std::string(error.what()));
    }
    if (!data || data->is_null()) Log::Warning("JsonPrefs: Deserialized data is null, " + std::string(json));
    root = data.get();
}

// This shared_ptr only points to the node, and owns nothing.
JsonPrefs::JsonPrefs(const Json& node) : data(std::shared_ptr<void>(), &node), root(&node) {}

JsonPrefs::JsonPrefs(Json&& node) : data(std::make_shared<Json>(std::move(node))), root(data.get()) {}

const Json* JsonPrefs::Find(const std::string& key) const {
    if (!key.empty()) return Walk(root, key);
    Log::Error("JsonPrefs: Can't read empty or null key!");
    return nullptr;
}

bool JsonPrefs::Contains(const std::string& key) const {
    return Find(key) != nullptr;
}

const Json* JsonPrefs::Value(const std::string& key, const Json* defaultValue) const {
    const Json* found = Find(key);
    return found ? found : defaultValue;
}

std::string JsonPrefs::ValueString(const std::string& key, const std::string& defaultValue) const {
    return Convert(Find(key), defaultValue);
}

int JsonPrefs::ValueInt(const std::string& key, int defaultValue) const {
    return Convert(Find(key), defaultValue);
}

long long JsonPrefs::ValueLong(const std::string& key, long long defaultValue) const {
    return Convert(Find(key), defaultValue);
}

float JsonPrefs::ValueFloat(const std::string& key, float defaultValue) const {
    return Convert(Find(key), defaultValue);
}

double JsonPrefs::ValueDouble(const std::string& key, double defaultValue) const {
    const Json* found = Find(key);
    if (found && found->is_string()) {
        // Some prices are typed with a decimal comma: "12,50". Before three digits, a comma separates thousands: "12,500".
        std::string text = found->get<std::string>();
        const size_t comma = text.find(',');
        if (comma != text.npos && text.find_first_of(".,", comma + 1) == text.npos && text.size() - comma != 4) {
            text[comma] = '.';
            return FromJson<double>(Json(text)).value_or(defaultValue);
        }
    }
    return Convert(found, defaultValue);
}

bool JsonPrefs::ValueBool(const std::string& key, bool defaultValue) const {
    return Convert(Find(key), defaultValue);
}

const Json* JsonPrefs::ValueObjectList(const std::string& key, const Json* defaultValue) const {
    const Json* found = Find(key);
    return found && found->is_array() ? found : defaultValue;
}

const Json& JsonPrefs::ValueObjectList(const std::string& key) const {
    return *ValueObjectList(key, &emptyList);
}

const Json* JsonPrefs::ValueObjectDict(const std::string& key, const Json* defaultValue) const {
    const Json* found = Find(key);
    return found && found->is_object() ? found : defaultValue;
}

const Json& JsonPrefs::ValueObjectDict(const std::string& key) const {
    return *ValueObjectDict(key, &emptyObject);
}

std::optional<ProfileInfo::Price> JsonPrefs::ValuePrice(const std::string& key) const {
    const Json* found = ValueObjectDict(key, nullptr);
    if (!found) return {};
    const JsonPrefs price(*found);
    const auto currency = FromString<ProfileInfo::PriceCurrency>(price.ValueString("currency"));
    if (!currency) return {};
    return ProfileInfo::Price(price.ValueInt("value"), *currency);
}

void JsonPrefs::BeginGroup(const std::string& itsPrefix) {
    if (itsPrefix.empty()) return Log::Error("JsonPrefs: Can't read empty or null key!");
    for (std::string_view path = itsPrefix, step; !(step = NextStep(path)).empty();) prefix.emplace_back(step);
    root = Walk(data.get(), prefix);
}

void JsonPrefs::EndGroup() {
    if (prefix.empty()) return;
    prefix.pop_back();
    root = Walk(data.get(), prefix);
}

std::vector<std::string> JsonPrefs::Children(bool containers) const {
    std::vector<std::string> names;
    if (!root || !root->is_structured()) return names;
    size_t index = 0;
    for (auto child = root->begin(); child != root->end(); ++child, ++index)
        if (child->is_structured() == containers) names.push_back(root->is_object() ? child.key() : std::to_string(index));
    return names;
}

const Json* JsonPrefs::GetDataAsDictionary() const {
    return data && data->is_object() ? data.get() : nullptr;
}

std::string JsonPrefs::ToString() const {
    return data ? ToJsonString(*data) : "null";
}
