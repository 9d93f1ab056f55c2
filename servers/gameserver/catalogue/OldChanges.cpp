#include "servers/gameserver/catalogue/OldChanges.h"

#include <algorithm>
#include <cstdio>

#include "rules/Catalogues.h"
#include "servers/gameserver/Files.h"
#include "servers/gameserver/catalogue/HostsChanges.h"

// What has to be changed in `from` to get `to`, except for the order of rows.
static Json ChangesBetween(const Json& from, const Json& to) {
    Json changes = to.is_object() ? Json::object() : Json::array();
    if (from.is_object() && to.is_object()) {
        // A row's values are taken whole: a number in them means nothing without the words beside it, which an update may change.
        const bool isRow = !RowName(to).empty();
        for (auto& [key, value] : to.items())
            if (!from.contains(key) || (isRow && key == to.begin().key()) || from[key] != value)
                changes[key] = from.contains(key) && !isRow ? ChangesBetween(from[key], value) : value;
        for (auto& [key, value] : from.items())
            if (!to.contains(key)) changes[key] = nullptr;
    } else if (HasNamedRows(from) && HasNamedRows(to)) {
        for (const Json& row : to) {
            const auto old = std::ranges::find(from, RowName(row), RowName);
            if (old == from.end() || *old != row) changes.push_back(old == from.end() ? row : ChangesBetween(*old, row));
        }
        for (const Json& row : from)
            if (std::ranges::find(to, RowName(row), RowName) == to.end())
                changes.push_back({{row.begin().key(), row.front()}, {"remove", true}});
    } else {
        return to;
    }
    return changes;
}

// Writes each row on a line of its own.
static std::string Written(const Json& changes) {
    std::string text = "{";
    for (auto& [key, value] : changes.items()) {
        text += (text.size() > 1 ? ",\n\"" : "\n\"") + key + "\": ";
        if (!HasNamedRows(value)) text += value.dump();
        for (size_t i = 0; HasNamedRows(value) && i < value.size(); i++) text += (i ? ",\n  " : "[\n  ") + value[i].dump();
        if (HasNamedRows(value)) text += "\n]";
    }
    return text + "\n}\n";
}

void KeepOldChanges(const std::filesystem::path& old, const std::filesystem::path& given, const std::filesystem::path& dataFolder) {
    Mistakes mistakes;
    for (const char* folder : {"catalogues", "texts"}) {
        auto before = ReadJsonFiles(given / folder, &mistakes), now = ReadJsonFiles(old / folder, &mistakes);
        for (auto& [name, _] : now) {
            const auto own = std::filesystem::path(name).replace_extension("own.json"), into = dataFolder / folder / name;
            const auto whole = [&](auto& files) {  // a `rules.own.json` changed `rules.json`
                Json file = files[name];
                if (files.contains(own)) file.merge_patch(files[own]);
                return file;
            };
            const Json changes = ChangesBetween(whole(before), whole(now));
            if (name.ends_with(".own.json") || changes.empty() || exists(into)) continue;
            create_directories(into.parent_path());
            WriteSecretFile(into, "// Only what is different on this server. HOSTING.md explains it.\n" + Written(changes));
            std::printf("%s now has your changes.\n", into.c_str());
        }
    }
}
