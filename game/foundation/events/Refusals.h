#pragma once

#include "game/foundation/tools/DT.h"

// Messages from other players that were refused. All are counted. The log names each kind from each sender at most once a minute, so that
// nobody can fill it.
//     if (!IsPossible(place)) return Refusals::Log(sender, "Player {0} is nowhere", sender);
// Players who keep to the rules are never refused anything, on any connection, so a test round fails at the first such line in a
// log. A condition stores what it has found, and the code that logs the refusal adds that with Why():
//     return Refusals::Unless(away <= range, "{0} m away, and it reaches {1} m", away, range);
struct Refusals {
    template <class... A>
    static void Log(int sender, std::string_view message, const A&... parameters) {
        ++count;
        if (MayLog(sender, message)) DT::LogWarning("Refusal " + std::to_string(count) + ": " + std::string(message), parameters...);
    }
    template <class... A>
    static bool Unless(bool holds, std::string_view finding, const A&... numbers) {
        if (!holds) why = Format(finding, std::vector<std::string>{TextOf(numbers)...});
        return holds;
    }
    static std::string Why() { return std::exchange(why, "it says no more"); }  // what the last failed condition has found

    static void Forget();  // for a new room: players who have just been logged may be logged again at once

private:
    static bool MayLog(int sender, std::string_view kind);

    static inline int count = 0;
    static inline std::string why;
};
