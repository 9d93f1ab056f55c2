#include <httplib.h>

#include <random>

#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/community/Board.h"
#include "servers/gameserver/site/GameSite.h"
#include "tests/gameserver/GameServerTest.h"

TEST(Board, GivesThePlacesThatSortingGives) {
    TemporaryFolder folder;
    Store(folder.path / "players.db").Change([](Database& database) {
        Board board(database, Board::Of::Players, 1);
        std::mt19937 chance(1);
        std::map<int, long long> scores;
        for (int i = 0; i < 2000; i++) {
            int member = 1 + int(chance() % 700);
            long long score = chance() % (1LL << chance() % 24);
            board.Add(member, score);
            scores[member] += score;
            if (i % 10) continue;
            board.Remove(member);
            scores.erase(member);
        }
        std::vector<std::pair<long long, int>> order;
        for (auto [member, score] : scores) order.push_back({-score, member});
        std::ranges::sort(order);
        for (auto [negated, member] : order) {
            std::vector<Board::Standing> seen = board.SeenBy(member);
            ASSERT_EQ(std::ranges::count(seen, member, &Board::Standing::member), 1);
            for (auto& standing : seen) ASSERT_EQ(order.at(standing.place - 1), std::pair(-standing.score, standing.member));
        }
        EXPECT_EQ(board.SeenBy(9999).back().place, order.size() + 1);  // a player without a score comes after all others
    });
}

// A game server with its site, and a browser.
struct CommunityTest : GameServerTest {
    TestGame Veteran() {
        TestGame player(server);
        player.Start();
        for (int i = 0; i < 2; i++) Fight(player, 1000);  // level 4
        return player;
    }
    static Fields About(const TestGame& player) { return {{"playerId", std::to_string(player.id)}}; }
    static Json Say(TestGame& player, const std::string& text) {
        return player.Post("/chat/setMessage", {{"room", "country"}, {"message", text}});
    }
    static Json Heard(TestGame& player) { return player.Post("/chat/getMessages")["messages"]["country"]["messages"]; }

    std::string Get(const TestGame& player, const std::string& page) {
        return browser.Get("/public/profile/" + page + "?token=" + player.token)->body;
    }

    static constexpr Http::Error accepted{};

    // Returns the problem that the next page will show.
    Http::Error Submit(const TestGame& player, const std::string& page, const Fields& fields) {
        auto answer = browser.Post("/public/profile/" + page + "?token=" + player.token, Encoded(fields), formContentType);
        EXPECT_EQ(answer->status, 303);
        std::string next = answer->get_header_value("Location");
        return next.find("problem=") == std::string::npos ? accepted : Http::Error(std::stoi(next.substr(next.rfind('=') + 1)));
    }
    Http::Error Found(const TestGame& player, const std::string& name) {
        return Submit(player, "myClan", {{"action", "found"}, {"name", name}, {"slogan", "<i>On!"}, {"emblem", "clan_star"}});
    }

    Translations none{""};  // no folder of texts for the game; the pages have their own
    GameSite site{server, none, 0};
    httplib::Client browser{"127.0.0.1", site.Port()};
};

TEST_F(CommunityTest, RanksByItsOwnCount) {
    TestGame best = Veteran();
    Fight(game, 100);
    auto world = [&](const char* period) {
        return game.Post("/statistics/setScore", {{"score", "999999"}})["stats"][period]["world"]["leaderBoard"];
    };
    EXPECT_EQ(world("week")[0]["id"], best.id);
    EXPECT_EQ(world("week")[1]["score"], 100);
    now = game.Post("/tournament/info").at("endTime").get<double>() - 1;
    EXPECT_EQ(world("week").size(), 2);
    now += 1;
    EXPECT_EQ(game.Post("/tournament/info")["endTime"], now + 7 * day);
    EXPECT_EQ(world("allTime").size(), 2);
    ASSERT_EQ(world("week").size(), 1);
    EXPECT_EQ(world("week")[0]["score"], 0) << "in a new week, players see only themselves until somebody fights";
}

TEST_F(CommunityTest, KeepsFriends) {
    TestGame first = Veteran(), second = Veteran(), linked = Veteran();
    EXPECT_EQ(game.Post("/player/addFriend", About(game))["error"], badRequest);
    EXPECT_EQ(game.Post("/player/addFriend", {{"playerId", "999"}})["error"], badRequest);
    for (auto* player : {&first, &first, &second}) EXPECT_EQ(game.Post("/player/addFriend", About(*player))["status"], 1);
    EXPECT_EQ(game.Post("/player/addFriend", About(linked))["error"], badRequest) << "this catalogue allows two";
    Json rows = game.Post("/player/removeFriend", About(first))["stats"];
    ASSERT_EQ(rows.size(), 2) << "the friend who is left, and the player";
    EXPECT_EQ(rows[0]["id"], second.id);
    EXPECT_EQ(rows[1]["place"], 2);

    // A player who only polls is online, too.
    now += 1000;
    Heard(second);
    Json info = game.Post("/player/info", About(second))["player"];
    EXPECT_EQ(info["isFriend"], true);
    EXPECT_EQ(info["lastActiveTime"], now);

    Fields network = {{"social", "facebook"}, {"friends", R"(["7", "nobody"])"}};
    linked.login = {{"facebook", "7"}, {"socialToken", "proof of 7"}};
    linked.Start();
    EXPECT_EQ(first.Post("/statistics/friends", network)["stats"].size(), 1) << "the player isn't logged in there";
    first.login = {{"facebook", "8"}, {"socialToken", "proof of 8"}};
    first.Start();
    EXPECT_EQ(first.Post("/statistics/friends", network)["stats"][1]["facebook"], "7");
}

TEST_F(CommunityTest, KeepsOrderInTheChat) {
    TestGame moderator = Veteran(), writer = Veteran();  // the settings make player 2 a moderator
    EXPECT_EQ(Say(game, "Too young")["error"], Http::Error::InternalInvalidChatMessage);
    for (std::string bad : {std::string(151, 'x'), std::string(" "), std::string("two\nlines")})
        EXPECT_EQ(Say(writer, bad)["error"], Http::Error::InternalInvalidChatMessage);
    EXPECT_EQ(writer.Post("/chat/setMessage", {{"room", "1"}, {"message", "Into a clan's room"}})["error"], badRequest);
    // Three messages may follow each other at once.
    for (int status : {1, 1, 1, 0}) EXPECT_EQ(Say(writer, "^CFF0000FF<b>")["status"], status);
    EXPECT_EQ(Heard(game)[2]["message"], "^CFF0000FF<b>");

    // 1. A game gets the last hundred messages, or those after an id.
    for (int i = 0; i < 100; i++, now += 2) Say(moderator, std::to_string(i));
    Json heard = Heard(game);
    ASSERT_EQ(heard.size(), 100);
    EXPECT_EQ(heard[0]["message"], "0");
    EXPECT_EQ(heard[0]["isModerator"], true);
    EXPECT_EQ(game.Post("/chat/getMessages", {{"country", heard[98]["messageId"].dump()}})["messages"]["country"]["messages"].size(), 1);

    // 2. A blacklist hides messages from its owner only.
    game.Post("/chat/blacklist/add", About(moderator));
    EXPECT_TRUE(Heard(game).empty());
    EXPECT_EQ(Heard(writer).size(), 100);

    // 3. Complaints and bans.
    for (auto* text : {"Rude", "Nice day"}) Say(writer, text);
    EXPECT_EQ(game.Post("/player/chatComplaint", About(writer))["error"], badRequest) << "the player's level is too low";
    EXPECT_EQ(moderator.Post("/player/chatComplaint", About(writer))["status"], 1);
    EXPECT_NE(Get(moderator, "feedback").find("Rude"), std::string::npos) << "whatever the writer has written since";
    EXPECT_EQ(Get(writer, "feedback").find("Rude"), std::string::npos);
    EXPECT_EQ(writer.Post("/player/chatBan", About(moderator))["error"], badRequest);
    EXPECT_EQ(moderator.Post("/player/chatBan", About(writer))["status"], 1);
    EXPECT_EQ(Say(writer, "Banned")["ban"], now + 600);
    EXPECT_EQ(writer.Post("/chat/getMessages", {})["ban"], now + 600);
    EXPECT_EQ(Heard(game).size(), 2);  // "Rude" stays
    now += 600;
    EXPECT_EQ(Say(writer, "Back")["ban"], 0);

    // 4. Many old complaints don't hide a new one.
    TestGame third = Veteran();
    third.Post("/player/chatComplaint", About(writer));
    now += 8 * day;
    writer.Post("/player/chatComplaint", About(third));
    const std::string page = Get(moderator, "feedback");
    EXPECT_LT(page.find(" (1)"), page.find(" (2)"));
}

TEST_F(CommunityTest, ThoseAtOneAddressNeitherFillTheChatNorSilenceEachOther) {
    int heard = 0;
    TestGame quiet = Veteran();
    for (int i = 0; i < 24; i++) {
        TestGame loud = Veteran();
        loud.sender = quiet.sender = "192.0.2.1";
        for (int message = 0; message < 3; message++) heard += Say(loud, "Buy!")["status"] == 1;
    }
    EXPECT_LT(heard, 24 * 3);
    EXPECT_EQ(Say(quiet, "Hello")["status"], 1);
}

TEST_F(CommunityTest, SpeaksThePlayersLanguageOrTheirBrowsers) {
    const auto page = [&](const char* accepted) {
        browser.set_default_headers({{"Accept-Language", accepted}});
        return Get(game, "myClan");
    };
    for (auto [accepted, title] :
         {std::pair{"de-AT,en;q=0.8", "Mein Clan"}, {"pt-BR, pt;q=0.9, zh;q=0.8", "我的战队"}, {"esu,,", "My clan"}})
        EXPECT_NE(page(accepted).find(title), std::string::npos) << accepted;

    game.Save({{"LanguageIndex", 10}}, /*timestamp=*/2, /*lastTimestamp=*/1);
    EXPECT_NE(page("de").find("マイクラン"), std::string::npos);
    EXPECT_EQ(game.Profile()["Notifications"][0]["header"], "Gift") << "a message that isn't written in the player's language";
    game.Save({{"LanguageIndex", 1}}, 3, 2);
    EXPECT_EQ(game.Profile()["Notifications"][0]["header"], "Подарок");
}

TEST_F(CommunityTest, LetsACommanderRunAClan) {
    TestGame commander = Veteran(), member = Veteran(), late = Veteran(), rival = Veteran();
    EXPECT_EQ(Found(game, "Young"), Http::Error::ClanLowLevelForCreateClan);
    EXPECT_EQ(Found(commander, "ab"), Http::Error::ClanInvalidName);
    EXPECT_EQ(Found(commander, "Волки <b>/?"), accepted);
    EXPECT_EQ(Found(commander, "Second"), Http::Error::ClanMemberAlreadyInClan);
    EXPECT_EQ(Found(rival, "вОЛКИ <B>/?"), Http::Error::ClanNameAlreadyExists);
    EXPECT_EQ(Found(rival, "Rivals"), accepted);

    // 1. Only the clan's own commander sees and decides applications, as long as there is room.
    Fields clan = {{"clanId", commander.Profile()["ClanInfo"]["id"].dump()}};
    EXPECT_EQ(game.Post("/player/addClanRequest", clan)["error"], Http::Error::ClanLowLevelForJoinClan);
    for (auto* player : {&member, &member, &late}) EXPECT_EQ(player->Post("/player/addClanRequest", clan)["status"], 1);
    Json requests = commander.Post("/chat/getClanMessages")["requests"];
    ASSERT_EQ(requests.size(), 2);
    auto approve = [&](TestGame& by, int which) {
        return by.Post("/player/approveClanRequest", {{"requestId", requests[which]["requestId"].dump()}});
    };
    EXPECT_EQ(approve(member, 0)["error"], Http::Error::PlayerNotInClan);
    EXPECT_EQ(approve(rival, 0)["error"], badRequest);
    EXPECT_EQ(approve(commander, 0)["status"], 1);
    EXPECT_EQ(approve(member, 1)["error"], Http::Error::ClanMemberIsNotCommander);
    EXPECT_EQ(approve(commander, 1)["error"], Http::Error::ClanIsFull) << "in this catalogue it has two places";
    EXPECT_EQ(member.Save(Json::object(), 2, 1)["profile"]["data"]["ClanInfo"]["membersCount"], 2);

    // 2. Only members hear what is said in the clan's room.
    commander.Post("/chat/setClanMessage", {{"message", "Secret"}});
    EXPECT_EQ(member.Post("/chat/getClanMessages")["messages"].size(), 1);
    EXPECT_TRUE(rival.Post("/chat/getClanMessages")["messages"].empty());
    EXPECT_EQ(late.Post("/chat/getClanMessages")["error"], Http::Error::PlayerNotInClan);

    // 3. No page takes a player's text for markup.
    member.Post("/player/changeNickName", {{"nick", "<b>\"me"}});
    browser.set_url_encode(false);
    for (std::string page :
         {std::string("myClan"), std::string("contribution"), std::string("searchClans"), "searchClans/" + UrlEncoded("волки <b>/?")}) {
        std::string html = Get(member, page);
        EXPECT_NE(html.find("Волки &#60;b&#62;/?"), std::string::npos) << page;
        for (auto* markup : {"<b>/", "<b>\"", "<i>"}) EXPECT_EQ(html.find(markup), std::string::npos) << page;
    }

    // 4. Only members who fought get the week's award.
    Fight(member, 100);
    EXPECT_EQ(late.Post("/statistics/setScore")["stats"]["week"]["clans"]["leaderBoard"][0]["score"], 100);
    now += 7 * day;
    EXPECT_EQ(member.Profile()["weeklyAwards"]["clans"][0]["place"], 1);
    EXPECT_FALSE(commander.Profile()["weeklyAwards"].contains("clans"));

    // 5. In a battle, both players hear the same about each other.
    for (TestGame* one : {&member, &commander, &rival})
        one->Post("/battle/start", {{"json", R"({"mapId": 2, "fuel": 2, "room": {"name": "Room 7"}})"}});
    const auto isClanmate = [](TestGame& asks, const TestGame& other) {
        return bool(asks.Post("/player/info", {{"playerId", std::to_string(other.id)}, {"room", "Room 7"}})["player"]["isClanmate"]);
    };
    EXPECT_TRUE(isClanmate(member, commander) && isClanmate(commander, member));
    EXPECT_FALSE(isClanmate(member, rival) || isClanmate(rival, member) || isClanmate(member, late));

    // 6. Removing and leaving.
    auto remove = [&](TestGame& by, TestGame& player) {
        return Submit(by, "myClan", {{"action", "remove"}, {"id", std::to_string(player.id)}});
    };
    EXPECT_EQ(remove(member, commander), Http::Error::ClanMemberIsNotCommander);
    EXPECT_EQ(remove(rival, member), Http::Error::ClanPlayerIsNotInClan);
    EXPECT_EQ(Submit(commander, "myClan", {{"action", "leave"}}), accepted);
    EXPECT_EQ(approve(member, 1)["status"], 1) << "this player commands now";
    EXPECT_EQ(remove(member, late), accepted);
    EXPECT_TRUE(late.Profile()["ClanInfo"].empty());
    EXPECT_EQ(Submit(member, "myClan", {{"action", "leave"}}), accepted);
    EXPECT_EQ(Found(late, "Волки <b>/?"), accepted);

    // 7. The game learns with its next save that the player has left the clan, or with the one after that if the answer got lost.
    const long long known = late.Save({}, 1, 0)["profile"]["timestamp"];
    EXPECT_EQ(Submit(late, "myClan", {{"action", "leave"}}), accepted);
    late.Profile();  // another of the player's devices asks for the profile
    for (int later : {10, 20}) EXPECT_TRUE(late.Save({{"Invert", true}}, known + later, known).contains("profile")) << later;
    EXPECT_FALSE(late.Save({{"Invert", true}}, known + 30, known + 20).contains("profile"));
}

TEST_F(CommunityTest, ACommanderSeesWhoHasPlayedMostAndWhoHasWaitedLongestHoweverManyApply) {
    TestGame commander = Veteran();
    Found(commander, "Wolves");
    const Fields clan = {{"clanId", commander.Profile()["ClanInfo"]["id"].dump()}};
    const auto apply = [&](int more) {
        TestGame player = Veteran();
        Fight(player, more);
        player.Post("/player/addClanRequest", clan);
        return player.id;
    };
    const int first = apply(1);
    for (int i = 0; i < 20; i++) apply(100);
    const int best = apply(200);
    const Json requests = commander.Post("/chat/getClanMessages")["requests"];
    ASSERT_EQ(requests.size(), 20);
    EXPECT_EQ(requests[0]["id"], best);
    EXPECT_EQ(requests[10]["id"], first) << "ten by what they have played, and then ten by how long they have waited";
    commander.Post("/chat/blacklist/add", {{"playerId", std::to_string(best)}});
    EXPECT_NE(commander.Post("/chat/getClanMessages")["requests"][0]["id"], best) << "players may apply as often as they like";
}

TEST_F(CommunityTest, ShowsPagesToTheirPlayerAlone) {
    TestGame player = Veteran();
    auto page = browser.Get("/public/profile/myClan?action=found&name=Wolves&slogan=&emblem=clan_star&token=" + player.token);
    EXPECT_EQ(page->get_header_value("Referrer-Policy"), "no-referrer");
    EXPECT_EQ(page->get_header_value("Cache-Control"), "no-store");
    EXPECT_TRUE(player.Profile()["ClanInfo"].empty());
    EXPECT_EQ(browser.Get("/public/profile/?token=guess")->status, 403);
    EXPECT_EQ(browser.Post("/public/profile/", "token=" + player.token, formContentType)->status, 403)
        << "a player's requests take turns, and only the address tells whose this is";

    // Only the administrator, who is the first player, can reply for the support. Messages that have waited for a week don't hide new ones.
    for (int i = 0; i < 30; i++) Submit(Veteran(), "feedback", {{"action", "write"}, {"message", "Thanks"}});
    now += 8 * day;
    Fields reply = {{"action", "reply"}, {"playerId", std::to_string(player.id)}, {"message", "Mended <b>"}};
    EXPECT_EQ(Submit(player, "feedback", {{"action", "write"}, {"message", "Broken\r\n" + std::string(293, 'x')}}), accepted)
        << "for browsers a line break is one character";
    EXPECT_LT(Get(game, "feedback").find("Broken"), Get(game, "feedback").find("Thanks"));
    EXPECT_EQ(Submit(player, "feedback", reply), badRequest);
    EXPECT_EQ(Submit(game, "feedback", reply), accepted);
    EXPECT_EQ(player.Profile()["UnreadMessages"], 1);
    EXPECT_NE(Get(player, "feedback").find(R"(unread"><small>Support</small>Mended &#60;b&#62;)"), std::string::npos);
    Submit(player, "feedback", {{"action", "read"}});
    EXPECT_EQ(Get(player, "feedback").find("unread"), std::string::npos);
    EXPECT_EQ(player.Profile()["UnreadMessages"], 0);
}

TEST_F(CommunityTest, MailsALinkThatIsGoodOnce) {
    const std::string mark = "class=\"password\">";
    const auto link = [&] {
        const std::string mail = ReadFile(*std::filesystem::directory_iterator(folder.path / "mail"));
        std::filesystem::remove_all(folder.path / "mail");
        return mail.substr(mail.find("/public/"), mail.size() - mail.find("/public/") - 1);
    };
    const auto password = [&](const std::string& link) {
        const std::string html = browser.Post(link, "action=reset&playerId=1", formContentType)->body;
        return html.find(mark) == html.npos ? "" : html.substr(html.find(mark) + mark.size(), 16);
    };
    const auto logIn = [&](const std::string& password) {
        return game.Post("/player/login", {{"email", "me@home.org"}, {"password", password}})["status"];
    };

    // 1. The first link's page says whose address it will be.
    game.Post("/player/registration/register", {{"email", "me@home.org"}});
    const std::string first = link(), page = browser.Get(first)->body;
    EXPECT_NE(page.find("<dt>Player number</dt><dd>1</dd>"), std::string::npos);
    EXPECT_NE(page.find("This is my address"), std::string::npos);
    password(first);
    EXPECT_EQ(logIn(password(first)), 1) << "of two taps the browser shows the second one's answer";
    now += 10;
    EXPECT_EQ(password(first), "");

    // 2. The player has lost the password.
    now += 300;  // an address gets one mail in this time
    EXPECT_NE(browser.Get("/public/resetPassword/?token=" + game.token)->body.find(R"(name="email")"), std::string::npos);
    for (auto* email : {"email=Me%40home.org", "email=me%40home.org", "email=other%40home.org"})
        EXPECT_EQ(browser.Post("/public/resetPassword/", email, formContentType)->status, 303);
    EXPECT_NE(browser.Get("/public/resetPassword/?sent=1")->body.find("a link is on its way"), std::string::npos);
    const std::string second = link();
    EXPECT_FALSE(std::filesystem::exists(folder.path / "mail"));
    EXPECT_NE(browser.Get(second)->body.find("Your old password will no longer work."), std::string::npos);
    EXPECT_EQ(logIn(password(second)), 1);

    // 3. However often others ask for links, the owner gets five a day at most, and the last one always works.
    int mails = 0;
    std::string last;
    for (int i = 0; i < 600; i++, now += 300) {
        browser.Post("/public/resetPassword/", "email=me%40home.org", formContentType);
        if (std::filesystem::exists(folder.path / "mail")) {
            last = link();
            mails++;
        }
        if (i % 50 == 49) EXPECT_NE(browser.Get(last)->body.find("Create a new password"), std::string::npos) << i;
    }
    EXPECT_LE(mails, 3 * 5) << "fifty hours touch three days";
}

TEST_F(CommunityTest, ItsPagesShowThePlayerAndLetThemFindAndJoinAClan) {
    TestGame commander = Veteran(), applicant = Veteran();
    const auto shows = [&](const TestGame& player, const std::string& page, const std::string& text) {
        return Get(player, page).find(text) != std::string::npos;
    };
    EXPECT_TRUE(shows(applicant, "", "<dt>All-time place</dt><dd>2</dd>"));
    ASSERT_EQ(Found(commander, "Wolves "), accepted) << "phones add blanks";
    EXPECT_TRUE(shows(applicant, "searchClans/OLV", "Wolves"));
    EXPECT_TRUE(shows(applicant, "searchClans/Wolves", "Ask to join"));
    EXPECT_FALSE(shows(applicant, "searchClans/bears", "Wolves"));
    ASSERT_EQ(Found(Veteran(), "BẦY Wolves"), accepted);
    EXPECT_TRUE(shows(applicant, "searchClans/bầy", "BẦY Wolves"));
    const std::string found = Get(applicant, "searchClans/wolve");
    EXPECT_LT(found.find(">Wolves<"), found.find(">BẦY Wolves<")) << "only twenty are shown";

    EXPECT_EQ(Submit(applicant, "searchClans", {{"action", "apply"}, {"id", "1"}}), accepted);
    EXPECT_TRUE(shows(applicant, "searchClans/Wolves", "The commander has your request."));
    EXPECT_TRUE(shows(commander, "myClan", "Requests to join"));
    EXPECT_EQ(Submit(commander, "myClan", {{"action", "approve"}, {"id", "1"}}), accepted);
    EXPECT_TRUE(shows(applicant, "myClan", "Wolves"));
    const std::string best = Get(applicant, "searchClans");
    EXPECT_LT(best.find(">BẦY Wolves<"), best.find(">Wolves<")) << "which is full now";
    EXPECT_EQ(browser.Get("/public/files/pages.css")->get_header_value("Content-Type"), "text/css");
}
