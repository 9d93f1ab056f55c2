// Tells rounds whether all players keep up with the battle that they share. Some news is always on its way, so they never see the same
// table at one moment. Instead, each player must have seen each row as its owner has it, and the bots and the teams' points as the master
// has them.
//     keep_up      in the round's folder, until it succeeds
// game/script/StateReport.h describes the lines of PLAYER.states, of which only the last counts. kept-up.txt remembers what each player has
// seen, and behind.txt lists the rest.
#include <algorithm>
#include <cctype>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>

using Values = std::map<std::string, std::string>;

// Split("own=7 team=0", ' ', '=') has "7" for "own".
static Values Split(const std::string& text, char separator, char equals) {
    Values values;
    std::istringstream parts(text);
    for (std::string part; std::getline(parts, part, separator);)
        values[part.substr(0, part.find(equals))] = part.substr(part.find(equals) + 1);
    return values;
}

int main() {
    // 1. What each player sees, and what is true. Rows are named by the profile of their owner, and those of bots by a negative number.
    std::map<std::string, Values> seenBy;
    Values truth;
    int masters = 0;
    bool allKeepUp = true;
    for (const auto& file : std::filesystem::directory_iterator(".")) {
        if (file.path().extension() != ".states") continue;
        std::string line, last;
        for (std::ifstream lines(file.path()); std::getline(lines, line);) last = line;
        Values state = Split(last, ' ', '=');
        if (state["place"] != "battle") continue;
        const bool isMaster = state["master"] == "1";
        masters += isMaster;
        const std::string table = state["table"] + state["bots"];
        Values& rows = seenBy[file.path().stem()] = Split(table, ',', ':');
        if (std::ranges::count(table, ',') != std::ssize(rows)) allKeepUp = false;  // somebody who came back is there twice
        rows["teams"] = state["teams"];
        for (const auto& [owner, row] : rows)
            if (owner == state["own"] || (isMaster && !std::isdigit(owner[0]))) truth[owner] = row;
    }

    // 2. Who has seen what.
    std::set<std::string> keptUp;
    std::ifstream before("kept-up.txt");
    for (std::string line; std::getline(before, line);) keptUp.insert(line);
    std::ofstream after("kept-up.txt", std::ios::app), behind("behind.txt");
    if (masters != 1) allKeepUp = false;
    for (auto& [player, rows] : seenBy) {
        if (rows.size() != truth.size()) allKeepUp = false;
        for (const auto& [owner, row] : truth) {
            const std::string news = player + " " + owner;
            if (rows[owner] == row && keptUp.insert(news).second) after << news << '\n';
            if (keptUp.contains(news)) continue;
            behind << player << " sees " << owner << ':' << rows[owner] << ", and it is " << owner << ':' << row << '\n';
            allKeepUp = false;
        }
    }
    if (allKeepUp) std::filesystem::remove("kept-up.txt");
    return allKeepUp ? 0 : 1;
}
