#pragma once

#include <algorithm>
#include <cstdio>
#include <string_view>

// The version of the game, its rooms and its servers. Players with different versions never meet, and players with an older one than the
// game server's are offered the server's.
extern const char* const gameVersion;

// Only the programs that people start contain it (cmake/Commit.cmake).
extern const char* const gameCommit;

inline bool HasWord(std::string_view word, int count, char** words) {
    return std::find(words, words + count, word) != words + count;
}

// Begins a program's log with its name and version, such as "gameserver 2.4 (bc84bd63)". Returns true if --version asked only for that.
inline bool TellVersion(const char* program, int count, char** words) {
    const bool isAsked = HasWord("--version", count, words);
    std::fprintf(isAsked ? stdout : stderr, "%s %s (%s)\n", program, gameVersion, gameCommit);
    return isAsked;
}

// Shows how a program is started, because --help asked for that or because it was started wrongly. Returns the program's exit status.
inline int ShowUsage(const char* usage, int count, char** words) {
    const bool isAsked = HasWord("--help", count, words);
    std::fputs(usage, isAsked ? stdout : stderr);
    return isAsked ? 0 : 2;
}
