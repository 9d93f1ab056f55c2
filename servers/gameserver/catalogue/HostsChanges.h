#pragma once
#include <filesystem>
#include <map>
#include <string>

#include "servers/gameserver/Json.h"

// What is wrong with a host's changes, which are then left out.
struct Mistakes {
    int count = 0;
    void Log(const std::string& mistake);
};

// The JSON files in a folder, which may be missing, by name. One that can't be read is logged as a mistake. Without `mistakes`, it throws
// an error.
std::map<std::string, Json> ReadJsonFiles(const std::filesystem::path& folder, Mistakes* mistakes = nullptr);
