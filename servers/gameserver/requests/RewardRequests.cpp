#include <cmath>
#include <random>

#include "servers/gameserver/BattlePay.h"
#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/requests/Handlers.h"

// A cycle of daily bonuses begins with the first one taken, and lasts as many days as it has prizes. They are given in order, so each
// missed day costs the last and best of those that are left. `rewards.day` is today.
struct DailyBonus {
    int day = 1, missed = 0;
    bool isAvailable = true;
};

static DailyBonus BonusOfToday(const Request& request) {
    const RewardState& rewards = request.profile.rewards;
    int daysBefore = rewards.day - rewards.bonusFirstDay;
    bool isTaken = rewards.bonusLastDay == rewards.day;
    int takenBefore = rewards.bonusesTaken - isTaken;
    const bool wasClockAhead = takenBefore > daysBefore;  // then the cycle may have no bonus left
    const bool isOver = daysBefore >= int(request.catalogue.prizes.days.size());
    if (wasClockAhead || isOver) return {.isAvailable = !isTaken};  // a new cycle
    return {takenBefore + 1, daysBefore - takenBefore, !isTaken};
}

Json GiveDailyBonus(Request& request) {
    DailyBonus bonus = BonusOfToday(request);
    if (!bonus.isAvailable) return {};  // another device has taken it; if this one got a refusal, it would ask for ever
    RewardState& rewards = request.profile.rewards;
    if (bonus.day == 1) rewards.bonusFirstDay = rewards.day;
    rewards.bonusLastDay = rewards.day;
    rewards.bonusesTaken = bonus.day;
    Give(request, request.catalogue.prizes.days[bonus.day - 1]);
    return {};
}

Json GiveLevelAward(Request& request) {
    Profile& profile = request.profile;
    const Prizes& prizes = request.catalogue.prizes;
    if (profile.rewards.paidLevel >= profile.Level()) return {};  // another device has taken it
    int level = ++profile.rewards.paidLevel;
    profile.Receive(Price::Silver(prizes.levelSilver * level));
    profile.Receive(Price::Gold(int(std::ceil(prizes.levelGold * float(level)))));  // in single precision, as the game shows it
    profile.fuel = profile.MaxFuel(request.now);
    return {};
}

// Players who have bought a gold kit get some gold each day, for some days.
static bool IsKitGoldDue(const RewardState& rewards) {
    return rewards.day < rewards.kitGoldEndDay && rewards.kitGoldLastDay < rewards.day;
}

Json GiveKitGold(Request& request) {
    RewardState& rewards = request.profile.rewards;
    if (!IsKitGoldDue(rewards)) return {};  // another device has taken it
    rewards.kitGoldLastDay = rewards.day;
    request.profile.Receive(Price::Gold(rewards.kitGold));
    return {};
}

Json TurnWheel(Request& request) {
    RewardState& rewards = request.profile.rewards;
    const Prizes& prizes = request.catalogue.prizes;
    if (rewards.wheelSector) return {};  // a prize that is still waiting can't be drawn again: the wheel stops on it once more
    // The turns start again each day.
    if (rewards.wheelTurns >= prizes.wheelTurns || request.now < rewards.wheelRestsUntil) throw Refusal("the wheel rests");

    std::random_device chance;
    rewards.wheelSector = 1 + std::discrete_distribution<int>(prizes.sectorWeights.begin(), prizes.sectorWeights.end())(chance);
    rewards.wheelTurns++;
    rewards.wheelRestsUntil = std::floor(request.now + prizes.wheelRest);
    return {};
}

Json GiveWheelPrize(Request& request) {
    if (int sector = std::exchange(request.profile.rewards.wheelSector, 0)) Give(request, request.catalogue.prizes.sectors.at(sector - 1));
    return {};
}

static std::vector<int> VehiclesWithMoreExperience(const Request& request) {
    const Profile& profile = request.profile;
    std::vector<int> vehicles;
    for (auto& [id, vehicle] : profile.vehicles)
        if (TeachesMore(profile, request.catalogue.rules.earnings, id, profile.rewards.day)) vehicles.push_back(id);
    return vehicles;
}

void AddRewardsForGame(const Request& request, Json& copy) {
    const RewardState& rewards = request.profile.rewards;
    DailyBonus bonus = BonusOfToday(request);
    copy["DailyBattleBonus"] = {{"day", bonus.day}, {"missed", bonus.missed}, {"isAvailable", bonus.isAvailable}};
    copy["NextDayServerTime"] = EndOfDay(request.now);
    copy["DaysInARow"] = rewards.daysInARow;
    copy["DoubleExpTanks"] = VehiclesWithMoreExperience(request);
    copy["LastLevelUpAward"] = rewards.paidLevel;
    copy["GoldKitAwardIsObtained"] = !IsKitGoldDue(rewards);
    copy["GoldKitAwardVal"] = rewards.kitGold;
    copy["IsFuelForInviteAvailable"] = rewards.inviteDay < rewards.day;
    copy["WheelOfFortune"] = {{"attempts", std::max(0, request.catalogue.prizes.wheelTurns - rewards.wheelTurns)},
                              {"sector", rewards.wheelSector},
                              {"timeout", (long long)std::max(0.0, rewards.wheelRestsUntil - gameTimeStart)}};
}
