#include "rules/Catalogues.h"

#include <algorithm>
#include <stdexcept>

using Json = nlohmann::ordered_json;

Json ReadCatalogue(std::string_view text) {
    const Json file = Json::parse(text, nullptr, /*allow_exceptions=*/true, /*ignore_comments=*/true);
    Json catalogue;
    for (const Json& part : file.is_array() && !file.empty() ? file : Json::array({file})) {
        if (!part.is_object()) throw std::runtime_error("is no object");  // nor is an empty list
        Change(catalogue, part);
    }
    return catalogue;
}

std::string RowName(const Json& row) {
    if (!row.is_object() || row.empty()) return "";
    const std::string& key = row.begin().key();
    const bool isName = key == "id" || key == "name" || key == "level" || key == "higher" || key == "battlesBelow";
    return isName ? key + " " + row.front().dump() : "";
}

bool HasNamedRows(const Json& list) {
    return list.is_array() && !list.empty() && !RowName(list.front()).empty();
}

void Change(Json& catalogue, const Json& changes) {
    if (catalogue.is_object() && changes.is_object()) {
        for (auto& [key, value] : changes.items())
            if (value.is_null())
                catalogue.erase(key);
            else
                Change(catalogue[key], value);
    } else if (HasNamedRows(catalogue) && changes.is_array() && !changes.empty()) {
        const std::string first = catalogue.front().begin().key();
        for (const Json& row : changes) {
            if (RowName(row).empty()) throw std::runtime_error("a row must begin with its " + first);
            const auto old = std::ranges::find(catalogue, RowName(row), RowName);
            const bool isGone = row.value("remove", false);
            if (isGone && old == catalogue.end()) throw std::runtime_error("there is no such row to remove");
            if (isGone)
                catalogue.erase(old);
            else if (old == catalogue.end())
                catalogue.push_back(row);
            else
                Change(*old, row);
        }
    } else {
        catalogue = changes;
    }
}
