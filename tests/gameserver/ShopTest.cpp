#include <climits>

#include "servers/gameserver/Profile.h"
#include "tests/gameserver/GameServerTest.h"

// A new player has 2000 silver, 20 gold and vehicle 1. What things cost is in tests/gameserver/content/catalogues.
static const Fields firstVehicle = {{"tankId", "1"}};

static Fields With(const char* name, const char* value) {
    return {{"tankId", "1"}, {name, value}};
}

TEST_F(GameServerTest, SellsVehicles) {
    const struct {
        const char *id, *why;
        Http::Error error = badRequest;
    } refusals[] = {{"1", "owned"},
                    {"3", "from level 2 on"},
                    {"4", "for VIP players"},
                    {"5", "too dear", Http::Error::ShopNotEnoughMoney},
                    {"6", "comes with a pack of gold alone"},
                    {"7", "not released"},
                    {"8", "coming soon"},
                    {"99", "unknown"},
                    {"2;3", "no number"}};
    for (auto& [id, why, error] : refusals) EXPECT_EQ(game.Post("/shop/buyTank", {{"tankId", id}})["error"], error) << why;
    EXPECT_EQ(game.Post("/shop/installTank", {{"tankId", "2"}})["error"], badRequest);
    for (auto& [currency, amount] : {std::pair("shownSilver", "908"), {"shownGold", "909"}})  // shown a lower price, or one in gold
        EXPECT_EQ(game.Post("/shop/buyTank", {{"tankId", "2"}, {currency, amount}})["error"], Http::Error::ShopPriceRaised) << currency;

    // 1000 silver less 9 percent: in single precision that is 909, not 910. `Send` repeats the last request, which doesn't buy twice.
    // Players drive what they have bought.
    for (int i = 0; i < 2; i++) {
        Json changes =
            (i ? game.Send("/shop/buyTank") : game.Post("/shop/buyTank", {{"tankId", "2"}, {"shownSilver", "909"}}))["profileChanges"];
        EXPECT_EQ(changes["Silver"], 2000 - 909);
        EXPECT_TRUE(changes["Tanks"].contains("2"));
        EXPECT_EQ(changes["CurrentTank"], 2);
        EXPECT_TRUE(changes.contains("DoubleExpTanks")) << "it may earn more today";
        EXPECT_TRUE(changes["Kits"]["Newbie"].empty()) << "the kit with this vehicle is of no use any more";
    }
    EXPECT_EQ(game.Post("/shop/installTank", {{"tankId", "1"}})["profileChanges"], Json({{"CurrentTank", 1}}));
}

TEST_F(GameServerTest, DeliversModules) {
    auto cannon = [&] { return game.Profile()["Tanks"]["1"]["moduleLevels"]["Cannon"]; };
    Json bought = game.Post("/shop/buyModule", With("module", "Cannon"))["profileChanges"];
    EXPECT_EQ(bought["Silver"], 2000 - 100);
    EXPECT_EQ(bought["Tanks"]["1"]["awaitedModule"], "Cannon");
    EXPECT_EQ(bought["Tanks"]["1"]["moduleReadyTime"], now + 60 - gameTimeStart);
    EXPECT_EQ(game.Post("/shop/buyModule", With("module", "Tracks"))["error"], badRequest);  // one at a time

    // The module comes by itself, or at once for gold: five for ten minutes, so two for the last four.
    now += 59;
    EXPECT_EQ(cannon(), 0);
    now += 1;
    EXPECT_EQ(cannon(), 1);
    game.Post("/shop/buyModule", With("module", "Cannon"));
    now += 6 * 60;
    Json delivered = game.Post("/shop/deliverModule", firstVehicle)["profileChanges"];
    EXPECT_EQ(delivered["Gold"], 18);
    EXPECT_EQ(delivered["Tanks"]["1"]["moduleLevels"]["Cannon"], 2);
    EXPECT_EQ(game.Post("/shop/buyModule", With("module", "Cannon"))["error"], badRequest);  // no third level
    EXPECT_EQ(game.Post("/shop/buyModule", With("module", "Wings"))["error"], badRequest);
    const int cannons = 100 + 200, armor = 150;
    EXPECT_EQ(game.Post("/shop/buyModule", With("module", "Armor"))["profileChanges"]["Silver"], 2000 - cannons - armor);

    // A minute before the module comes, the price rises from 1 gold to 2. A game whose clock is a little late still shows the lower one.
    EXPECT_EQ(game.Post("/shop/deliverModule", With("shownGold", "1"))["profileChanges"]["Gold"], 17);
}

TEST_F(GameServerTest, RentsOutfits) {
    auto vehicle = [](const Json& changes) { return changes["profileChanges"]["Tanks"]["1"]; };
    EXPECT_EQ(game.Post("/shop/installCamouflage", With("camouflageId", "1"))["error"], badRequest);
    Json rented = game.Post("/shop/buyCamouflage", With("camouflageId", "1"));
    EXPECT_EQ(rented["profileChanges"]["Silver"], 2000 - 50);
    EXPECT_EQ(vehicle(rented)["camouflageId"], 1);
    EXPECT_EQ(vehicle(rented)["ownedCamouflages"][0]["deathTime"], now + 7200 - gameTimeStart);
    EXPECT_EQ(vehicle(game.Post("/shop/installCamouflage", With("camouflageId", "1")))["camouflageId"], 1);
    EXPECT_EQ(vehicle(game.Post("/shop/buyDecal", With("decalId", "1")))["ownedDecals"].size(), 1);
    EXPECT_EQ(vehicle(game.Post("/shop/installDecal", With("decalId", "1")))["decalId"], 1);

    now += 7200;
    Json ended = game.Profile()["Tanks"]["1"];
    EXPECT_EQ(ended["camouflageId"], 0);
    EXPECT_EQ(ended["ownedCamouflages"].size() + ended["ownedDecals"].size(), 0);
}

TEST_F(GameServerTest, SellsSupplies) {
    game.Post("/shop/buyConsumable", {{"consumableId", "2"}});
    Json changes = game.Post("/shop/buyConsumable", {{"consumableId", "1"}})["profileChanges"];
    EXPECT_EQ(changes["Consumables"]["1"]["count"], 3);
    EXPECT_EQ(changes["Consumables"]["2"]["deathTime"], now + 3600 - gameTimeStart);
    EXPECT_EQ(changes["Silver"], 2000 - 10);
    EXPECT_EQ(changes["Gold"], 20 - 1);

    changes = game.Post("/shop/buyKit", {{"kitId", "1"}})["profileChanges"];
    EXPECT_EQ(changes["Consumables"]["1"]["count"], 3 + 4);
    EXPECT_EQ(changes["Gold"], 19 + 2);
    EXPECT_EQ(changes["Silver"], 1990 - 100);
    EXPECT_EQ(changes["VipExpiration"], now + 3600);  // in Unix seconds, unlike the other times
    EXPECT_EQ(changes["Tanks"]["1"]["ownedCamouflages"].size(), 1);

    // The hour of VIP status in the kit makes the fuel tank larger, so there is room to fill, once.
    EXPECT_EQ(game.Post("/shop/buyFullFuel")["profileChanges"]["Fuel"], 12);
    EXPECT_EQ(game.Post("/shop/buyFullFuel")["error"], badRequest);
    now += 3600;
    EXPECT_EQ(game.Profile()["Fuel"], 10);
    EXPECT_FALSE(game.Profile()["Consumables"].contains("2"));

    // The game can't count further.
    now = INT_MAX + gameTimeStart;
    EXPECT_EQ(game.Post("/shop/buyConsumable", {{"consumableId", "2"}})["profileChanges"]["Consumables"]["2"]["deathTime"], INT_MAX);
}

TEST_F(GameServerTest, TellsAnOlderGameInPointsWhatAnItemRepairs) {
    const auto mends = [&](const char* version) {
        const Json run = game.Post("/options/load", {{"SystemInfo", "{}"}, {"version", version}});
        return run["options"]["TanksData"]["consumables"][0]["effects"][1]["value"];
    };
    EXPECT_EQ(mends("2.2"), 15);
    EXPECT_EQ(mends("2.3"), 0.1);
}
