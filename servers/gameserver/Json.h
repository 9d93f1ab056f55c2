#pragma once
#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

// Keys keep their order: profiles and catalogues stay readable, and some clients rely on it.
using Json = nlohmann::ordered_json;

// Parses text from outside. Throws Json::exception for invalid JSON, and for deeper nesting than anything here needs.
Json ParseJson(std::string_view text);

// For JSON from games and other hosts, where one bad value mustn't spoil the rest. Text that doesn't hold an object gives an empty one. A
// value of another type counts as missing, and a missing one as 0 or "". A number may be written as text, and one out of range counts as
// the nearest within it.
Json ObjectIn(std::string_view text);
std::string TextAt(const Json& object, const char* key);
long long NumberAt(const Json& object, const char* key, long long least, long long most);
