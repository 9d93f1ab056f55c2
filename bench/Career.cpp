// When does a player get what? Plays a career against the game server and its catalogues, with the server's clock in hand.
// He plays every evening, takes the daily bonus and his levels' awards, and pays no real money; he leaves wheel, quests and videos
// alone. His battles are those of earnings/, by edition. He buys the next vehicle of the shop as soon as he can, and meanwhile improves his
// own with modules that cost no more than a twentieth of that vehicle.
//
//   Career [edition [battles an evening]]      from the project's top, when that edition's content is built; the server's refusals go to
//   stderr
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "servers/gameserver/Profile.h"
#include "tests/gameserver/TestGame.h"

namespace {

constexpr double battleSeconds = 300, hangarSeconds = 45, day = 86400;
constexpr int mostEvenings = 365;

struct Outcome {
    int kills, deaths, place, experience, silver, gold, damage;
};

// By the group of the player's vehicle.
std::map<int, std::vector<Outcome>> ReadOutcomes(const std::string& edition) {
    const auto measured = "bench/earnings/" + edition + ".txt";
    const std::string file = std::filesystem::exists(measured) ? measured : "bench/earnings/drovane.txt";
    std::map<int, std::vector<Outcome>> outcomes;
    std::ifstream lines(file);
    for (std::string line; std::getline(lines, line);) {
        int group;
        Outcome o;
        if (std::istringstream(line) >> group >> o.kills >> o.deaths >> o.place >> o.experience >> o.silver >> o.gold >> o.damage)
            outcomes[group].push_back(o);
    }
    if (!outcomes.contains(1)) throw std::runtime_error(file + " has no battle of the first group");
    return outcomes;
}

class Career {
public:
    explicit Career(const std::string& edition) : content(PACKED_CONTENT "/../" + edition), outcomes(ReadOutcomes(edition)) {
        server.clock = [this] { return now; };
        for (auto& [id, vehicle] : catalogue.vehicles)
            if (&vehicle != driven && id != vehicleWithLargeTank) wanted.push_back(&vehicle);
        std::ranges::sort(wanted, std::greater(), &VehicleEntry::position);
    }

    bool IsComplete() const { return wanted.empty(); }

    void PlayEvening(int battlesToPlay) {
        now = start + day * evenings++;
        game.Start();
        Ask("/player/getDailyBattleBonus");
        for (int i = 0; i < battlesToPlay && !IsComplete(); i++) {
            Fight();
            Ask("/player/getLevelUpAward");
            if (!BuyNextVehicle()) BuyModule();
        }
    }

private:
    static bool Succeeded(const Json& answer) { return answer.at("status") == 1; }

    Json Ask(const std::string& path, const Fields& fields = {}) {
        Json answer = game.Post(path, fields);
        if (!Succeeded(answer)) throw std::runtime_error(path + " was refused: " + answer.dump());
        return answer;
    }

    void Fight() {
        const auto& known = std::prev(outcomes.upper_bound(driven->group))->second;  // else those of a lower group
        const Outcome& outcome = known[battles++ % known.size()];
        std::vector<Json> events(outcome.kills, {{"path", "/battle/kill"}, {"victimId", -1}, {"experience", 0}});
        for (auto [item, amount] : {std::pair{"Experience", outcome.experience}, {"Silver", outcome.silver}, {"Gold", outcome.gold}})
            events.push_back({{"path", "/battle/takeItem"}, {"item", item}, {"amount", amount}});
        events.push_back({{"path", "/battle/end"},
                          {"place", outcome.place},
                          {"isProperBattleEnd", 1},
                          {"isEnoughPlayers", true},
                          {"stats", {{"hits", outcome.damage > 0}, {"givenDamage", outcome.damage}}}});

        const MapEntry& map = catalogue.maps.front();
        const Json battle = Ask("/battle/start", {{"json", Json{{"mapId", map.id}, {"fuel", map.fuel}}.dump()}});
        now += battleSeconds;
        if (!Succeeded(game.Report(battle, events))) throw std::runtime_error("a battle was not paid");
        now += hangarSeconds;
    }

    // The server decides whether he may.
    bool BuyNextVehicle() {
        const Fields next = {{"tankId", std::to_string(wanted.back()->id)}};
        if (!Succeeded(game.Post("/shop/buyTank", next))) return false;
        Ask("/shop/installTank", next);
        driven = wanted.back();
        wanted.pop_back();
        modulesOfDriven = 0;
        Tell(driven->name);
        return true;
    }

    // One of each kind in turn.
    void BuyModule() {
        const size_t level = modulesOfDriven / moduleNames.size();
        if (level >= size_t(driven->moduleLevels) || catalogue.modulePrices[level] > wanted.back()->price.amount / 20) return;
        const Fields module = {{"tankId", std::to_string(driven->id)}, {"module", moduleNames[modulesOfDriven % moduleNames.size()]}};
        if (!Succeeded(game.Post("/shop/buyModule", module))) return;
        modulesOfDriven++;
        if (modules++ == 0) Tell("first module");
    }

    void Tell(const std::string& what) {
        const Json profile = game.Profile();
        std::printf("%-13s evening %3d, battle %4d, %5.1f hours played, level %2d, %3d modules; left: %6d silver, %3d gold\n", what.c_str(),
                    evenings, battles, battles * (battleSeconds + hangarSeconds) / 3600, LevelOf(profile.at("Experience")), modules,
                    profile.at("Silver").get<int>(), profile.at("Gold").get<int>());
    }

    const std::string content;
    const Catalogue catalogue = Catalogue::Load(content + "/catalogues");
    const std::map<int, std::vector<Outcome>> outcomes;
    const double start = 1800000000;
    double now = start;
    TemporaryFolder folder;
    GameServer server{folder.path, content};
    TestGame game{server};
    const VehicleEntry* driven = catalogue.FirstVehicle();
    std::vector<const VehicleEntry*> wanted;  // the next one last
    int evenings = 0, battles = 0, modules = 0;
    size_t modulesOfDriven = 0;
};

}

int main(int count, char** arguments) try {
    Career career(count > 1 ? arguments[1] : "drovane");
    for (int evening = 0; evening < mostEvenings && !career.IsComplete(); evening++)
        career.PlayEvening(count > 2 ? std::atoi(arguments[2]) : 10);
    if (!career.IsComplete()) throw std::runtime_error("a year wasn't enough for all vehicles");
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
