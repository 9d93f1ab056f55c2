/*
 * Holds all values in one JSON object in memory, which the getters and setters use directly. Flush
 * writes the whole object to the main file and then to a spare one beside it. Open empties the
 * object and fills it from the first of the two files that is usable.
 */
#include "engine/device/Preferences.h"

#include "engine/base/MainThread.h"
#include "engine/device/Files.h"
#include "engine/device/Log.h"

#include <cassert>
#include <nlohmann/json.hpp>

namespace Preferences {
namespace {
using nlohmann::json;

std::filesystem::path file;
json values = json::object();
std::string inSpareFile;  // the text last written there

template <class T>
T Get(const std::string& key, const T& fallback, bool (json::*isKind)() const noexcept) {
    // The kind is checked before the conversion, which would throw on a text where a number is
    // wanted.
    const auto found = values.find(key);
    return found != values.end() && ((*found).*isKind)() ? found->get<T>() : fallback;
}

// These values include the only key to the player's account, so the device keeps a second copy.
std::filesystem::path SpareFile() {
    return file.string() + ".spare";
}

bool Read(const std::filesystem::path& from) {
    const auto text = Files::Read(from);
    // A missing file is normal on the first run, so it isn't logged.
    if (!text) return false;
    // Without exceptions, broken JSON becomes a discarded value. That isn't an object either, so
    // the check below catches it along with valid JSON of the wrong shape, such as "[1]".
    json read = json::parse(*text, nullptr, /*allow_exceptions=*/false);
    if (!read.is_object()) {
        Files::SetAside(from, "damaged preferences");
        return false;
    }
    values = std::move(read);
    return true;
}
}

void Open(std::filesystem::path path) {
    assert(path.has_filename());
    file = std::move(path);
    values = json::object();
    // Forgotten, so that the next Flush writes the spare file of the new path even if the text is
    // the same.
    inSpareFile.clear();
    if (Read(file) || !Read(SpareFile())) return;
    Log::Warning("The preferences are taken from " + SpareFile().string());
    // Restores the main file at once, so that there are two copies again.
    Flush();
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
    assert(IsMainThread());
    // Nothing is open, so there is nothing to fail.
    if (file.empty()) return true;
    // Some texts come from outside. Invalid UTF-8 in one of them must not keep the rest from being stored.
    const std::string text = values.dump(1, '\t', /*ensure_ascii=*/false, json::error_handler_t::replace);
    const std::string error = Files::Write(file, text);
    // The spare file is touched only after the main one is complete, so one good copy exists at
    // every moment. If writing the spare fails, `inSpareFile` keeps its old text and the next
    // Flush tries again.
    if (error.empty() && text != inSpareFile && Files::Write(SpareFile(), text).empty()) inSpareFile = text;
    if (!error.empty()) Log::Error("Preferences not stored: " + error);
    if (failure) *failure = error;
    return error.empty();
}
}
