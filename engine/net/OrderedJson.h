#pragma once

#include <nlohmann/json.hpp>
#include <optional>
#include <string_view>

// Reads text from outside; objects keep the order of their keys. Throws the library's exceptions: for what is no JSON, and for more
// than `deepest` lists and objects within each other, since writing and copying a document go as deep as it nests.
nlohmann::ordered_json ParseOrderedJson(std::string_view text, size_t deepest);

// Gives none instead. An exception takes ten times as long as a short text, and strangers send thousands of them at once.
std::optional<nlohmann::ordered_json> TryParseOrderedJson(std::string_view text, size_t deepest);
