#pragma once

#include <string>
#include <string_view>

#include "engine/data/Enum.h"
#include "game/foundation/Game.h"

namespace EnumExtensions {
std::string ToFriendlyString(std::string_view name);  // "BuyVIPStatus" becomes "Buy VIP Status"
template <NamedEnum E>
std::string ToFriendlyString(E source) {
    return ToFriendlyString(ToString(source));
}
inline bool IsGame(Game source, Game requiredMode) {
    return bool(source & requiredMode);
}
}
