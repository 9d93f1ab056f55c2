#pragma once

#include <algorithm>
#include <cstdio>
#include <string_view>

// The version of the game, its rooms and its servers. Players with different versions never meet, and players with an older one than the
// game server's are offered the server's.
extern const char* const gameVersion;

// Only the programs that people start contain it (cmake/Commit.cmake).
extern const char* const gameCommit;

// Begins a program's log with its name and version, such as "gameserver 2.4 (bc84bd63)". Returns true if --version asked only for that.
inline bool TellVersion(const char* program, int count, char** words) {
    const bool isAsked = std::find(words, words + count, std::string_view("--version")) != words + count;
    std::fprintf(isAsked ? stdout : stderr, "%s %s (%s)\n", program, gameVersion, gameCommit);
    return isAsked;
}
