#include "game/foundation/events/PeerPace.h"

#include <algorithm>
#include <map>
#include <tuple>

#include "engine/objects/Now.h"

namespace {
std::map<std::tuple<int, PeerPace::Matter, int>, Allowance> said;

// A lost connection is noticed after some seconds. Nobody makes a habit of it, though.
constexpr double usualGap = 0.4, longestSilence = 4, mostSilence = 10, silenceASecond = 0.1;
struct Line {
    double heardAt = 0;
    double left = mostSilence;  // seconds of silence that still count
    double silence = 0, countsUntil = 0;

    double SilentNow() const {
        const double since = Now::realTime - heardAt;
        return since < usualGap ? 0 : std::min({since, longestSilence, left + since * silenceASecond});
    }
};
std::map<int, Line> lines;
}

bool PeerPace::Allows(int player, Matter matter, int which, Allowance::Pace pace, double amount) {
    return said[{player, matter, which}].Take(pace, amount);
}

void PeerPace::Refill(int player, std::initializer_list<Matter> matters, double extra) {
    for (auto& [about, allowance] : said)
        if (std::get<0>(about) == player && std::ranges::count(matters, std::get<1>(about))) allowance.Refill(extra);
}

void PeerPace::Heard(int player) {
    constexpr double repeated = 3;  // until then comes what the silence has held up
    Line& line = lines.try_emplace(player, Line{.heardAt = Now::realTime}).first->second;
    const double silent = line.SilentNow(), since = Now::realTime - std::exchange(line.heardAt, Now::realTime);
    line.left = std::min(mostSilence, line.left + since * silenceASecond - silent);
    if (silent == 0) return;
    line.silence = Now::realTime < line.countsUntil ? std::max(line.silence, silent) : silent;
    line.countsUntil = Now::realTime + repeated;
}

double PeerPace::Silence(int player) {
    const auto found = lines.find(player);
    if (found == lines.end()) return 0;
    const Line& line = found->second;
    return std::max(line.SilentNow(), Now::realTime < line.countsUntil ? line.silence : 0);
}

void PeerPace::Forget() {
    lines.clear();
    said.clear();
}
