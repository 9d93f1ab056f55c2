#include "servers/gameserver/BattlePay.h"

#include <algorithm>
#include <cmath>

#include "servers/gameserver/Battle.h"
#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/Profile.h"
#include "servers/gameserver/catalogue/BestIncome.h"
#include "servers/gameserver/catalogue/Catalogue.h"

// Driving counts, too: with few players around, they may never have met.
static bool HasTakenPart(const Battle& battle, const Earnings& rules) {
    return battle.HasHit() || (rules.wayToTakePart && battle.Counted(BattleCounter::Mileage) >= rules.wayToTakePart);
}

// Whether the battle's time was over for the player. The game reports whole seconds, so it may seem to have ended a moment earlier.
static bool HasLasted(const Battle& battle, double duration) {
    constexpr double rounding = 2;  // seconds
    return battle.reported - battle.started >= duration - rounding;
}

// Without this limit, a game that never plays could claim pay for every minute, day and night.
static BattleIncome WithinToday(const Profile& profile, const BattleIncome& most, const BattleIncome& income) {
    const BattleIncome& before = profile.rewards.battlesToday;
    const auto limited = [&](Amount BattleIncome::* kind) { return std::clamp(most.*kind - before.*kind, Amount(0), income.*kind); };
    return {limited(&BattleIncome::silver), limited(&BattleIncome::gold), limited(&BattleIncome::experience)};
}

BattlePay PayFor(const Battle& battle, const BattleEnd& end, const Profile& profile, const Catalogue& catalogue) {
    const Earnings rules = EarningsOf(profile, catalogue);
    BattlePay pay;

    // 1. Each minute is paid once, however many battles report it.
    pay.begin = std::max(battle.started, profile.paidUntil);
    const double kept = std::max(0.0, std::min(battle.reported, battle.keptUntil) - battle.keptFrom);
    pay.minutes = std::min((kept + std::max(0.0, battle.reported - pay.begin)) / 60, rules.longestBattle);

    // 2. What the player did is paid whenever they leave. Players who take part and stay to the end are also paid for the battle, and for
    //    their place unless their team has lost.
    const bool hasFought = end.isCompleted && HasTakenPart(battle, rules);
    const bool isAwarded = hasFought && !end.isLost && end.place >= 1 && end.place <= (long long)rules.silverForPlace.size();
    const Amount award = isAwarded ? Amount(rules.silverForPlace[end.place - 1]) : 0, pot = battle.PotWon();
    const double damage = double(battle.OfAllWeapons(BattleCounter::GivenDamage));
    pay.earned = {
        .silver = award + battle.silver + Amount(battle.kills) * rules.silverForKill + Amount(damage * rules.silverForDamage),
        .gold = battle.gold + pot,
        .experience = battle.experience + Amount(damage * rules.experienceForDamage) + (hasFought ? rules.experienceForBattle : 0),
    };

    // 3. All this is what the game reports, so no minute pays more than the limits. A gold rush's pot is exempt, because it is won in the
    //    last moment.
    constexpr double fuelPerMinute = 1;
    pay.minutesTaken = pay.minutes;
    const auto limited = [&](Amount earned, double perMinute) {
        const Amount paid = std::min(earned, Amount(std::ceil(perMinute * pay.minutes)));
        if (paid) pay.minutesTaken = std::max(pay.minutesTaken, double(paid) / perMinute);
        return paid;
    };
    const Amount wholePot = HasLasted(battle, catalogue.rules.battleDuration) ? pot : 0;
    pay.inTime = {
        .silver = limited(pay.earned.silver, rules.silverPerMinute),
        .gold = limited(pay.earned.gold - wholePot, rules.goldPerMinute) + wholePot,
        .experience = limited(pay.earned.experience, rules.experiencePerMinute),
    };
    pay.fuel = limited(battle.Pickups(BonusType::Fuel), fuelPerMinute);

    // 4. A vehicle's first battle of the day may bring more experience.
    const bool teachesMore = TeachesMore(profile, rules, battle.vehicle, DayOf(battle.started));
    if (teachesMore)
        for (BattleIncome* income : {&pay.earned, &pay.inTime})
            income->experience = Amount(double(income->experience) * rules.firstBattleExperience);

    // 5. The day's limit covers everything so far.
    pay.today = WithinToday(profile, rules.mostADay, pay.inTime);
    pay.isFirst = teachesMore && pay.today.experience > 0;
    pay.award = std::min(award, pay.today.silver);

    // 6. VIP status brings more, except for the place. If the player has it at the start, it counts for the whole battle, because the game
    //    shows it to the end.
    pay.isVip = profile.IsVip(battle.started);
    pay.asVip = {
        .silver = pay.award + std::llround(double(pay.today.silver - pay.award) * rules.vipSilver),
        .gold = pay.today.gold,
        .experience = std::llround(double(pay.today.experience) * rules.vipExperience),
    };

    // 7. A video may double the pay, if the day's limit leaves room for that. Players with VIP status are paid more already.
    BattleIncome twice = pay.today;
    twice += pay.today;
    if (!pay.isVip && WithinToday(profile, rules.mostADay, twice) == twice) pay.toDouble = pay.today;
    return pay;
}

// A battle that was left yesterday may be paid only today.
bool TeachesMore(const Profile& profile, const Earnings& rules, int vehicle, int day) {
    const auto last = profile.rewards.firstBattles.find(vehicle);
    return rules.firstBattleExperience > 1 &&
           (last == profile.rewards.firstBattles.end() || (last->second != day && last->second != profile.rewards.day));
}
