#include "game/foundation/events/PeerPace.h"

#include <algorithm>
#include <map>
#include <tuple>

#include "engine/net/RoomProtocol.h"
#include "engine/objects/Now.h"
#include "game/foundation/events/Refusals.h"

namespace {
std::map<std::tuple<int, PeerPace::Matter, int>, Allowance> said;

// A lost connection is noticed after some seconds. Nobody makes a habit of it, though.
constexpr double usualGap = 0.4, longestSilence = 4, mostSilence = 10, silenceASecond = 0.1;

// When nobody is heard it is this game's own line that is silent, and nobody else's time.
struct Gap {
    double from = 0, until = 0;
    double Within(double since) const { return std::max(0.0, until - std::max(from, since)); }
} ownGap;
int lastHeard = 0;  // which player
double anybodyHeardAt = 0, anotherHeardAt = -INFINITY;

// One player's silence is his own.
bool AreSeveralHeard() {
    constexpr double lately = 1;
    return anybodyHeardAt - anotherHeardAt < lately;
}

struct Line {
    double heardAt = 0;
    double left = mostSilence;  // seconds of silence that still count
    double silence = 0, countsUntil = 0;

    double SilentNow() const {
        const double since = Now::realTime - heardAt;
        return since < usualGap ? 0 : std::min({since, longestSilence, Own() + left + since * silenceASecond});
    }
    double Own() const {
        const Gap now{anybodyHeardAt, Now::realTime};
        return ownGap.Within(heardAt) + (AreSeveralHeard() && now.until - now.from > usualGap ? now.Within(heardAt) : 0);
    }
};
std::map<int, Line> lines;
}

bool PeerPace::Allows(int player, Matter matter, int which, Allowance::Pace pace, double amount) {
    return Refusals::Unless(said[{player, matter, which}].Take(pace, amount),
                            "more than {0} at once and {1} a second (matter {2}, kind {3})", pace.atOnce, pace.perSecond,
                            static_cast<int>(matter), which);
}

void PeerPace::Refill(int player, std::initializer_list<Matter> matters, double extra) {
    for (auto& [about, allowance] : said)
        if (std::get<0>(about) == player && std::ranges::count(matters, std::get<1>(about))) allowance.Refill(extra);
}

void PeerPace::Heard(int player) {
    constexpr double repeated = 6;  // until then comes what the silence has held up
    Line& line = lines.try_emplace(player, Line{.heardAt = Now::realTime}).first->second;
    if (player <= RoomLimits::lastPlayerNumber) {  // the master speaks for all bots
        if (AreSeveralHeard() && Now::realTime - anybodyHeardAt > usualGap) ownGap = {anybodyHeardAt, Now::realTime};
        if (std::exchange(lastHeard, player) != player) anotherHeardAt = anybodyHeardAt;
        anybodyHeardAt = Now::realTime;
    }
    const double silent = line.SilentNow(), own = std::min(silent, line.Own());
    const double since = Now::realTime - std::exchange(line.heardAt, Now::realTime);
    line.left = std::min(mostSilence, line.left + since * silenceASecond - (silent - own));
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
    ownGap = {};
    lastHeard = 0;
    anybodyHeardAt = 0;
    anotherHeardAt = -INFINITY;
    lines.clear();
    said.clear();
}
