#pragma once

#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>

// Parsed JSON. Objects keep the order of their document.
using Json = nlohmann::ordered_json;

// Throws std::runtime_error, also for text that nests so deep that walking it could break the program.
Json ParseJson(std::string_view text);
std::string ToJsonString(const Json& node);
std::string WithoutTokens(Json node);  // the same for the log, with tokens and passwords masked

// A node as the type that is wanted, by the rules that all readers share: numbers, truth values and their texts stand for
// each other, halves are rounded to the even neighbour, a fraction's text may have groups: "1,000.5". None when it can't be read so.
template <class T>
std::optional<T> FromJson(const Json& node) = delete;
template <>
std::optional<bool> FromJson(const Json& node);
template <>
std::optional<int> FromJson(const Json& node);
template <>
std::optional<long long> FromJson(const Json& node);
template <>
std::optional<float> FromJson(const Json& node);
template <>
std::optional<double> FromJson(const Json& node);
template <>
std::optional<std::string> FromJson(const Json& node);  // "5", "1.5", "True"; null is "", an object or a list has no text
