#include <netinet/in.h>
#include <unistd.h>

#include <climits>
#include <sstream>
#include <tuple>

#include "servers/gameserver/Mail.h"
#include "tests/gameserver/GameServerTest.h"

// A good receipt is the order's number and the product: "1 gold". Products, prices and gifts are those of tests/gameserver/content, where a
// new player has 20 gold and 2000 silver.
static Fields Receipt(const char* receipt) {
    return {{"receipt", receipt}};
}

static Fields Login(const std::string& id, const std::string& provenId) {
    return {{"vkontakte", id}, {"socialToken", "proof of " + provenId}};
}

TEST_F(GameServerTest, CreditsAConfirmedOrderOnce) {
    for (auto* receipt : {"invented", "nonsense", "1 unknown"})
        EXPECT_EQ(game.Post("/shop/creditPurchase", Receipt(receipt))["error"], badRequest) << receipt;
    for (int i = 0; i < 2; i++) {
        Json changes = game.Post("/shop/creditPurchase", {{"receipt", "1 gold"}, {"productId", "vip"}})["profileChanges"];
        EXPECT_EQ(changes["Gold"], 20 + 90 + 10) << "with the product's bonus";
        EXPECT_EQ(changes["VipExpiration"], 0) << "the receipt counts, not what the game says";
        EXPECT_TRUE(changes["Tanks"].contains("6")) << "the vehicle that comes with the product";
    }
    TestGame other(server);
    // Players who have bought something see no advertisements.
    EXPECT_EQ(other.Start()["options"]["AdsServices"]["ChartBoost"]["afterBattle"], true);
    EXPECT_EQ(game.Start()["options"]["AdsServices"]["ChartBoost"]["afterBattle"], false);

    // The store may deliver the order again after another player has logged in on that device. Their game must be able to confirm it, but
    // they get nothing.
    const int gold = other.Profile()["Gold"];
    EXPECT_EQ(other.Post("/shop/creditPurchase", Receipt("1 gold"))["profileChanges"]["Gold"], gold);
}

TEST_F(GameServerTest, GoesOnWhileTheVerifierTakesItsTime) {
    TestGame other(server);
    other.Start();
    auto asked = verifier.slow.get_future();
    auto purchase = std::async(std::launch::async, [&] { return other.Post("/shop/creditPurchase", Receipt("slow")); });
    HttpReply reply = asked.get();
    EXPECT_EQ(game.Post("/shop/creditPurchase", Receipt("1 gold"))["status"], 1);
    reply({500});
    EXPECT_EQ(purchase.get()["error"], badRequest);
}

TEST_F(GameServerTest, GivesUpOnASilentHost) {
    std::promise<Json> answer;
    Outside outside(/*secondsToAnswer=*/0.05);
    outside.Ask({{verifier.Address() + "/verify/receipt", formContentType, "receipt=slow"}}, now,
                [&](Json json) { answer.set_value(json); });
    HttpReply never = verifier.slow.get_future().get();
    EXPECT_EQ(answer.get_future().get(), Json::object());
}

TEST_F(GameServerTest, LetsNobodyTakeAllPlacesAtASlowHost) {
    sockaddr_in silent{};
    socklen_t size = sizeof silent;
    const int listener = socket(AF_INET, SOCK_STREAM, 0);
    ASSERT_EQ(listen(listener, 1000), 0);
    getsockname(listener, reinterpret_cast<sockaddr*>(&silent), &size);

    const struct {
        const char* what;
        std::string address;
        int accounts;  // accounts that the attacker uses in turn; 0: none
        AskedFor buyer;
    } attacks[] = {
        {"one account", "a", 1, {"b", "buyer"}},
        {"many accounts of one address", "a", 25, {"b", "buyer"}},
        {"the same, beside the buyer", "a", 25, {"a", "buyer"}},
        {"addresses aren't known", "", 25, {"", "buyer"}},
        {"strangers who log in", "a", 0, {"a", "buyer"}},
    };
    for (const auto& attack : attacks) {
        SCOPED_TRACE(attack.what);
        std::promise<Json> answer;
        Outside outside(/*secondsToAnswer=*/100);
        for (int i = 0; i < 600; i++)  // three times as many as may wait at once
            outside.Ask({{"http://127.0.0.1:" + std::to_string(ntohs(silent.sin_port)), formContentType, std::to_string(i)}}, now,
                        [](const Json&) {}, {attack.address, attack.accounts ? std::to_string(i % attack.accounts) : ""});
        outside.Ask(
            {{verifier.Address() + "/verify/receipt", formContentType, "receipt=1%20gold"}}, now,
            [&](const Json& json) { answer.set_value(json); }, attack.buyer);
        EXPECT_EQ(answer.get_future().get()["order"], "1");
    }
    close(listener);
}

TEST_F(GameServerTest, GivesMoreInASaleUntilTheLimitOrItsEnd) {
    Json offers = game.Start()["options"]["DiscountOfferItems"];
    EXPECT_EQ(offers["BankOffers"][0]["price"]["value"], 1500);
    EXPECT_EQ(offers["VIPOffers"], Json::parse(R"([{"id": "week", "durationDiff": 3}])"));

    // 1. Each type of product has its own limit. An order that comes again doesn't count twice.
    int silver = game.Profile()["Silver"];
    for (auto [receipt, gain, isReached] :
         {std::tuple{"1 silver", 1500, false}, {"1 silver", 0, false}, {"2 silver", 1500, true}, {"3 silver", 1000, true}}) {
        Json changes = game.Post("/shop/creditPurchase", Receipt(receipt))["profileChanges"];
        EXPECT_EQ(changes["Silver"], silver += gain) << receipt;
        EXPECT_EQ(changes["IsSilverDiscountLimitReached"], isReached) << receipt;
    }
    EXPECT_EQ(game.Post("/shop/creditPurchase", Receipt("4 week"))["profileChanges"]["VipExpiration"], now + 10 * day);

    // 2. A sale that has ended is no longer listed. Players still get what they have seen there: a discount for some seconds, and more for
    //    their money for an hour. "seven_days" is a store's name for the week.
    const double end = now = offers["endTime"];
    EXPECT_FALSE(game.Start()["options"]["DiscountOfferItems"].contains("VIPOffers"));
    for (const auto& [seconds, status] : {std::pair(5, 0), {4, 1}}) {
        now = end + seconds;
        EXPECT_EQ(game.Post("/shop/buyTank", {{"tankId", "2"}, {"shownSilver", "909"}})["status"], status) << seconds;
    }
    now = end + 3599;
    EXPECT_EQ(game.Post("/shop/creditPurchase", Receipt("5 week"))["profileChanges"]["VipExpiration"], now + 10 * day);
    now += 1 + 10 * day;
    EXPECT_EQ(game.Post("/shop/creditPurchase", Receipt("6 seven_days"))["profileChanges"]["VipExpiration"], now + 7 * day);

    // 3. The game can't count beyond January 2038, and would take a later end for none.
    now = INT_MAX - day;
    EXPECT_EQ(game.Post("/shop/creditPurchase", Receipt("7 week"))["profileChanges"]["VipExpiration"], INT_MAX);
}

TEST(Sale, BeginsAgainAtItsEnd) {
    constexpr int day = 86400;
    Catalogue catalogue;
    catalogue.firstSaleEnds = 1000;
    catalogue.saleRepeatDays = 1;
    for (auto [now, ends] : {std::pair{999, 1000}, {1000, 1000 + day}, {999 + day, 1000 + day}, {1000 + day, 1000 + 2 * day}})
        EXPECT_EQ(catalogue.SaleEnds(now), ends);

    // The sale's prices stay, even in a game that has been told of the first sale only.
    catalogue.kits[1].discount = 20;
    const Json told = catalogue.SalesForGame(999);
    EXPECT_EQ(told["endTime"], 1000);
    EXPECT_EQ(told["repeatDays"], 1);
    EXPECT_GT(told["KitOffers"][0]["endTime"], 1000 + 2 * day);
}

TEST_F(GameServerTest, OffersAKitOnceAndForAWhile) {
    TestGame other(server);
    other.Start();
    EXPECT_EQ(game.Profile()["Kits"]["Newbie"]["kit"]["displayedAmount"], 10 + 2 * 5);  // its gold, and that of two days
    const Json bought = game.Post("/shop/creditPurchase", Receipt("1 kit"))["profileChanges"];
    EXPECT_TRUE(bought["Kits"]["Newbie"].empty());
    EXPECT_EQ(bought["CurrentTank"], 2) << "the player drives the new vehicle";
    now += 3 * day;
    EXPECT_TRUE(other.Profile()["Kits"]["Newbie"].empty());
}

TEST_F(GameServerTest, LinksAndFindsAPlayerByAProvenLogin) {
    // 1. Linking pays once, and the answer to the save brings the copy that shows it.
    game.login = Login("7", "7");
    constexpr int saved = 100, builtOn = 1;  // stamps of this save, and of the copy that it has changed
    Json linked = game.Save({{"Invert", true}}, saved, builtOn)["profile"]["data"];
    EXPECT_EQ(linked["IsSocialActivated"], true);
    EXPECT_EQ(linked["Invert"], true);
    EXPECT_EQ(game.Save(Json::object(), 101, 100), Json({{"status", 1}}));
    EXPECT_EQ(verifier.asked, 1);
    game.login = Login("8", "8");  // links a second account, which pays nothing more
    EXPECT_EQ(game.Profile()["Gold"], 20 + 7) << "the award for linking";

    // 2. An id without a proof, or with that of another id, opens nothing.
    TestGame other(server);
    for (const Fields& login :
         {Fields{{"vkontakte", "7"}}, Login("7", "9"), Fields{{"vkontakte", "7"}, {"socialToken", "guess"}}, Fields{{"googlePlus", "7"}}}) {
        other.login = login;
        EXPECT_NE(other.Start()["playerId"], game.id);
        EXPECT_EQ(other.Profile()["IsSocialActivated"], false);
    }

    // 3. A proven id moves the device to its player, both at the start and in a save, which then changes nothing else.
    other.login = Login("7", "7");
    Json found = other.Save({{"Invert", false}}, 200, 101)["profile"];
    EXPECT_EQ(found["playerId"], game.id);
    EXPECT_EQ(found["data"]["Invert"], true);
    TestGame third(server);
    third.login = std::exchange(other.login, {});
    EXPECT_EQ(other.Start()["playerId"], game.id);
    EXPECT_EQ(third.Start()["playerId"], game.id);

    int asked = verifier.asked;
    now += 3600;
    third.Start();
    EXPECT_EQ(verifier.asked, asked + 1) << "after an hour the proof is checked anew";
}

TEST_F(GameServerTest, GivesAGuestsPurchasesToTheAccountTheyLogInTo) {
    game.login = Login("7", "7");
    int gold = game.Profile()["Gold"], orders = 0;
    game.Post("/player/registration/register", {{"email", "me@home.org"}});
    const Fields account = {{"email", "me@home.org"}, {"password", PasswordByMail(game.id)}};
    const auto buyGold = [&](TestGame& guest) {
        const Fields receipt = Receipt((std::to_string(++orders) + " gold").c_str());
        EXPECT_EQ(guest.Post("/shop/creditPurchase", receipt)["profileChanges"]["Gold"], 20 + 100);
        return receipt;
    };

    // 1. The purchase moves once, however and how often the player logs in. Nothing leads back to the guest, not even a link that is
    // on its way.
    for (const std::string way : {"start", "save", "account"}) {
        SCOPED_TRACE(way);
        TestGame guest(server);
        guest.Start();
        const int left = guest.id;
        const Fields receipt = buyGold(guest);
        Database(folder.path / "players.db").Run("INSERT INTO orders VALUES (?, ?, 'no longer sold')", way, left);
        guest.Post("/shop/buyConsumable", {{"consumableId", "2"}});
        guest.Post("/player/registration/register", {{"email", way + "@home.org"}});
        TestGame earlierRun = guest;
        guest.Start();

        gold += 100;
        for (int i = 0; i < 2; i++) {
            if (way != "account") guest.login = Login("7", "7");
            if (way == "start") guest.Start();
            const Json profile = way == "account" ? guest.Post("/player/login", account)["profile"]["data"] : guest.Profile();
            EXPECT_EQ(profile["Gold"], gold);
            EXPECT_TRUE(profile["Tanks"].contains("6"));
            EXPECT_FALSE(profile["Consumables"].contains("2"));
        }
        EXPECT_EQ(guest.Post("/shop/creditPurchase", receipt)["profileChanges"]["Gold"], gold);
        EXPECT_EQ(earlierRun.Post("/player/save")["error"], Http::Error::PlayerUnknownToken);
        EXPECT_EQ(PasswordByMail(left), "");
    }

    // 2. If the player can come back to the guest by one of these ways, the purchase stays there.
    for (const std::string way : {"address", "login", "device"}) {
        SCOPED_TRACE(way);
        TestGame guest(server);
        guest.Start();
        buyGold(guest);
        if (way == "address") guest.Post("/player/registration/register", {{"email", "guest@home.org"}}), PasswordByMail(guest.id);
        if (way == "login") guest.login = Login("8", "8"), guest.Start();
        if (way == "device") guest.device = "";  // the player logs in on another device, and the first one still knows the guest
        guest.login = Login("7", "7");
        EXPECT_EQ(guest.Profile()["Gold"], gold);
    }
}

TEST_F(GameServerTest, AsksAgainAboutALoginThatTheVerifierHasNotAnswered) {
    game.login = {{"vkontakte", "7"}, {"socialToken", "untimely"}};  // the verifier says that it is busy
    game.Start();
    int asked = verifier.asked;
    EXPECT_EQ(game.Save({{"Invert", true}}, 100, 0)["profile"]["data"]["IsSocialActivated"], false);
    EXPECT_EQ(verifier.asked, asked + 1);
}

TEST_F(GameServerTest, RewardsLinkedPlayers) {
    EXPECT_EQ(game.Post("/shop/fuelForInvite")["error"], badRequest);
    EXPECT_EQ(game.Post("/player/socialActivity", {{"action", "joined"}})["error"], badRequest);
    game.login = Login("7", "7");
    game.Start();
    game.StartBattle();
    EXPECT_EQ(game.Post("/shop/fuelForInvite")["profileChanges"]["Fuel"], 10);
    EXPECT_EQ(game.Post("/shop/fuelForInvite")["error"], badRequest);
    now += day;
    EXPECT_EQ(game.Post("/shop/fuelForInvite")["profileChanges"]["IsFuelForInviteAvailable"], false);

    EXPECT_EQ(game.Post("/player/socialActivity", {{"action", "danced"}})["error"], badRequest);
    for (int i = 0; i < 2; i++)
        EXPECT_EQ(game.Post("/player/socialActivity", {{"action", "joined"}})["profileChanges"]["Silver"], 2000 + 50);
    EXPECT_EQ(game.Save(Json::object(), 2, 1)["profile"]["data"]["SocialActivity"], Json({"activated", "joined"}));
}

TEST_F(GameServerTest, RewardsVideosWithinTheirLimits) {
    auto watch = [&](const char* screen) { return game.Post("/ads/watching/finished", {{"screen", screen}}); };
    EXPECT_EQ(watch("afterBattle")["error"], badRequest);
    EXPECT_EQ(Fight(game, 50)["profileChanges"]["Ads"]["afterBattleScreen"]["show"], true);
    EXPECT_EQ(watch("afterBattle")["profileChanges"]["Experience"], 2 * 50);
    EXPECT_EQ(watch("afterBattle")["error"], badRequest);

    // The second module takes ten minutes; a video saves the last two.
    for (int i = 0; i < 2; i++, now += 60) game.Post("/shop/buyModule", {{"tankId", "1"}, {"module", "Cannon"}});
    EXPECT_EQ(watch("delivery")["error"], badRequest);
    now += 7 * 60;
    EXPECT_EQ(watch("delivery")["profileChanges"]["Tanks"]["1"]["moduleLevels"]["Cannon"], 2);

    EXPECT_EQ(Fight(game, 50)["profileChanges"]["Ads"]["afterBattleScreen"]["show"], false);
    EXPECT_EQ(watch("afterBattle")["error"], badRequest);
    now += day;
    EXPECT_EQ(watch("afterBattle")["status"], 1);
}

TEST_F(GameServerTest, PaysEachPromotionOnce) {
    EXPECT_EQ(game.Profile()["Notifications"].size(), 1);
    now += 60;  // the notification expires while it is shown
    for (auto* path : {"/bravik/offers/install/pemzik", "/bravik/offers/click/off", "/bravik/offers/click/"})
        EXPECT_EQ(game.Post(path)["error"], badRequest) << path;
    // Players who have declined to rate the game can still earn the award later.
    EXPECT_EQ(game.Post("/player/rateGameCancel")["profileChanges"], Json({{"IsGameRated", true}, {"RatedForBonus", false}}));
    for (int i = 0; i < 2; i++) {
        for (auto* path : {"/bravik/offers/click/pemzik", "/bravik/offers/install/pemzik", "/player/rateGame"})
            EXPECT_EQ(game.Post(path)["status"], 1);
        for (auto* id : {"1", "2"}) game.Post("/player/notification/callback", {{"id", id}, {"button", "Acquire"}});
        Json profile = game.Profile();
        EXPECT_EQ(profile["Gold"], 20 + 3 + 1) << "the other game, and the notification";
        EXPECT_EQ(profile["Silver"], 2000 + 500) << "the rating";
        EXPECT_EQ(profile["BravikOffers"]["pemzik"]["status"], "Installed");
        EXPECT_EQ(profile["RatedForBonus"], true);
        EXPECT_TRUE(profile["Notifications"].empty());
    }
}

TEST_F(GameServerTest, BoundsFeedback) {
    auto send = [&](std::string message, std::string email) {
        return game.Post("/player/feedback", {{"message", message}, {"email", email}});
    };
    EXPECT_EQ(send(std::string(301, 'x'), "a@b")["error"], Http::Error::InternalInvalidFeedbackMessage);
    EXPECT_EQ(send("Hello", "nobody")["error"], Http::Error::InternalInvalidFeedbackMessage);
    for (int i = 0; i < 10; i++) EXPECT_EQ(send(std::string(299, 'x') + "я", "a@b")["status"], 1);
    EXPECT_EQ(send("Hello", "a@b")["error"], Http::Error::InternalInvalidFeedbackMessage);
}

TEST_F(GameServerTest, RelaysPicturesToKnownHostsOnly) {
    const std::string jpeg = "/9j/4A==", host = verifier.Address();
    auto upload = [&](std::string url, std::string image) { return game.Post("/upload/vk/wall", {{"uploadUrl", url}, {"image", image}}); };
    for (const std::string& url : {std::string("file:///etc/passwd"), host + "@elsewhere/upload", host + "0/upload"})
        EXPECT_EQ(upload(url, jpeg)["error"], badRequest) << url;
    EXPECT_EQ(upload(host + "/upload", "PGh0bWw+")["error"], badRequest) << "<html> is no picture";
    EXPECT_EQ(verifier.asked, 0);
    EXPECT_EQ(upload(host + "/upload", jpeg), Json({{"status", 1}, {"photo", 4}}));  // this host answers with the picture's length
}

TEST(GameServer, WaitsForTheTermsWhereItIsToldTo) {
    TemporaryFolder folder;
    WriteSecretFile(folder.path / "settings.json", R"({"signingKey": "key", "askForTerms": true})");
    GameServer server(folder.path, "tests/gameserver/content");
    TestGame game(server);
    game.Start();
    EXPECT_EQ(game.Profile()["EULA"], false);
    EXPECT_EQ(game.StartBattle()["status"], 1);
    EXPECT_EQ(game.Post("/statistics/setScore")["error"], Http::Error::PlayerEulaNotAccepted);
    EXPECT_EQ(game.Post("/shop/buyTank", {{"tankId", "2"}})["error"], Http::Error::PlayerEulaNotAccepted);
    EXPECT_EQ(game.Post("/player/eula/accept")["profileChanges"]["EULA"], true);
    EXPECT_EQ(game.Post("/shop/creditPurchase", Receipt("1 gold"))["error"], badRequest);  // it has no verifier
}

TEST(Mail, HasASubjectThatEveryMailProgramCanRead) {
    TemporaryFolder folder;
    Settings settings;
    settings.dataFolder = folder.path;
    for (const std::string subject : {"Your password", "Ваш пароль", "パスワードのお知らせ、パスワードのお知らせ、パスワードのお知らせ"}) {
        LeaveMail(settings, "me@home.org", subject, "Text\n");
        const auto file = *std::filesystem::directory_iterator(folder.path / "mail");
        const std::string mail = ReadFile(file), headers = mail.substr(0, mail.find("\n\n") + 1);
        std::filesystem::remove(file);
        const std::string beforeSubject = "To: me@home.org\nSubject: ";
        EXPECT_TRUE(headers.starts_with(beforeSubject));
        EXPECT_TRUE(std::ranges::none_of(headers, [](char c) { return c < 0; })) << headers;

        // Decodes it as a mail program does.
        std::string decoded;
        std::istringstream lines(headers);
        for (std::string line; std::getline(lines, line);) {
            EXPECT_LE(line.size(), 76);
            const size_t begin = line.find("=?UTF-8?Q?"), end = line.rfind("?=");
            for (size_t i = begin + 10; begin != line.npos && i < end; i += 3)
                decoded += char(std::stoi(line.substr(i + 1, 2), nullptr, 16));
        }
        if (decoded.empty()) decoded = headers.substr(beforeSubject.size(), subject.size());
        EXPECT_EQ(decoded, subject);
    }
}
