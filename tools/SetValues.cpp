// Changes values in a JSON file, such as a round's copy of a catalogue:
//     set_values FILE KEY VALUE...
// A key gets its value wherever it is in the file. After NAME=VALUE, only the rows with that name change. Texts that replace texts are
// written as they are, and all other values as JSON. A new key needs its path, and /- at the end of a list's path adds a row.
//     set_values rules.json silver 900 /battle/reconnectTimeout 45
//     set_values vehicles.json damage 150 id=2 level 3 price "8000 silver"
#include <fstream>
#include <iostream>
#include <iterator>
#include <stdexcept>

#include "rules/Catalogues.h"

using Json = nlohmann::ordered_json;

static void Replace(Json& old, const std::string& value) {
    old = old.is_string() ? Json(value) : Json::parse(value);
}

// `row` is NAME=VALUE, or empty inside such a row. Returns whether there was anything to set.
static bool Set(Json& json, std::string row, const std::string& key, const std::string& value) {
    if (!json.is_structured()) return false;
    if (json.is_object() && !row.empty())
        for (const auto& [name, old] : json.items())
            if (row == name + "=" + (old.is_string() ? old.get<std::string>() : old.dump())) row.clear();

    if (row.empty() && key[0] == '/') {
        const Json::json_pointer path(key);
        if (!json.contains(path.parent_pointer())) return false;
        Replace(json[path], value);
        return true;
    }
    bool found = false;
    for (Json& part : json) found |= Set(part, row, key, value);
    if (!row.empty() || !json.is_object() || !json.contains(key)) return found;
    Replace(json[key], value);
    return true;
}

int main(int count, char** words) try {
    const std::string file = words[1];
    std::ifstream in(file);
    if (!in) throw std::runtime_error("there is no such file");
    Json json = ReadCatalogue(std::string(std::istreambuf_iterator(in), {}));
    std::string row;
    for (int i = 2; i < count; ++i) {
        const std::string key = words[i];
        if (key.find('=') != key.npos)
            row = key;
        else if (++i == count)
            throw std::runtime_error(key + " needs a value");
        else if (!Set(json, row, key, words[i]))
            throw std::runtime_error("there is no " + key + (row.empty() ? "" : " with " + row));
    }
    std::ofstream(file) << json.dump(1) << '\n';
} catch (const std::exception& error) {
    std::cerr << words[1] << ": " << error.what() << '\n';
    return 1;
}
