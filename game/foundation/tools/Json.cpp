/*
 * Reads and writes JSON and converts its nodes to plain types by one set of rules. The FromJson
 * specialisations choose by target type: whole numbers go through ToInteger, fractions through
 * ToFraction, and both leave texts to ParseNumber. Input that doesn't fit gives an empty optional
 * instead of an exception; only ParseJson reports bad input by throwing.
 */
#include "game/foundation/tools/Json.h"

#include <charconv>
#include <cmath>
#include <cstdint>
#include <functional>
#include <limits>
#include <stdexcept>

#include "engine/net/OrderedJson.h"
#include "game/foundation/tools/Format.h"

namespace {
std::string_view Trimmed(std::string_view text) {
    const size_t first = text.find_first_not_of(" \t\r\n");
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

// The whole trimmed text must be a number: "12px" gives none, and so does a value too large for T.
// Groups are for fractions only, so "1,000" is 1000 as a double but none as an int.
template <class T>
std::optional<T> ParseNumber(std::string_view text) {
    text = Trimmed(text);
    if (text.starts_with('+')) text.remove_prefix(1);

    // Declared out here because text points into it until the number is read.
    std::string withoutGroups;
    if constexpr (std::is_floating_point_v<T>) {
        // Commas are dropped only before the point or exponent. A later one stays and makes the
        // reading fail.
        const size_t fraction = text.find_first_of(".eE");
        for (size_t i = 0; i < text.size(); ++i)
            if (text[i] != ',' || i > fraction) withoutGroups += text[i];
        text = withoutGroups;
    }

    T value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    // from_chars also accepts "inf" and "nan".
    if constexpr (std::is_floating_point_v<T>)
        if (!std::isfinite(value)) return {};
    return value;
}

template <class T>
std::optional<T> ToInteger(const Json& node) {
    switch (node.type()) {
        case Json::value_t::boolean:
            return node.get<bool>();
        case Json::value_t::string:
            return ParseNumber<T>(node.get_ref<const std::string&>());
        case Json::value_t::number_unsigned:
        case Json::value_t::number_integer: {
            // This comes before the signed read, where a value above the range of long long would
            // turn negative.
            if (node.is_number_unsigned() && node.get<uint64_t>() > uint64_t(std::numeric_limits<T>::max())) return {};
            const auto value = node.get<long long>();
            if (value < std::numeric_limits<T>::min() || value > std::numeric_limits<T>::max()) return {};
            return static_cast<T>(value);
        }
        case Json::value_t::number_float: {
            const double value = std::nearbyint(node.get<double>());          // halves go to the even neighbour
            constexpr double limit = -double(std::numeric_limits<T>::min());  // max() + 1, because a double can't hold every max()
            // Written as a negation so that NaN fails too. For an int the limit is 2147483648, so
            // 2147483647.5, rounded up to it, gives none.
            if (!(value >= -limit && value < limit)) return {};
            return static_cast<T>(value);
        }
        default:
            return {};
    }
}

template <class T>
std::optional<T> ToFraction(const Json& node) {
    if (node.is_boolean()) return node.get<bool>() ? T(1) : T(0);
    if (node.is_string()) return ParseNumber<T>(node.get_ref<const std::string&>());
    if (!node.is_number()) return {};
    const double value = node.get<double>();
    // Checked before the cast, because converting a double beyond a float's range is undefined:
    // 1e39 gives none for a float.
    if (!(std::abs(value) <= std::numeric_limits<T>::max())) return {};
    return static_cast<T>(value);
}
}

Json ParseJson(std::string_view text) try {
    return ParseOrderedJson(text, 200);  // far deeper than any real document
} catch (const Json::exception& error) {
    // Callers need to catch only the standard type, not the library's own.
    throw std::runtime_error(error.what());
}

std::string ToJsonString(const Json& node) {
    return node.dump(-1, ' ', false, Json::error_handler_t::replace);  // names from outside may contain invalid characters
}

// The node is taken by value, so the masking never reaches the caller's document. A secret is
// replaced whole, even if it is an object or a list.
std::string WithoutTokens(Json node) {
    const std::function<void(Json&)> mask = [&](Json& one) {
        // Iterating over a number or a text yields that same node once, so without this return the
        // recursion wouldn't end.
        if (!one.is_structured()) return;
        for (auto& [key, child] : one.items()) {
            const bool isSecret = one.is_object() && (key == "token" || key == "authToken" || key == "password");
            if (isSecret)
                child = "***";
            else
                mask(child);
        }
    };
    mask(node);
    return ToJsonString(node);
}

template <>
std::optional<bool> FromJson(const Json& node) {
    if (node.is_boolean()) return node.get<bool>();
    if (node.is_number()) return node.get<double>() != 0;
    if (!node.is_string()) return {};
    // Case and outer spaces don't matter, but the text of a number isn't accepted: "1" gives none,
    // while the number 1 gives true.
    const std::string text = Lowered(std::string(Trimmed(node.get_ref<const std::string&>())));
    if (text == "true") return true;
    if (text == "false") return false;
    return {};
}

template <>
std::optional<int> FromJson(const Json& node) {
    return ToInteger<int>(node);
}
template <>
std::optional<long long> FromJson(const Json& node) {
    return ToInteger<long long>(node);
}
template <>
std::optional<float> FromJson(const Json& node) {
    return ToFraction<float>(node);
}
template <>
std::optional<double> FromJson(const Json& node) {
    return ToFraction<double>(node);
}

template <>
std::optional<std::string> FromJson(const Json& node) {
    if (node.is_string()) return node.get<std::string>();
    if (node.is_null()) return "";
    if (node.is_boolean()) return TextOf(node.get<bool>());
    // Must come before is_number, which is true for fractions too. TextOf writes 2.0 as "2", where
    // dump would write "2.0".
    if (node.is_number_float()) return TextOf(node.get<double>());
    if (node.is_number()) return node.dump();
    return {};
}
