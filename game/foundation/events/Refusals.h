#pragma once

#include "game/foundation/tools/DT.h"

// What came from another player and was left out. All are counted, and the log tells each kind of each sender once a minute at most, or he
// could fill it.
//     if (!IsPossible(place)) return Refusals::Log(sender, "Player {0} is nowhere", sender);
// Nobody who plays by the rules is ever refused anything, on any line: a round fails at the first such line of a log. So a condition tells
// what it has found, and who logs the refusal adds Why():
//     return Refusals::Unless(away <= range, "{0} m away, and it reaches {1} m", away, range);
struct Refusals {
    template <class... A>
    static void Log(int sender, std::string_view message, const A&... parameters) {
        ++count;
        if (TakeTurn(sender, message)) DT::LogWarning("Refusal " + std::to_string(count) + ": " + std::string(message), parameters...);
    }
    template <class... A>
    static bool Unless(bool holds, std::string_view finding, const A&... numbers) {
        if (!holds) why = Format(finding, std::vector<std::string>{TextOf(numbers)...});
        return holds;
    }
    static std::string Why() { return std::exchange(why, "it says no more"); }  // what the last condition that didn't hold had found

    static void Forget();  // for a new room: whomever the log has named in this minute, it names again at once

private:
    static bool TakeTurn(int sender, std::string_view kind);

    static inline int count = 0;
    static inline std::string why;
};
