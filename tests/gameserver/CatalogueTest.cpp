#include "servers/gameserver/catalogue/Catalogue.h"

#include <fstream>

#include "rules/Catalogues.h"
#include "servers/gameserver/Profile.h"
#include "servers/gameserver/catalogue/BestIncome.h"
#include "servers/gameserver/catalogue/HostsChanges.h"
#include "tests/gameserver/GameServerTest.h"

// The catalogues that the game ships with must load, and have what a player needs to begin.
TEST(Catalogue, OfTheGameIsSound) {
    Catalogue catalogue = Catalogue::Load(PACKED_CONTENT "/catalogues");
    Json options = catalogue.Options();
    EXPECT_FALSE(options["TanksData"]["tanks"].empty());
    EXPECT_FALSE(options["MatchmakerSettings"]["rules"].empty());
}

// Otherwise two small packs would be cheaper than a large one.
TEST(Catalogue, ALargerPackGivesMoreForTheSameMoney) {
    const Catalogue catalogue = Catalogue::Load(PACKED_CONTENT "/catalogues");
    for (const bool isSale : {false, true}) {
        std::map<std::string, double> before;  // by type; the packs of each stand in the order of their cost
        for (const ProductEntry& pack : catalogue.products) {
            if (pack.type == "Kit") continue;
            const int usual = pack.type == "Vip" ? pack.vipDays : pack.gives.amount + pack.bonus.amount;
            const double given = (isSale && pack.givesOnSale ? pack.givesOnSale : usual) / pack.cost;
            EXPECT_GT(given, std::exchange(before[pack.type], given)) << pack.id << (isSale ? " in the sale" : "");
        }
    }
}

TEST(Catalogue, ReachesTheGame) {
    Json options = Catalogue::Load("tests/gameserver/content/catalogues").Options();
    Json &tanks = options["TanksData"]["tanks"], &rule = options["MatchmakerSettings"]["rules"][0];
    EXPECT_EQ(tanks.size(), 7);
    EXPECT_EQ(tanks[1]["position"], 2);
    EXPECT_EQ(tanks[6]["comingSoon"], 1);
    EXPECT_EQ(options["Maps"][2]["isEnabled"], false);
    EXPECT_EQ(options["DonateCatalog"][3]["aliases"], Json::parse(R"([{"market": "google", "alias": "seven_days"}])"));
    EXPECT_EQ(tanks[1]["cannonUpgrades"],
              Json::parse(R"([{"primaryGain": 5, "secondaryGain": 10}, {"primaryGain": 10, "secondaryGain": 20}])"));
    EXPECT_EQ(options["TanksData"]["modules"][0]["armorInfo"]["prices"], Json({100, 200}));

    EXPECT_EQ(options["TanksData"]["patterns"][0]["rocketDamageGain"], 0.2) << "as that of the gun";

    // The rule for the fewest battles comes first, wherever the file has it.
    EXPECT_EQ(rule["battlesLimit"], 10);

    // The fourth number of each list, a 4, is for rooms one group above the vehicle's. The game calls such a room "next". For bots, it says
    // how their group compares with the room's, which is one below: "last".
    EXPECT_EQ(rule["nextRoomChance"], 4);
    EXPECT_EQ(rule["targetBotLastRoomChance"], 4);
}

TEST(Catalogue, ItsLimitsPayWhateverItsVehiclesCanEarn) {
    // A battle of five minutes, played well in the best vehicle of the game with all its modules, brought this.
    constexpr int silver = 21684, experience = 2628;
    constexpr int battlesADay = 6 * 12;  // six hours without a break
    const auto load = [](const std::filesystem::path& folder, bool isBeginner = false) {
        const Catalogue catalogue = Catalogue::Load(folder);
        Profile player;
        for (auto& [id, vehicle] : catalogue.vehicles)
            if (!isBeginner || id == catalogue.FirstVehicle()->id) player.vehicles[id] = {};
        return EarningsOf(player, catalogue);
    };
    const Earnings shipped = load(PACKED_CONTENT "/catalogues"), beginners = load(PACKED_CONTENT "/catalogues", true);
    EXPECT_LT(beginners.experiencePerMinute * 3, shipped.experiencePerMinute);
    EXPECT_LT(beginners.mostADay.silver * 3, shipped.mostADay.silver);
    EXPECT_GT(shipped.silverPerMinute * 5, silver);
    EXPECT_GT(shipped.experiencePerMinute * 5, experience);
    EXPECT_GT(shipped.mostADay.silver, silver * battlesADay);

    // A stronger vehicle raises the limits.
    TemporaryFolder folder;
    std::filesystem::copy("tests/gameserver/content/catalogues", folder.path, std::filesystem::copy_options::recursive);
    std::string vehicles = ReadFile(folder.path / "vehicles.json");
    const std::string weak = "\"damage\": 10,", strong = "\"damage\": 900,";
    std::ofstream(folder.path / "vehicles.json") << vehicles.replace(vehicles.find(weak), weak.size(), strong);
    const Earnings before = load("tests/gameserver/content/catalogues"), after = load(folder.path);
    EXPECT_GT(after.silverPerMinute, 10 * before.silverPerMinute);
    EXPECT_GT(after.mostADay.experience, 10 * before.mostADay.experience);
}

// Friends who come and go all evening must find each other when no bots fill the room.
TEST(Catalogue, ABattleWithoutBotsStaysOpen) {
    TemporaryFolder folder;
    std::filesystem::copy("tests/gameserver/content/catalogues", folder.path, std::filesystem::copy_options::recursive);
    std::string bots = ReadFile(folder.path / "bots.json");
    std::ofstream(folder.path / "bots.json") << bots.insert(bots.find('{') + 1, "\"enabled\": false, ");
    EXPECT_EQ(Catalogue::Load(folder.path).Options()["GameData"]["battleRoomLifetime"], 24 * 60) << "minutes, and not the 3 of rules.json";
}

// What a host wants different takes precedence, and a mistake costs nothing but itself.
TEST(Catalogue, TakesWhatItCanOfAHostsChanges) {
    const std::filesystem::path delivered = "tests/gameserver/content/catalogues";
    const TemporaryFolder folder;
    const auto load = [&](const std::string& file, const std::string& changes) {
        std::ofstream(folder.path / file) << changes;
        testing::internal::CaptureStderr();
        Catalogue catalogue = Catalogue::Load(delivered, folder.path);
        return std::pair(std::move(catalogue), testing::internal::GetCapturedStderr());
    };

    // 1. Values and rows are changed, added and removed. Consumable 2 can only be removed once the kit holds another one.
    load("vehicles.json", R"({"vehicles": [{"id": 2, "price": "5 gold"}, {"id": 3, "remove": true}]})");
    load("rules.json", R"({"battle": {"hastenPrice": 7}}  // more than elsewhere)");
    load("kits.json", R"({"kits": [{"id": 1, "rewards": [{"type": "consumable", "id": 12, "amount": 1}]}]})");
    const auto [changed, nothing] = load("consumables.json", R"({"consumables": [
        {"id": 1, "remove": true},
        {"id": 12, "name": "Own", "icon": "kit", "price": "7 silver", "mostInBattle": 1, "target": "None", "firstDelay": 0, "reloadTime": 0,
         "duration": 0}]})");
    const auto check = [&](const Catalogue& catalogue) {
        EXPECT_EQ(catalogue.rules.hastenPrice, 7);
        EXPECT_EQ(catalogue.vehicles.at(2).price.amount, 5);
        EXPECT_EQ(catalogue.vehicles.at(2).armor, 200);
        EXPECT_FALSE(catalogue.vehicles.contains(3));
        EXPECT_FALSE(catalogue.consumables.contains(1));
        EXPECT_EQ(catalogue.kits.at(1).rewards.at(0).id, 12);
    };
    EXPECT_EQ(nothing, "");
    check(changed);

    // 2. All of that stays beside mistakes, which are named.
    const auto [rest, told] = load("maps.json", R"({"maps": [{"id": 99, "remove": true}, {"id": 2, "level": 0}], "map": 1})");
    check(rest);
    EXPECT_EQ(rest.mistakes, 3);
    const std::string place = (folder.path / "maps.json").string() + ": ";
    for (const std::string mistake : {"maps[id 99] is left out: there is no such row", "map is left out: maps.json: map is no key",
                                      "maps[id 2] is left out: maps.json: maps[id 2].level 0 must be"})
        EXPECT_NE(told.find(place + mistake), told.npos) << told;

    const auto [without, unreadable] = load("rules.json", "{\n\"battle\": {\"hastenPrice\": 7,}}");
    EXPECT_EQ(without.rules.hastenPrice, 1);
    EXPECT_EQ(without.kits.at(1).rewards.at(0).id, 12);
    EXPECT_NE(unreadable.find("parse error at line 2"), unreadable.npos) << unreadable;

    // 3. A host who wants more bots than a battle can have gets as many as possible, and a warning.
    const auto [crowded, warned] = load("bots.json", R"({"most": 12})");
    EXPECT_EQ(crowded.Options()["BotSettings"]["maxBotCount"], 9);
    EXPECT_NE(warned.find("bots.json: most 12 is more than"), warned.npos) << warned;
}

// Players own things by their ids, so an update must never bring one that a host may have taken. HOSTING.md promises those above 1000.
TEST(Catalogue, LeavesIdsForHosts) {
    int rows = 0;
    for (auto& folder : std::filesystem::recursive_directory_iterator("content")) {
        if (folder.path().filename() != "catalogues") continue;
        for (auto& [file, catalogue] : ReadJsonFiles(folder))
            for (auto& [name, list] : catalogue.items()) {
                if (!HasNamedRows(list) || !list[0].contains("id") || !list[0]["id"].is_number()) continue;
                // Hosts were once told to take these, and in these lists they could.
                const bool leaves11To99 = name == "consumables" || name == "kits" || name == "notifications";
                for (const Json& row : list) {
                    const int id = row["id"];
                    EXPECT_TRUE(id <= 1000 && !(leaves11To99 && id >= 11 && id <= 99)) << folder.path() / file << ": " << name << " " << id;
                    ++rows;
                }
            }
    }
    EXPECT_GT(rows, 200);
}

TEST(Catalogue, HolidaysComeOnTheirDays) {
    const TemporaryFolder folder;
    std::ofstream(folder.path / "sales.json") << R"({"holidays": ["isNewYear 12-20 to 01-10", "isHalloween 10-25 to 11-01", "isFair"]})";
    const Catalogue catalogue = Catalogue::Load("tests/gameserver/content/catalogues", folder.path);
    using namespace std::chrono;
    const struct {
        sys_seconds time;
        bool isNewYear, isHalloween;
    } moments[] = {
        {sys_days(2026y / 10 / 25) - 1s, false, false}, {sys_days(2026y / 10 / 25), false, true},
        {sys_days(2026y / 11 / 2) - 1s, false, true},   {sys_days(2026y / 11 / 2), false, false},
        {sys_days(2026y / 12 / 20), true, false},       {sys_days(2027y / 1 / 1), true, false},
        {sys_days(2028y / 1 / 11) - 1s, true, false},   {sys_days(2028y / 1 / 11), false, false},
        {sys_days(2028y / 2 / 29), false, false},
    };
    for (const auto& [time, isNewYear, isHalloween] : moments) {
        const Json sales = catalogue.SalesForGame(double(time.time_since_epoch().count()));
        EXPECT_EQ(sales.contains("isNewYear"), isNewYear) << time.time_since_epoch().count();
        EXPECT_EQ(sales.contains("isHalloween"), isHalloween) << time.time_since_epoch().count();
        EXPECT_TRUE(sales.contains("isFair")) << "it has no days";
    }
}

// An update may put something on sale that a host has taken out, or of which the host always gives more.
TEST(Catalogue, LeavesOutSalesOfWhatIsNotSold) {
    TemporaryFolder folder;
    std::filesystem::copy("tests/gameserver/content/catalogues", folder.path, std::filesystem::copy_options::recursive);
    std::ofstream(folder.path / "sales.json")
        << R"({"ends": 2000000000, "vehicles": [{"id": 99, "percent": 9}], "camouflages": [], "decals": [],
        "kits": [], "products": [{"id": "gone", "gives": 40}, {"id": "week", "gives": 1}]})";
    for (const ProductEntry& pack : Catalogue::Load(folder.path).products) EXPECT_EQ(pack.givesOnSale, 0) << pack.id;
}

TEST(Catalogue, NamesFileAndKeyOfAMistake) {
    const struct {
        const char *file, *from, *to, *error;
    } mistakes[] = {
        {"vehicles.json", "\"armor\": 100", "\"armour\": 100", "vehicles.json: vehicles[id 1].armor is missing"},
        {"vehicles.json", "\"armor\": 100", "\"armor\": -1", "vehicles.json: vehicles[id 1].armor -1 must be a number from 1 to 1000000"},
        {"vehicles.json", "\"armor\": 100", "\"armor\": 100, \"wings\": 2", "vehicles.json: vehicles[id 1].wings is no key"},
        {"vehicles.json", "1000 silver", "1000 copper", "vehicles.json: vehicles[id 2].price \"1000 copper\" must be a price"},
        {"vehicles.json", "\"id\": 2", "\"id\": 1", "vehicles.json: vehicles[id 1].id 1 stands twice"},
        // With this vehicle there is a third group, for which the camouflage has no price.
        {"vehicles.json", "\"released\": false", "\"released\": true", "camouflages.json: prices of 1"},
        {"modules.json", "[100, 200]", "[100]", "modules.json: prices must have a number for each of the 2 levels"},
        // The last vehicle, whose levels this changes, is only announced, and counts all the same.
        {"vehicles.json", "2 }\n]", "3 }\n]", "modules.json: shares must have a number for each of the 3 levels"},
        {"kits.json", "\"id\": 1, \"amount\": 4", "\"id\": 9, \"amount\": 4", "kits.json: kit 1 holds a consumable"},
        {"rules.json", "\"hastenPrice\": 1", "\"hastenPrice\": 0.5", "rules.json: battle.hastenPrice 0.5 must be a whole number"},
        {"matchmaking.json", "[0, 0, 1, 0, 0]", "[0, 0, 0.9, 0.1, 0]",
         "matchmaking.json: rules[battlesBelow 20].rooms must hold whole numbers"},
        {"bots.json", "\"most\"", "most", "bots.json: "},
        {"sales.json", "{", "{\"holidays\": [\"isFair 02-30 to 03-01\"],", "sales.json: holidays must be like"},
        {"sales.json", "{", "{\"holidays\": [\"isFair in March\"],", "\"isFair in March\""},
    };
    for (auto& [file, from, to, error] : mistakes) {
        TemporaryFolder folder;
        std::filesystem::copy("tests/gameserver/content/catalogues", folder.path, std::filesystem::copy_options::recursive);
        std::string text = ReadFile(folder.path / file);
        ASSERT_NE(text.find(from), std::string::npos) << from;
        std::ofstream(folder.path / file) << text.replace(text.find(from), std::string(from).size(), to);
        try {
            Catalogue::Load(folder.path);
            ADD_FAILURE() << "accepted: " << to;
        } catch (const std::runtime_error& problem) {
            EXPECT_NE(std::string(problem.what()).find(error), std::string::npos) << problem.what();
        }
    }
}
