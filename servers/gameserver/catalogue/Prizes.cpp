#include "servers/gameserver/catalogue/Prizes.h"

#include "rules/BattleReport.h"
#include "rules/CatalogueTypes.h"

// Reads a reward on a coloured tile. The game numbers the tiles from 1, under `numberKey`.
static void ReadTile(const Section& section, const char* numberKey, std::vector<Reward>& rewards, Json& tiles) {
    std::string colour = section.Has("colour") ? section.OneOf("colour", /*except=*/{Bravik::BgType::none}) : "none";
    rewards.push_back(Reward::Read(section));  // reads the rest of the section, and allows no other keys
    tiles.push_back({{numberKey, rewards.size()}, {"backColor", colour}});
    tiles.back().update(rewards.back().ForGame());
}

static void ReadWheel(const Section& wheel, Prizes& prizes, Json& sent) {
    sent["attempts"] = prizes.wheelTurns = wheel.Int("turnsADay", 0, 100);
    prizes.wheelRest = wheel.Number("minutesBetween", 0, 1440) * 60;
    for (auto& sector : wheel.List("sectors")) {
        prizes.sectorWeights.push_back(sector.Int("weight", 1, 1000000));
        ReadTile(sector, "sector", prizes.sectors, sent["sectors"]);
    }
    if (prizes.sectors.size() != 6) wheel.Fail("sectors", "must be six");
    wheel.NothingElse();
}

static QuestEntry ReadQuest(const Section& section) {
    using enum BattleCounter;
    std::vector<std::string> names = {"Revenge"};
    for (const BattleCounter counter : {MaxKillsInARowPerBattle, Frags, EarnedHeals, Mileage, Shoots, Hits, GivenDamage, Shoots_SACLOS,
                                        Hits_SACLOS, GivenDamage_SACLOS})  // the game has a text for each
        names.push_back(ToString(counter));
    QuestEntry quest;
    quest.name = section.OneOf("name", names);
    if (quest.name != "Revenge") quest.amount = section.Int("amount", 1, 1000000);
    quest.reward = section.PriceOf("reward");
    quest.vipReward = section.PriceOf("vipReward");
    section.NothingElse();
    return quest;
}

static void ReadQuests(const Section& quests, Prizes& prizes) {
    const char* const lists[questsADay] = {"first", "second", "third"};
    for (int i = 0; i < questsADay; i++) {
        for (auto& quest : quests.List(lists[i])) prizes.quests[i].push_back(ReadQuest(quest));
        if (prizes.quests[i].empty()) quests.Fail(lists[i], "must have at least one");
    }
    quests.NothingElse();
}

static void ReadWeek(const Section& week, Prizes& prizes, Json& sent) {
    for (auto* area : {"world", "country", "region", "clans"}) {
        if (!week.Has(area)) continue;
        auto& awards = prizes.weekAwards[area] = week.Prices(area);
        if (awards.size() > 4) week.Fail(area, "has more than four prices");
        for (size_t i = 0; i < awards.size(); i++) sent[area].push_back({{"place", i + 1}, {"price", PriceForGame(awards[i])}});
    }
    week.NothingElse();
}

Prizes Prizes::Read(const Section& file, const Section& quests, Json& options) {
    Prizes prizes;
    for (auto& day : file.List("days")) ReadTile(day, "day", prizes.days, options["DailyBattleBonus"]["days"]);
    if (prizes.days.empty()) file.Fail("days", "must have at least one");

    Section level = file.Part("level");
    options["GameData"]["levelUpAwardCoeffSilver"] = prizes.levelSilver = level.Int("silver", 0, 1000000);
    options["GameData"]["levelUpAwardCoeffGold"] = prizes.levelGold = float(level.Number("gold", 0, 1000));
    level.NothingElse();

    ReadWheel(file.Part("wheel"), prizes, options["WheelOfFortune"]);
    ReadQuests(quests, prizes);
    ReadWeek(file.Part("week"), prizes, options["TournamentAwards"] = Json::object());
    file.NothingElse();
    return prizes;
}
