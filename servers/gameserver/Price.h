#pragma once
#include <nlohmann/json.hpp>

// An amount of gold, silver or experience. No request can bring about a sum that overflows it.
using Amount = long long;

struct Price {
    bool gold = false;  // otherwise silver
    Amount amount = 0;

    static constexpr Price Gold(Amount amount) { return {true, amount}; }
    static constexpr Price Silver(Amount amount) { return {false, amount}; }
};

// The income from one battle or several.
struct BattleIncome {
    Amount silver = 0, gold = 0, experience = 0;
    bool operator==(const BattleIncome&) const = default;
    void operator+=(const BattleIncome& more) {
        silver += more.silver;
        gold += more.gold;
        experience += more.experience;
    }
    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(BattleIncome, silver, gold, experience)  // stored under these names
};
