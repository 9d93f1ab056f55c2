#include "servers/gameserver/requests/Quests.h"

int CurrentQuest(const Profile& profile) {
    int first = profile.rewards.day * questsADay, next = std::max(first, profile.rewards.paidQuest + 1);
    return next < first + questsADay ? next : 0;
}

// The quests of a list take turns. If they were drawn by lot, some players would get one that they can't do for more than a week.
static const QuestEntry& EntryOf(const Request& request, int quest) {
    const int day = quest / questsADay, place = quest % questsADay;
    auto& list = request.catalogue.prizes.quests[place];
    return list[(day + place + request.profile.id) % list.size()];
}

static long long Progress(const QuestEntry& quest, const Battle& battle) {
    if (quest.name == "Revenge") return battle.revenged;
    switch (const auto counter = FromString<BattleCounter>(quest.name).value()) {
        case BattleCounter::MaxKillsInARowPerBattle:
            return battle.mostKillsInARow;
        case BattleCounter::Frags:
            return battle.kills;
        case BattleCounter::EarnedHeals:
            return battle.Pickups(BonusType::Health);
        case BattleCounter::GivenDamage:
            return battle.OfAllWeapons(counter);  // as on the page after the battle
        default:
            return battle.Counted(counter);
    }
}

static Json Described(int id, const QuestEntry& quest, long long progress) {
    // The game has types of its own for three quests, and counts all others alike.
    bool hasOwnType = quest.name == "Revenge" || quest.name == "Mileage" || quest.name == "MaxKillsInARowPerBattle";
    return {{"id", id},
            {"quest",
             {{"type", hasOwnType ? quest.name : "Collect"},
              {"name", quest.name},
              {"amount", quest.amount},
              {"reward", PriceForGame(quest.reward)},
              {"rewardVip", PriceForGame(quest.vipReward)}}},
            {"progress", progress},
            {"isComplete", progress >= quest.amount}};
}

Json QuestsForGame(const Request& request) {
    const RewardState& rewards = request.profile.rewards;
    Json list = Json::array();
    for (int id = rewards.day * questsADay; list.size() < questsADay; id++) {
        const QuestEntry& quest = EntryOf(request, id);
        list.push_back(Described(id, quest, id <= rewards.paidQuest ? quest.amount : 0));
    }
    return list;
}

Json QuestForGame(const Request& request, const Battle& battle) {
    const QuestEntry& quest = EntryOf(request, battle.quest);
    return Described(battle.quest, quest, Progress(quest, battle));
}

Json SettleQuest(Request& request, const Battle& battle, double minutes) {
    // 1. Return if this battle has no quest, or another battle has been paid for the same one.
    Profile& profile = request.profile;
    if (battle.quest <= profile.rewards.paidQuest) return {{"isAllCompleted", !CurrentQuest(profile)}};
    Json result = {{"isAllCompleted", false}, {"current", QuestForGame(request, battle)}};
    if (minutes <= 0) result["current"]["isComplete"] = false;
    if (!result["current"]["isComplete"]) return result;

    // 2. A quest takes up a minute of the time for which battles are paid. A shorter battle takes the rest from the next one: otherwise a
    //    few battles of a moment would bring all of the day's quests.
    const double taken = std::min(1.0, request.catalogue.rules.battleDuration / 60);
    profile.paidUntil += std::max(0.0, taken - minutes) * 60;

    // 3. Pay its reward, and with a day's last quest the reward for all.
    const QuestEntry& quest = EntryOf(request, battle.quest);
    bool vip = profile.IsVip(battle.started);
    profile.rewards.paidQuest = battle.quest;
    profile.Receive(vip ? quest.vipReward : quest.reward);
    if (battle.quest % questsADay == questsADay - 1) {
        const Price forAll = Price::Gold(vip ? GameRules::vipRewardForAllQuests : GameRules::rewardForAllQuests);
        profile.Receive(forAll);
        result["all"] = PriceForGame(forAll);
    }
    return result;
}
