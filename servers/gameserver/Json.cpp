#include "servers/gameserver/Json.h"

Json ParseJson(std::string_view text) {
    constexpr int deepest = 16;
    return Json::parse(text, [](int depth, Json::parse_event_t, Json&) {
        if (depth > deepest) throw Json::out_of_range::create(401, "nested too deeply", nullptr);
        return true;
    });
}
