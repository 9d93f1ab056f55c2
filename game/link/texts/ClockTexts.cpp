#include "game/link/texts/ClockTexts.h"

#include <algorithm>
#include <sstream>
#include <vector>

#include "game/foundation/time/Clock.h"
#include "game/link/texts/Localizer.h"

std::string Clock::GetTimerString(long long seconds, bool trimmedResult) {
    const auto part = [&](long long amount, const char* unit) {
        const std::string name = Localizer::GetText(unit);
        const bool startsWithSpace = name.starts_with("\u202f");  // a narrow one
        return std::to_string(amount) + (trimmedResult && !startsWithSpace ? " " : "") + name;
    };
    const auto both = [&](long long large, const char* largeUnit, long long small, const char* smallUnit) {
        std::string text = part(large, largeUnit);
        if (!trimmedResult || small != 0) text += " " + part(small, smallUnit);
        return text;
    };

    if (seconds >= DAY_SECONDS) return both(seconds / DAY_SECONDS, "TimeDays", seconds % DAY_SECONDS / HOUR_SECONDS, "TimeHours");
    if (seconds >= HOUR_SECONDS) return both(seconds / HOUR_SECONDS, "TimeHours", seconds % HOUR_SECONDS / MINUTE_SECONDS, "TimeMinutes");
    return both(seconds / MINUTE_SECONDS, "TimeMinutes", seconds % MINUTE_SECONDS, "TimeSeconds");
}

// The text has all plural forms of its language, with "|" between them: two for most languages, three for Russian.
// There, the first is for 1 and 21, the second for 2 to 4, and the third for all other numbers.
std::string Clock::GetRentString(long long seconds) {
    if (seconds < DAY_SECONDS || seconds % DAY_SECONDS != 0) return GetTimerString(seconds, WithoutZeros);
    const long long days = seconds / DAY_SECONDS, last = days % 10;
    const bool isTeen = days % 100 / 10 == 1;

    std::vector<std::string> forms;
    std::istringstream text(Localizer::GetText("lblRentDays", {std::to_string(days)}));
    for (std::string form; std::getline(text, form, '|');) forms.push_back(form);
    const bool isMany = isTeen || last == 0 || last > 4;
    const size_t wanted = forms.size() < 3 ? days != 1 : isMany ? 2 : last != 1;  // counted from 0
    return forms.empty() ? "" : forms[std::min(wanted, forms.size() - 1)];
}
