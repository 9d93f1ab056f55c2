#pragma once

#include <cstdio>
#include <string_view>

// The number of the game, its rooms and its servers. Players whose games have different ones never meet, and who has an older one than the
// game server is offered the server's.
extern const char* const gameVersion;

// Only the programs that people start have it (cmake/Commit.cmake).
extern const char* const gameCommit;

// Begins a program's log with what it is, such as "gameserver 2.4 (bc84bd63)". True if that is all it was asked for, by --version.
inline bool TellVersion(const char* program, int count, char** words) {
    const bool isAsked = count == 2 && std::string_view(words[1]) == "--version";
    std::fprintf(isAsked ? stdout : stderr, "%s %s (%s)\n", program, gameVersion, gameCommit);
    return isAsked;
}
