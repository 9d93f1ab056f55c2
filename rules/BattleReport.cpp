/*
 * Derives the event names of the reported counters from their enum names, once, at the first call.
 */
#include "rules/BattleReport.h"

// Hits_SACLOS is reported as "hitsSaclos".
static std::string NameInEvents(BattleCounter counter) {
    if (counter == BattleCounter::Mileage) return "odometer";
    std::string name = ToString(counter);
    const auto makeSmall = [&](size_t from, size_t to) {
        for (size_t i = from; i < to; i++) name[i] = char(std::tolower(name[i]));
    };
    makeSmall(0, 1);
    if (const size_t weapon = name.find('_'); weapon != name.npos) {
        name.erase(weapon, 1);
        // After the erasure, `weapon` is the index of the weapon's first letter, which stays a
        // capital: Shoots_MachineGun becomes shootsMachinegun.
        makeSmall(weapon + 1, name.size());
    }
    return name;
}

const std::map<BattleCounter, std::string>& ReportedCounters() {
    static const auto reported = [] {
        std::map<BattleCounter, std::string> names;
        // Relies on the enum's order: a counter declared after Mileage gets no name.
        for (int i = 0; i <= int(BattleCounter::Mileage); i++) names[BattleCounter(i)] = NameInEvents(BattleCounter(i));
        return names;
    }();
    return reported;
}
