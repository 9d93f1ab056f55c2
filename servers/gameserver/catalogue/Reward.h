#pragma once
#include <string>

#include "servers/gameserver/catalogue/Section.h"

Json PriceForGame(const Price& price);

// Part of a kit, a daily bonus, or a prize of the wheel.
struct Reward {
    std::string type;  // "money", "consumable", "cam", "decal", "vip"
    Price money;
    int id = 0;
    int amount = 0;  // pieces; hours for a super weapon, a camouflage, a decal or VIP status

    static Reward Read(const Section& section);  // must be the last to read from it: any key that is left counts as misspelt
    Json ForGame() const;
};
