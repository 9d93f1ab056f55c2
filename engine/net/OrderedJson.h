#pragma once

#include <nlohmann/json.hpp>
#include <string_view>

// Reads text from outside; objects keep the order of their keys. Throws the library's exceptions: for what is no JSON, and for more
// than `deepest` lists and objects within each other, since writing and copying a document go as deep as it nests.
nlohmann::ordered_json ParseOrderedJson(std::string_view text, size_t deepest);
