#include "servers/gameserver/Json.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/net/OrderedJson.h"

constexpr size_t deepest = 16;

Json ParseJson(std::string_view text) {
    return ParseOrderedJson(text, deepest);
}

Json ObjectIn(std::string_view text) {
    std::optional<Json> json = TryParseOrderedJson(text, deepest);
    return json && json->is_object() ? std::move(*json) : Json::object();
}

std::string TextAt(const Json& object, const char* key) {
    const auto found = object.find(key);
    return found != object.end() && found->is_string() ? found->get<std::string>() : "";
}

long long NumberAt(const Json& object, const char* key, long long least, long long most) {
    const auto found = object.find(key);
    double number = 0;
    if (found == object.end()) return std::clamp(0LL, least, most);
    if (found->is_number()) number = *found;
    if (found->is_boolean()) number = found->get<bool>();
    if (found->is_string()) {
        const std::string& text = found->get_ref<const std::string&>();
        if (std::from_chars(text.data(), text.data() + text.size(), number).ptr != text.data() + text.size()) number = 0;
    }
    return (long long)std::clamp(std::isnan(number) ? 0 : number, double(least), double(most));
}
