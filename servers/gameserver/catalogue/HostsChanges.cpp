#include "servers/gameserver/catalogue/HostsChanges.h"

#include <cstdio>
#include <span>

#include "engine/net/JournalMarks.h"
#include "rules/Catalogues.h"
#include "servers/gameserver/Files.h"
#include "servers/gameserver/catalogue/Catalogue.h"

void Mistakes::Log(const std::string& mistake) {
    std::fprintf(stderr, "%s%s\n", errorMark, mistake.c_str());
    ++count;
}

std::map<std::string, Json> ReadJsonFiles(const std::filesystem::path& folder, Mistakes* mistakes) {
    std::map<std::string, Json> files;
    if (!is_directory(folder)) return files;
    for (auto& file : std::filesystem::directory_iterator(folder)) {
        try {
            if (file.path().extension() == ".json") files[file.path().filename()] = ReadCatalogue(ReadFile(file));
        } catch (const std::exception& problem) {
            const std::string mistake = file.path().string() + ": " + problem.what();
            if (!mistakes) throw std::runtime_error(mistake);
            mistakes->Log(mistake);
        }
    }
    return files;
}

// One value or row that a host wants different.
struct Wish {
    std::string file, place;  // "consumables.json", "consumables[id 12]"
    Json change;              // written like the whole file
};

static std::vector<Wish> WishesIn(const std::string& file, const Json& changes) {
    std::vector<Wish> wishes;
    if (changes.is_object()) {
        for (auto& [key, value] : changes.items())
            for (const auto& [_, place, change] : WishesIn(file, value))
                wishes.push_back({file, key + (place.empty() || place[0] == '[' ? "" : ".") + place, Json::object({{key, change}})});
    } else if (changes.is_array() && !changes.empty() && !RowName(changes.front()).empty()) {
        for (const Json& row : changes)
            wishes.push_back({file, "[" + (RowName(row).empty() ? row.dump() : RowName(row)) + "]", Json::array({row})});
    } else {
        wishes.push_back({file, "", changes});
    }
    return wishes;
}

Catalogue Catalogue::Load(const std::filesystem::path& folder, const std::filesystem::path& own) {
    auto files = ReadJsonFiles(folder);
    Catalogue catalogue = Read(files);
    Mistakes mistakes;
    std::vector<Wish> wishes;
    for (auto& [name, changes] : ReadJsonFiles(own, &mistakes)) {
        if (files.contains(name))
            std::ranges::move(WishesIn(name, changes), std::back_inserter(wishes));
        else
            mistakes.Log((own / name).string() + ": there is no such catalogue");
    }

    std::string problem;
    const auto fulfil = [&](std::span<const Wish> some) {
        auto changed = files;
        try {
            for (const Wish& wish : some) Change(changed[wish.file], wish.change);
            catalogue = Read(changed);
        } catch (const std::exception& error) {
            problem = error.what();
            return false;
        }
        files = std::move(changed);
        return true;
    };
    // If there is a mistake, each is tried alone, and again after others, because some need others: what a kit holds must exist.
    if (fulfil(wishes)) wishes.clear();
    while (std::erase_if(wishes, [&](const Wish& wish) { return fulfil({&wish, 1}); })) {
    }
    for (const Wish& wish : wishes) {
        fulfil({&wish, 1});  // fails once more, to learn this one's `problem`
        mistakes.Log((own / wish.file).string() + ": " + wish.place + " is left out: " + problem);
    }

    for (const std::string& doubt : catalogue.doubts) std::fprintf(stderr, "%s%s\n", warningMark, doubt.c_str());
    catalogue.mistakes = mistakes.count;
    return catalogue;
}
