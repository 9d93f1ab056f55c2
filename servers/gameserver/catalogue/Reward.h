#pragma once
#include <string>

#include "servers/gameserver/catalogue/Section.h"

Json PriceForGame(const Price& price);

// What a kit holds, a day brings or the wheel stops on.
struct Reward {
    std::string type;  // "money", "consumable", "cam", "decal", "vip"
    Price money;
    int id = 0;
    int amount = 0;  // pieces; hours for a super weapon, a camouflage, a decal or the VIP status

    static Reward Read(const Section& section);  // the last to read from it: any key that is left then counts as misspelt
    Json ForGame() const;
};
