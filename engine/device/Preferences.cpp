#include "engine/device/Preferences.h"

#include "engine/device/Files.h"
#include "engine/device/Log.h"

#include <nlohmann/json.hpp>

namespace Preferences {
namespace {
using nlohmann::json;

std::filesystem::path file;
json values = json::object();

template <class T>
T Get(const std::string& key, const T& fallback, bool (json::*isKind)() const noexcept) {
    const auto found = values.find(key);
    return found != values.end() && ((*found).*isKind)() ? found->get<T>() : fallback;
}
}

void Open(std::filesystem::path path) {
    file = std::move(path);
    values = json::object();
    const auto text = Files::Read(file);
    if (!text) return;
    json read = json::parse(*text, nullptr, false);
    if (read.is_object())
        values = std::move(read);
    else
        Files::SetAside(file, "damaged preferences, defaults apply");
}

bool Has(const std::string& key) {
    return values.contains(key);
}
void Delete(const std::string& key) {
    values.erase(key);
}

int GetInt(const std::string& key, int fallback) {
    return Get(key, fallback, &json::is_number_integer);
}
float GetFloat(const std::string& key, float fallback) {
    return Get(key, fallback, &json::is_number);
}
std::string GetText(const std::string& key, const std::string& fallback) {
    return Get(key, fallback, &json::is_string);
}

void SetInt(const std::string& key, int value) {
    values[key] = value;
}
void SetFloat(const std::string& key, float value) {
    values[key] = value;
}
void SetText(const std::string& key, std::string value) {
    values[key] = std::move(value);
}

bool Flush(std::string* failure) {
    if (file.empty()) return true;
    // Texts come from outside, too: what is no UTF-8 must not keep all the rest from being stored.
    const std::string error = Files::Write(file, values.dump(1, '\t', false, json::error_handler_t::replace));
    if (!error.empty()) Log::Error("Preferences not stored: " + error);
    if (failure) *failure = error;
    return error.empty();
}
}
