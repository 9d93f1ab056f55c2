#pragma once
#include <nlohmann/json.hpp>
#include <string_view>

// Keys keep their order: profiles and catalogues stay readable, and some clients rely on it.
using Json = nlohmann::ordered_json;

// Reads text from outside. Throws Json::exception for what is no JSON, and for nesting that nothing here needs.
Json ParseJson(std::string_view text);

// For JSON of games and other hosts, read so that one bad value doesn't spoil the rest. Text that holds no object gives an empty one. A
// value of another type counts as missing, and a missing one as 0 or "". A number may be written as text, and one out of its range counts
// as the nearest in it.
Json ObjectIn(std::string_view text);
std::string TextAt(const Json& object, const char* key);
long long NumberAt(const Json& object, const char* key, long long least, long long most);
