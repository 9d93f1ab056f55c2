#include "game/vehicles/looks/PatternEntity.h"

#include <charconv>
#include <stdexcept>

#include "engine/content/Assets.h"
#include "engine/device/Log.h"
#include "game/link/requests/JsonPrefs.h"

namespace {
Colour ReadColour(const std::string& hex) {
    unsigned bytes = 0;
    const auto read = std::from_chars(hex.data(), hex.data() + hex.size(), bytes, 16);
    if (hex.size() != 8 || read.ptr != hex.data() + 8) throw std::invalid_argument("'" + hex + "' is no colour like 7FB04AFF");
    const auto channel = [&](int shift) { return float(bytes >> shift & 255) / 255; };
    return {channel(24), channel(16), channel(8), channel(0)};
}

Vec2 ReadScale(const JsonPrefs& prefs, const std::string& key) {
    return {prefs.ValueFloat(key + "/0", 1), prefs.ValueFloat(key + "/1", 1)};
}
}

Shared<PatternEntity> PatternEntity::Load(const std::string& name) try {
    const auto found = Assets::Read(name, assetType);
    if (!found) throw std::invalid_argument("there is no such file");
    const Json record = ParseJson(found->bytes);
    if (!record.is_object()) throw std::invalid_argument("expected {...}");

    const JsonPrefs prefs(record);
    auto pattern = Shared<PatternEntity>::Make();
    pattern->name = name.substr(name.find(':') + 1);  // without its bundle
    pattern->Id = pattern->ParsedId();
    prefs.Read("maskPropertyKey", pattern->maskPropertyKey);
    prefs.Read("texturePath", pattern->texturePath);
    pattern->scale = ReadScale(prefs, "scale");
    for (auto& [key, color] : pattern->colors)
        if (const std::string hex = prefs.ValueString("colors/" + key); !hex.empty()) color = ReadColour(hex);
    for (const auto& [vehicle, scale] : prefs.ValueObjectDict("scales").items())  // a key that isn't a number applies to no vehicle
        pattern->scales.push_back({FromJson<int>(Json(vehicle)).value_or(0), ReadScale(prefs, "scales/" + vehicle)});
    return pattern;
} catch (const std::exception& error) {
    Log::Error("Camouflage " + name + ": " + error.what());
    return {};
}

int PatternEntity::ParsedId() const {
    const size_t begin = name.find_last_not_of("0123456789") + 1;
    int id = 0;
    if (begin == name.size() || std::from_chars(name.data() + begin, name.data() + name.size(), id).ec != std::errc())
        throw std::invalid_argument("'" + name + "' doesn't end in an id");
    return id;
}
