#pragma once

#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

// A catalogue is JSON with comments. An edition's file may also be a list of such objects, each of which changes the ones before it.
nlohmann::ordered_json ReadCatalogue(std::string_view text);

// Makes changes that are written like the catalogue itself, with only what is to be different. In an object, null removes a key. In a list
// whose rows have names, a row changes the one with its name or is added, and `"remove": true` removes it. Everything else is replaced as a
// whole.
void Change(nlohmann::ordered_json& catalogue, const nlohmann::ordered_json& changes);

// A row's first field, such as "id 7". Empty if that doesn't tell rows apart.
std::string RowName(const nlohmann::ordered_json& row);
bool HasNamedRows(const nlohmann::ordered_json& list);
