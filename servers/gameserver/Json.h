#pragma once
#include <nlohmann/json.hpp>
#include <string_view>

// Keys keep their order: profiles and catalogues stay readable, and some clients rely on it.
using Json = nlohmann::ordered_json;

// Reads text from outside. Throws Json::exception for what is no JSON, and for nesting that nothing here needs.
Json ParseJson(std::string_view text);
