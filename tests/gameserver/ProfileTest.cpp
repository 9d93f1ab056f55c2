#include "tests/gameserver/GameServerTest.h"

TEST(Signing, IsSha512) {
    EXPECT_EQ(Digest({"a", "", "bc"}),
              "ddaf35a193617abacc417349ae20413112e6fa4e89a97ea20a9eeee64b55d39a"
              "2192992a274fc1a836ba3c23a3feebbd454d4423643ce80e2a9ac94fa54ca49f");
}

TEST_F(GameServerTest, AnswersNothingThatItsKeyHasNotSigned) {
    const std::string& key = server.TheSettings().signingKey;
    std::string body = "token=" + game.token;
    EXPECT_FALSE(server.Answer("/player/rejectNickName", "", body));
    EXPECT_FALSE(server.Answer("/player/rejectNickName", Digest({body}), body));

    // A signature is a hash of key and text. Anybody can compute from it the signature of the same text followed by padding and more. And
    // an answer's signature also signs the text "request's signature + answer". So texts that don't look like a form are refused, however
    // they are signed.
    for (std::string forged :
         {body + "\x80", body + std::string(1, '\0'), std::string("sig{\"status\":1}"), std::string("a=%4"), std::string("a=%C3%28")})
        EXPECT_EQ(Json::parse(server.Answer("/player/rejectNickName", Digest({key, forged}), forged)->body),
                  Json({{"status", 0}, {"error", badRequest}}));
}

TEST_F(GameServerTest, KnowsADeviceAgain) {
    Json first = game.Profile();
    std::string device = game.device;
    TestGame again(server), other(server);
    again.device = device;
    again.Start();
    other.Start();
    EXPECT_EQ(again.Profile()["NickName"], first["NickName"]);
    EXPECT_NE(other.Profile()["NickName"], first["NickName"]);
    EXPECT_EQ(again.device, device);

    // Both games go on. A token that the server doesn't know ends its game, also one that an older copy of the database lacks.
    EXPECT_EQ(game.Post("/player/log", {{"location", "a"}, {"action", "b"}})["status"], 1);
    for (const auto& [token, error] : {std::pair("guessed", Http::Error::PlayerUnknownToken), {"", badRequest}}) {
        game.token = token;
        EXPECT_EQ(game.Post("/player/save"), Json({{"status", 0}, {"error", error}}));
    }
    EXPECT_EQ(game.Post("/no/such/path"), Json({{"status", 0}, {"error", badRequest}}));
}

TEST_F(GameServerTest, TakesFromASaveWhatTheGameDecides) {
    // Each save names its own time, and that of the save it builds on.
    // 1. The first save after a start knows nothing yet but a newcomer's language.
    Json answer = game.Save({{"Gold", 5}, {"Invert", true}, {"LanguageIndex", 3}}, 100, 0);
    EXPECT_EQ(answer["profile"]["data"]["Gold"], 20);
    EXPECT_FALSE(answer["profile"]["data"].contains("Invert"));
    EXPECT_EQ(answer["profile"]["data"]["LanguageIndex"], 3);

    // 2. Later saves count, but not for money, and not with impossible values.
    Json save = {{"Gold", 1000000},
                 {"Fuel", 1000},
                 {"Tanks", {{"3", {}}}},
                 {"Invert", true},
                 {"AvatarOption", 3},
                 {"LanguageIndex", -1},
                 {"HideMyFlag", "yes"},
                 {"ConsumableInventoryPanelItems", {1, -1}},
                 {"LastMapId", 1101},
                 {"Achievements", {1, 2}},
                 {"CompletedTutorials", {{"enterName", false}}}};
    EXPECT_EQ(game.Save(save, 200, answer["profile"]["timestamp"]), Json({{"status", 1}}));
    Json profile = game.Profile();
    EXPECT_EQ(profile["Gold"], 20);
    EXPECT_EQ(profile["Fuel"], 10);
    EXPECT_EQ(profile["Tanks"].size(), 1);
    EXPECT_EQ(profile["Invert"], true);
    EXPECT_EQ(profile["AvatarOption"], 3);
    EXPECT_EQ(profile["LastMapId"], 1101);
    EXPECT_EQ(profile["ConsumableInventoryPanelItems"], Json({1, -1}));
    EXPECT_EQ(profile["CompletedTutorials"]["enterName"], false);
    EXPECT_EQ(profile["LanguageIndex"], 3);
    for (auto* key : {"HideMyFlag", "Achievements"}) EXPECT_FALSE(profile.contains(key)) << key;

    // 3. A save that builds on an old copy gets the new one.
    answer = game.Save({{"Invert", false}}, 300, 100);
    EXPECT_EQ(answer["profile"]["timestamp"], 200);
    EXPECT_EQ(answer["profile"]["data"]["Invert"], true);
    EXPECT_EQ(game.Save({{"Invert", false}}, 300, 200), Json({{"status", 1}}));

    // 4. A game that missed the answer to its last save may build on the same copy again. After a new start it may not, because its save
    // would undo the last one.
    EXPECT_EQ(game.Save({{"Invert", true}}, 400, 200), Json({{"status", 1}}));
    game.Start();
    EXPECT_EQ(game.Save({{"Invert", false}}, 500, 200)["profile"]["data"]["Invert"], true);
}

TEST_F(GameServerTest, TakesGoodNicknamesOnly) {
    for (std::string bad : {"", " ", "fifteen letters", "a\nb", "a\u200b"})
        EXPECT_EQ(game.Post("/player/changeNickName", {{"nick", bad}})["error"], Http::Error::InternalInvalidNickname) << bad;

    // The first is free, the next costs 10 of the 20 gold, and the same again nothing.
    for (auto [nickname, gold] : {std::pair("Ängström 12345", 20), {"B", 10}, {"B", 10}, {"C", 0}, {"C", 0}}) {
        Json changes = game.Post("/player/changeNickName", {{"nick", nickname}})["profileChanges"];
        EXPECT_EQ(changes["NickName"], nickname);
        EXPECT_EQ(changes["Gold"], gold);
    }
    EXPECT_EQ(game.Post("/player/changeNickName", {{"nick", "D"}})["error"], Http::Error::ShopNotEnoughMoney);

    // Phones add blanks, and Japanese keyboards have wide ones.
    TestGame other(server);
    other.Start();
    EXPECT_EQ(other.Post("/player/changeNickName", {{"nick", " 田中\u3000太郎\u3000 "}})["profileChanges"]["NickName"], "田中 太郎");
}

TEST_F(GameServerTest, LetsTheOwnerOfAnAddressLogIn) {
    game.Post("/player/changeNickName", {{"nick", "Owner"}});
    ASSERT_EQ(game.Post("/player/registration/register", {{"email", "Me@Home.org "}})["status"], 1);
    const std::string password = PasswordByMail(game.id);

    TestGame other(server);
    other.Start();
    EXPECT_EQ(other.Post("/player/registration/register", {{"email", "me@home.org"}})["status"], 0);
    EXPECT_EQ(other.Post("/player/login", {{"email", "me@home.org"}, {"password", "guess"}})["status"], 0);
    Json answer = other.Post("/player/login", {{"email", "me@home.org "}, {"password", password + " "}});
    EXPECT_EQ(answer["profile"]["data"]["NickName"], "Owner");
    EXPECT_EQ(answer["profile"]["data"]["Email"], "me@home.org");

    // From now on, the device belongs to the owner, in this run and the next.
    EXPECT_EQ(other.Profile()["NickName"], "Owner");
    other.Start();
    EXPECT_EQ(other.Profile()["NickName"], "Owner");
}
