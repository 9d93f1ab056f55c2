#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/Enum.h"

// Fills the numbered places of a text: Format("{0} of {1}", 2, 5). "{0:D2}" writes a whole number with at least two digits.
// A pattern that doesn't fit throws std::invalid_argument: patterns may come from content.
std::string Format(std::string_view pattern, const std::vector<std::string>& values);

std::string Lowered(std::string text);  // of Latin letters only, whatever the device's language
std::string Uppered(std::string text);

// A value as logs, keys and requests write it, whatever the device's language: "5", "1.5", "True", "Gold".
std::string TextOf(double value);
std::string TextOf(float value);
inline std::string TextOf(bool value) {
    return value ? "True" : "False";
}
inline std::string TextOf(std::string value) {
    return value;
}
inline std::string TextOf(const char* value) {
    return value;
}
template <class T>
    requires(std::is_integral_v<T> && !std::is_same_v<T, bool>)
std::string TextOf(T value) {
    return std::to_string(value);
}
template <NamedEnum E>
std::string TextOf(E value) {
    return ToString(value);
}

template <class... A>
    requires(sizeof...(A) > 0 && !(std::is_same_v<std::remove_cvref_t<A>, std::vector<std::string>> || ...))
std::string Format(std::string_view pattern, const A&... values) {
    return Format(pattern, std::vector<std::string>{TextOf(values)...});
}
