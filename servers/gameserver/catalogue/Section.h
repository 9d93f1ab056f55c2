#pragma once
#include <algorithm>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "servers/gameserver/Json.h"
#include "servers/gameserver/Price.h"

// Reads one object of a catalogue file. Anything missing, misspelt or out of range throws an error that names the file and the key, so that
// a designer finds it at the next start.
class Section {
public:
    Section(Json json, std::string place);

    int Int(const char* key, int least, int most) const;
    int Int(const char* key, int least, int most, int otherwise) const;
    double Number(const char* key, double least, double most) const;
    double Number(const char* key, double least, double most, double otherwise) const;
    bool Flag(const char* key, bool otherwise) const;
    std::string Text(const char* key) const;
    std::string Text(const char* key, const char* otherwise) const;
    std::vector<std::string> Texts(const char* key) const;
    std::string OneOf(const char* key, const std::vector<std::string>& names) const;
    template <NamedEnum E>
    std::string OneOf(const char* key, std::initializer_list<E> except = {}) const {
        std::vector<std::string> names;
        for (const EnumEntry& entry : EnumEntries(E{}))
            if (std::ranges::find(except, E(entry.value)) == except.end()) names.emplace_back(entry.name);
        return OneOf(key, names);
    }
    Price PriceOf(const char* key) const;  // written "4000 silver" or "5 gold"
    std::vector<Price> Prices(const char* key) const;
    std::vector<double> Numbers(const char* key, double least, double most) const;
    std::vector<int> Ints(const char* key, int least, int most) const;

    bool Has(const char* key) const;
    Section Part(const char* key) const;
    std::vector<Section> List(const char* key) const;

    // Call it when everything has been read: any key that is left is misspelt.
    void NothingElse() const;

    [[noreturn]] void Fail(const std::string& key, const std::string& problem) const;
    std::string Tell(const std::string& key, const std::string& problem) const;

private:
    const Json* Find(const char* key) const;
    const Json& Get(const char* key) const;
    Price ToPrice(const char* key, const Json& value) const;

    Json json;
    std::string place;  // "vehicles.json: vehicles[id 2]."
    mutable std::set<std::string> known;
};
