#pragma once

#include <nlohmann/json.hpp>
#include <optional>
#include <string_view>

// Parses text from outside; objects keep the order of their keys. Throws the library's exceptions for invalid JSON, and when lists and
// objects nest deeper than `deepest`, because writing and copying a document recurse that deep.
nlohmann::ordered_json ParseOrderedJson(std::string_view text, size_t deepest);

// Returns none instead. An exception takes ten times as long as a short text, and strangers send thousands of those at once.
std::optional<nlohmann::ordered_json> TryParseOrderedJson(std::string_view text, size_t deepest);
