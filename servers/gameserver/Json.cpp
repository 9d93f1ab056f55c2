#include "servers/gameserver/Json.h"

#include "engine/net/OrderedJson.h"

Json ParseJson(std::string_view text) {
    return ParseOrderedJson(text, 16);
}
