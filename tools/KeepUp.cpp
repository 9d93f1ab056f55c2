// Tells rounds whether all players keep up with the battle that they share: each has to see every vehicle as its owner does, and everything
// else as the master does. SeenByAll in game/script/StateReport.cpp lists what is compared.
//     keep_up      in the round's folder, until it succeeds
// Some news is always on its way, so players never see the same at one moment. Instead, behind.txt has the differences that the first call
// found, and later calls only remove those that are gone.
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <set>
#include <sstream>

using Values = std::map<std::string, std::string>;

int main() {
    // 1. What each player sees, and what is true. An asterisk marks what that player's device decides.
    std::map<std::string, Values> seenBy;
    Values truth, decidedBy;
    for (const auto& file : std::filesystem::directory_iterator(".")) {
        if (file.path().extension() != ".states") continue;
        const std::string player = file.path().stem();
        std::string line, last, word;
        std::ifstream report(file.path(), std::ios::ate);
        report.seekg(std::max<std::streamoff>(0, report.tellg() - std::streamoff{100'000}));  // the last line is shorter than that
        while (std::getline(report, line)) last = line;
        for (std::istringstream words(last); words >> word;) {
            const size_t start = word[0] == '*', end = word.find('=');
            if (word.find('.') > end) continue;
            const std::string what = word.substr(start, end - start);
            seenBy[player][what] = word.substr(end + 1);
            if (start == 0) continue;
            truth[what] = seenBy[player][what];
            decidedBy[what] = player;
        }
    }

    // 2. Who sees something else.
    std::set<std::string> before;
    const bool isFirst = !std::filesystem::exists("behind.txt");
    std::ifstream lines("behind.txt");
    for (std::string line; std::getline(lines, line);) before.insert(line.substr(0, line.find('=')));
    std::string behind;
    for (auto& [player, seen] : seenBy) {
        Values all = truth;
        all.insert(seen.begin(), seen.end());
        for (const auto& [what, value] : all) {
            const std::string difference = player + " sees " + what;
            if (seen[what] == truth[what] || !(isFirst || before.contains(difference))) continue;
            behind += difference + '=' + seen[what];
            behind += decidedBy.contains(what) ? ", and " + decidedBy[what] + " has " + truth[what] + '\n' : ", and nobody has it\n";
        }
    }
    std::filesystem::remove("behind.txt");
    if (!behind.empty()) std::ofstream("behind.txt") << behind;
    std::cout << behind;
    return behind.empty() ? 0 : 1;
}
