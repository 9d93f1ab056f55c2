#pragma once
#include "servers/gameserver/Price.h"

struct Battle;
struct Catalogue;
struct Earnings;
struct Profile;

struct BattleEnd {
    long long place = 0;       // 0 if the game never reported the end
    bool isCompleted = false;  // the player stayed to the end, and wasn't alone
    bool isLost = false;       // by the player's team
};

// What a battle pays, and how that came about. The award for the place is a part of the silver.
struct BattlePay {
    double begin = 0;         // the time before this was paid with other battles
    double minutes = 0;       // for which this battle is paid
    double minutesTaken = 0;  // more than these if a whole coin or can is paid early

    BattleIncome earned;  // without any limit
    BattleIncome inTime;  // what the limits for these minutes leave of it
    BattleIncome today;   // what the limits for a day leave of that: the pay without VIP status
    BattleIncome asVip;   // the pay with it
    Amount award = 0, fuel = 0;
    bool isVip = false;
    bool isFirst = false;   // it brought the additional experience for the vehicle's first battle of the day
    BattleIncome toDouble;  // by a video

    const BattleIncome& Paid() const { return isVip ? asVip : today; }
};

// Applies all rules, and changes nothing.
BattlePay PayFor(const Battle& battle, const BattleEnd& end, const Profile& profile, const Catalogue& catalogue);

// Whether a battle that began on this day can be the vehicle's first one then, which may bring more experience.
bool TeachesMore(const Profile& profile, const Earnings& rules, int vehicle, int day);
