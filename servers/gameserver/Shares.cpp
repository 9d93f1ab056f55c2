#include "servers/gameserver/Shares.h"

#include "engine/net/SteadySeconds.h"

Meter& Shares::Of(std::string_view whose, double now) {
    constexpr size_t fewAskers = 10000;  // too few to be worth a search
    if (askers.size() > cleanAt) {
        std::erase_if(askers, [&](auto& asker) { return asker.second.excess <= (now - asker.second.at) * perSecond; });
        cleanAt = std::max(fewAskers, askers.size() * 2);
    }
    return askers[std::hash<std::string_view>()(whose)];
}

bool Shares::Take(std::string_view whose, double amount) {
    if (whose.empty()) return true;
    const double now = SteadySeconds();
    std::lock_guard lock(mutex);
    return Of(whose, now).Take(amount, perSecond, atOnce, now);
}

bool Shares::Offers(std::string_view whose, double amount) {
    if (whose.empty()) return true;
    const double now = SteadySeconds();
    std::lock_guard lock(mutex);
    return Meter(Of(whose, now)).Take(amount, perSecond, atOnce, now);  // from a copy
}

void Shares::Note(std::string_view whose, double amount) {
    if (whose.empty()) return;
    const double now = SteadySeconds();
    std::lock_guard lock(mutex);
    Of(whose, now).Add(amount, perSecond, now);
}
