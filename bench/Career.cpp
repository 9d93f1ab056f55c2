// Shows what each evening of a player's first weeks brings. It plays two careers against the game server and its catalogues, whose clock it
// sets itself: one of 5 battles an evening, which take half an hour, and one of 10. The second vehicle should come at the end of the first
// evening, when the help for newcomers ends, the last one not before two weeks have passed, and each evening until then should bring a
// vehicle or a map. Playing twice as much brings them sooner, but not in half the evenings, because a good part of the pay is the daily
// quests and bonus. A price that is right for one career may therefore leave an empty evening in the other, so look at both.
//
// The player takes the daily bonus, the awards for new levels and the rewards of quests that get completed along the way. They pay no real
// money, ignore the wheel and the videos, and buy no vehicles of the first group, which are there for variety. Their battles are those of
// earnings/, by edition and vehicle group. They buy the next vehicle of the shop as soon as they can, and until then improve their own with
// modules that cost no more than a twentieth of that vehicle.
//
//   Career [edition]...      from the project's top, when the editions' content is built; the server's refusals go to stderr
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "harness/TemporaryFolder.h"
#include "harness/TestGame.h"
#include "rules/Catalogues.h"
#include "rules/GameRules.h"
#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/Files.h"
#include "servers/gameserver/Profile.h"
#include "servers/gameserver/community/Board.h"

namespace {

// `hangarSeconds` pass between two battles, with loading, awards and the shop.
constexpr double battleSeconds = 300, hangarSeconds = 75, day = 86400;
constexpr int promisedEvenings = 14, mostEvenings = 100;

struct Outcome {
    int kills = 0, killsInARow = 0, deaths = 0, place = 0, experience = 0, silver = 0, gold = 0;
    Json counters;
};

// The recorded battles of an edition, by the group of the player's vehicle.
std::map<int, std::vector<Outcome>> ReadOutcomes(const std::string& edition) {
    const std::string file = "bench/earnings/" + edition + ".txt";
    std::map<int, std::vector<Outcome>> outcomes;
    std::ifstream lines(file);
    for (std::string line; std::getline(lines, line);) {
        int group;
        Outcome o;
        std::istringstream words(line);
        if (words >> group >> o.kills >> o.killsInARow >> o.deaths >> o.place >> o.experience >> o.silver >> o.gold) {
            words >> o.counters;
            outcomes[group].push_back(o);
        }
    }
    if (!outcomes.contains(1)) throw std::runtime_error(file + " has no battle of the first group");
    return outcomes;
}

// The names of the maps as players read them, by map id.
std::map<int, std::string> ReadMapNames(const std::string& content) {
    std::map<std::string, std::string> texts;
    std::ifstream lines("content/bundles/common/localization/English.txt");
    for (std::string line; std::getline(lines, line);)
        if (const size_t sign = line.find(" = "); sign != std::string::npos) texts[line.substr(0, sign)] = line.substr(sign + 3);
    std::map<int, std::string> names;
    const Json catalogue = ReadCatalogue(ReadFile(content + "/catalogues/maps.json"));
    for (const Json& map : catalogue.at("maps")) names[map.at("id")] = texts.at(map.at("scene"));
    return names;
}

struct Evening {
    int level = 0, looks = 0;       // camouflages and decals unlocked that evening
    std::vector<std::string> news;  // vehicles bought and maps unlocked

    std::string Told() const {
        std::string list = std::to_string(level) + "  ";
        for (const std::string& one : news) list += (&one == &news.front() ? "" : ", ") + one;
        if (news.empty()) list += "-";
        return looks ? list + " (looks: " + std::to_string(looks) + ")" : list;
    }
};

class Career {
public:
    Career(const std::string& edition, int battlesAnEvening) : content(PACKED_CONTENT "/../" + edition), outcomes(ReadOutcomes(edition)) {
        server.clock = [this] { return now; };
        for (auto& [id, vehicle] : catalogue.vehicles)
            if (vehicle.group > driven->group && id != GameRules::vehicleWithMostFuel /* sold for real money */) wanted.push_back(&vehicle);
        std::ranges::sort(wanted, std::greater(), &VehicleEntry::position);

        game.Start();
        // Players get no quests before they have finished the tutorial.
        game.Save({{"CompletedTutorials", {{"battleTutorial", true}}}}, /*timestamp=*/2, /*lastTimestamp=*/1);
        Database database(folder.path / "players.db");
        for (int week = WeekOf(start); week <= WeekOf(start + day * mostEvenings); week++)
            for (int rival = 1; rival <= 10; rival++)  // otherwise the player would win each week's prizes
                Board(database, Board::Of::Players, week).Add(1000 + rival, 1'000'000'000);

        while (!wanted.empty() || evenings.size() < promisedEvenings) {
            if (evenings.size() == mostEvenings) throw std::runtime_error(edition + " has a vehicle that nobody lives to see");
            PlayEvening(battlesAnEvening);
        }
    }

    std::vector<Evening> evenings;

    std::string FirstPurchases() const {
        std::string list = "after battle";
        for (size_t i = 0; i < 4; i++) list += " " + std::to_string(purchases.at(i));
        return list;
    }

    // Those of the first ten battles that brought several levels at once. Each level shows three pages, which the player has to tap through
    // before getting back to the hangar.
    std::string BattlesWithMoreLevels() const {
        std::string list;
        for (int battle : leaps)
            if (battle <= 10) list += (list.empty() ? "" : " ") + std::to_string(battle);
        return list.empty() ? "none" : list;
    }

    std::string EmptyEvenings() const {
        std::string list;
        for (size_t i = 0; i < promisedEvenings; i++)
            if (evenings[i].news.empty()) list += (list.empty() ? "" : " ") + std::to_string(i + 1);
        return list.empty() ? "none" : list;
    }

private:
    static bool Succeeded(const Json& answer) { return answer.at("status") == 1; }

    Json Ask(const std::string& path, const Fields& fields = {}) {
        Json answer = game.Post(path, fields);
        if (!Succeeded(answer)) throw std::runtime_error(path + " was refused: " + answer.dump());
        return answer;
    }

    void PlayEvening(int battlesToPlay) {
        now = start + day * double(evenings.size());
        evenings.emplace_back();
        game.Start();
        Ask("/player/getDailyBattleBonus");
        for (int i = 0; i < battlesToPlay; i++) {
            Fight();
            Ask("/player/getLevelUpAward");
            SeeWhatOpens();
            if (!wanted.empty() && !BuyNextVehicle()) BuyModule();
        }
    }

    void Fight() {
        const auto& known = std::prev(outcomes.upper_bound(driven->group))->second;  // or those of a lower group
        const Outcome& outcome = known[battles++ % known.size()];
        // The quests ask for a repair kit on some days, and for revenge or missiles on others.
        std::vector<Json> events = {{{"path", "/battle/takeItem"}, {"item", "Health"}, {"amount", 1}}};
        // The player dies after each row of kills, however often they really died. All rivals share the id -1, so the next kill is revenge.
        for (int kill = 0; kill < outcome.kills; kill++) {
            if (kill > 0 && kill % outcome.killsInARow == 0) events.push_back({{"path", "/battle/death"}, {"killerId", -1}});
            events.push_back({{"path", "/battle/kill"}, {"victimId", -1}, {"experience", 0}});
        }
        for (auto [item, amount] : {std::pair{"Experience", outcome.experience}, {"Silver", outcome.silver}, {"Gold", outcome.gold}})
            events.push_back({{"path", "/battle/takeItem"}, {"item", item}, {"amount", amount}});
        Json counters = outcome.counters;
        counters["shootsSaclos"] = std::max(2, counters.value("shootsSaclos", 0));
        counters["hitsSaclos"] = std::max(1, counters.value("hitsSaclos", 0));
        events.push_back(
            {{"path", "/battle/end"}, {"place", outcome.place}, {"isProperBattleEnd", 1}, {"isEnoughPlayers", true}, {"stats", counters}});

        const MapEntry& map = catalogue.maps.front();
        const Json battle = Ask("/battle/start", {{"json", Json{{"mapId", map.id}, {"fuel", map.fuel}}.dump()}});
        now += battleSeconds;
        if (!Succeeded(game.Report(battle, events))) throw std::runtime_error("a battle was not paid");
        now += hangarSeconds;
    }

    void SeeWhatOpens() {
        Evening& evening = evenings.back();
        const int before = level;
        level = evening.level = LevelOf(game.Profile().at("Experience"));
        if (level > before + 1) leaps.push_back(battles);
        const auto opens = [&](const auto& entry) { return entry.level > before && entry.level <= level; };
        for (const MapEntry& map : catalogue.maps)
            if (opens(map) && map.id != randomMap) evening.news.push_back(mapNames.at(map.id));
        for (const auto* outfits : {&catalogue.camouflages, &catalogue.decals})
            evening.looks += int(std::ranges::count_if(*outfits, [&](const auto& outfit) { return opens(outfit.second); }));
    }

    // The server decides whether the player may buy it.
    bool BuyNextVehicle() {
        const Fields next = {{"tankId", std::to_string(wanted.back()->id)}};
        if (!Succeeded(game.Post("/shop/buyTank", next))) return false;
        driven = wanted.back();
        wanted.pop_back();
        modulesOfDriven = 0;
        evenings.back().news.push_back(driven->name + "*");
        purchases.push_back(battles);
        return true;
    }

    // Buys a module of each kind in turn.
    void BuyModule() {
        const size_t next = modulesOfDriven / moduleNames.size();
        if (next >= size_t(driven->moduleLevels) || catalogue.modulePrices[next] > wanted.back()->price.amount / 20) return;
        const Fields module = {{"tankId", std::to_string(driven->id)}, {"module", moduleNames[modulesOfDriven % moduleNames.size()]}};
        if (Succeeded(game.Post("/shop/buyModule", module))) modulesOfDriven++;
    }

    const std::string content;
    const Catalogue catalogue = Catalogue::Load(content + "/catalogues");
    const std::map<int, std::string> mapNames = ReadMapNames(content);
    const std::map<int, std::vector<Outcome>> outcomes;
    const double start = 1800000000;  // a day in January 2027
    double now = start;
    TemporaryFolder folder;
    GameServer server{folder.path, content};
    TestGame game{server};
    const VehicleEntry* driven = catalogue.FirstVehicle();
    std::vector<const VehicleEntry*> wanted;  // the next one to buy comes last
    std::vector<int> purchases;               // for each, the number of battles before it
    std::vector<int> leaps;                   // the numbers of the battles that brought more than one level
    int battles = 0, level = 1;
    size_t modulesOfDriven = 0;
};

// Two columns, one for each career.
void TellRow(const std::string& title, const std::string& few, const std::string& many) {
    std::printf("%-16s %-70s %s\n", title.c_str(), few.c_str(), many.c_str());
}

void Tell(const std::string& edition) {
    const Career few(edition, 5), many(edition, 10);
    TellRow(edition, "5 battles an evening", "10 battles an evening");
    TellRow("evening", "level and what is new; * marks vehicles", "");
    for (size_t i = 0; i < std::max(few.evenings.size(), many.evenings.size()); i++) {
        const auto cell = [i](const Career& career) { return i < career.evenings.size() ? career.evenings[i].Told() : ""; };
        TellRow(std::to_string(i + 1), cell(few), cell(many));
    }
    TellRow("first vehicles", few.FirstPurchases(), many.FirstPurchases());
    TellRow("levels at once", few.BattlesWithMoreLevels(), many.BattlesWithMoreLevels());
    TellRow("nothing new", few.EmptyEvenings(), many.EmptyEvenings());
    std::printf("\n");
}

}

int main(int count, char** arguments) try {
    std::vector<std::string> editions(arguments + 1, arguments + count);
    if (editions.empty()) editions = {"drovane"};
    for (const std::string& edition : editions) Tell(edition);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
