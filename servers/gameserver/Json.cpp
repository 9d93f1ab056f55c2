#include "servers/gameserver/Json.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/net/OrderedJson.h"

Json ParseJson(std::string_view text) {
    return ParseOrderedJson(text, 16);
}

Json ObjectIn(std::string_view text) try {
    Json json = ParseJson(text);
    return json.is_object() ? json : Json::object();
} catch (const Json::exception&) {
    return Json::object();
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
