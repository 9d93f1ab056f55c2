#pragma once
#include <nlohmann/json.hpp>

// Of gold, silver or experience. No sum that a request can bring about overflows it.
using Amount = long long;

struct Price {
    bool gold = false;  // otherwise silver
    Amount amount = 0;

    static constexpr Price Gold(Amount amount) { return {true, amount}; }
    static constexpr Price Silver(Amount amount) { return {false, amount}; }
};

// What battles have paid.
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
