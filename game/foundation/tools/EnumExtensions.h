#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "engine/base/Enum.h"

enum class Game;

namespace EnumExtensions {
// To be set for enumerations whose values can be combined.
template <class E>
inline constexpr bool isFlags = false;
template <>
inline constexpr bool isFlags<Game> = true;

std::string FlagNames(long long value, std::span<const EnumEntry> entries);  // "Drovane, Yselle"; the number if a bit has no name

std::string ToFriendlyString(std::string_view name);  // "BuyVIPStatus" becomes "Buy VIP Status"
template <NamedEnum E>
std::string ToFriendlyString(E source) {
    return ToFriendlyString(isFlags<E> ? FlagNames(static_cast<long long>(source), EnumEntries(source)) : ToString(source));
}
// A number from outside may be none of the values.
template <NamedEnum E>
bool IsDefined(E value) {
    const auto entries = EnumEntries(value);
    return std::any_of(entries.begin(), entries.end(), [&](const EnumEntry& one) { return one.value == static_cast<long long>(value); });
}
}
