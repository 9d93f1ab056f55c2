#pragma once

#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>

// Parsed JSON. Objects keep the order of their document.
using Json = nlohmann::ordered_json;

// Throws std::runtime_error, also for text that is nested so deeply that walking it could crash the program.
Json ParseJson(std::string_view text);
std::string ToJsonString(const Json& node);
std::string WithoutTokens(Json node);  // the same for the log, with tokens and passwords masked

// Converts a node by the rules that all readers share: numbers, booleans and their texts can stand for each other, halves are rounded to
// the even neighbour, and the text of a fraction may have groups: "1,000.5". Returns none if it can't be converted.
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
