#include <httplib.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "harness/GameServerProcess.h"
#include "servers/gameserver/site/GameSite.h"
#include "tests/gameserver/GameServerTest.h"

static std::string Key(const std::filesystem::path& data) {
    return Json::parse(ReadFile(data / "settings.json"))["signingKey"];
}

// Returns none if the server is gone.
static Json Post(httplib::Client& connection, const std::string& key, const char* path, const std::string& body) {
    auto answer = connection.Post(path, {{"X-SIGNATURE", Digest({key, body})}}, body, "application/x-www-form-urlencoded");
    return answer && answer->status == 200 ? Json::parse(answer->body) : Json();
}

TEST(GameServerProgram, AnswersOverHttp) {
    TemporaryFolder folder;
    std::filesystem::create_directory(folder.path / "texts");
    std::ofstream(folder.path / "texts/en.json") << R"({"bye": "Bye"})";  // a host's own
    GameServerProcess program(folder.path, "tests/gameserver/content");
    std::string key = Key(folder.path);
    httplib::Client connection("127.0.0.1", program.port);
    EXPECT_EQ(connection.Get("/options/photon")->body, R"({"region":"Europe"})");
    EXPECT_EQ(connection.Get("/translations/any/client.en.json")->body, R"({"hello":"Hello","bye":"Bye"})");
    EXPECT_EQ(connection.Get("/translations/any/client.de.json")->status, 404);
    EXPECT_EQ(connection.Post("/options/load")->status, 403);

    // The events of a long battle are longer than a usual form.
    std::string token = Post(connection, key, "/options/load", "device=")["token"];
    EXPECT_EQ(Post(connection, key, "/player/save",
                   "timestamp=2&lastTimestamp=1&data=%7B%7D&filler=" + std::string(100000, 'x') + "&token=" + token)["status"],
              1);

    // Testers can move the clock without a restart.
    auto time = [&] { return Post(connection, key, "/options/load", "device=")["time"].get<long long>(); };
    long long before = time();
    std::ofstream(folder.path / "days-ahead") << 7;
    kill(program.process, SIGHUP);
    while (time() < before + 7 * 86400) std::this_thread::sleep_for(std::chrono::milliseconds(10));

    EXPECT_EQ(std::filesystem::status(folder.path / "settings.json").permissions(), std::filesystem::perms(0600));
    EXPECT_EQ(program.End(SIGINT), 0);
}

TEST(GameServerProgram, LeavesPlayersAloneWhomAnotherOneServes) {
    TemporaryFolder folder;
    const std::string again = GAMESERVER " --port 0 --content tests/gameserver/content --data '" + folder.path.string() + "' 2>&1";
    GameServerProcess program(folder.path, "tests/gameserver/content");
    FILE* second = popen(again.c_str(), "r");
    char told[300] = "";
    EXPECT_TRUE(std::fgets(told, sizeof told, second));  // its name and version
    EXPECT_TRUE(std::fgets(told, sizeof told, second));
    EXPECT_EQ(told, "gameserver: " + folder.path.string() + "/players.db.lock is in use by another server\n");
    EXPECT_EQ(WEXITSTATUS(pclose(second)), 1);

    // A server that was killed leaves no lock behind.
    program.End(SIGKILL);
    GameServerProcess next(folder.path, "tests/gameserver/content");
}

TEST_F(GameServerTest, TellsWherePicturesAre) {
    Translations none(/*folder=*/"");
    GameSite site(server, none, /*port=*/0);
    httplib::Client connection("127.0.0.1", site.Port());
    connection.set_url_encode(false);
    EXPECT_EQ(connection.Get("/billing/vk/avatar/7%2F..%3Fx")->body, "http://pictures/7%2F..%3Fx.png");
    EXPECT_EQ(connection.Get("/billing/fb/avatar/7")->status, 404);  // the settings name only VK's pictures

    std::string url = game.Post("/upload/screenshot", {{"image", "/9j/AA=="}})["url"];
    ASSERT_TRUE(url.starts_with(site.Address()));
    EXPECT_EQ(connection.Get(url.substr(site.Address().size()))->body, std::string("\xff\xd8\xff\0", 4));
    // The three that came over HTTP; `game` asks the server directly.
    EXPECT_TRUE(site.Report().starts_with("1 players, 3 requests; the slowest answer took ")) << site.Report();
    now += 600;
    EXPECT_TRUE(site.Report().starts_with("0 players, 0 requests; ")) << site.Report();
}

TEST(GameServerProgram, LosesNothingThatItAnswered) {
    TemporaryFolder folder;
    constexpr int players = 8;
    std::vector<std::string> devices(players);
    std::vector<int> answered(players, 1);  // the stamp of the last save that had its answer; a new profile has 1
    {
        // 1. Killed while everybody saves.
        GameServerProcess program(folder.path, "tests/gameserver/content");
        std::string key = Key(folder.path);
        std::atomic<int> saves = 0;
        std::vector<std::thread> threads;
        for (int i = 0; i < players; i++)
            threads.emplace_back([&, i] {
                httplib::Client connection("127.0.0.1", program.port);
                connection.set_keep_alive(true);
                Json run = Post(connection, key, "/options/load", "device=");
                if (run.is_null()) return;
                devices[i] = run["device"];
                for (int save = 2;; save++) {
                    std::string number = std::to_string(save), last = std::to_string(save - 1);
                    std::string body = "data=%7B%22LaunchesCount%22%3A" + number + "%7D&timestamp=" + number + "&lastTimestamp=" + last;
                    if (Post(connection, key, "/player/save", body + "&token=" + run["token"].get<std::string>()).is_null()) return;
                    answered[i] = save;
                    saves++;
                }
            });
        while (saves < 200) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        program.End(SIGKILL);
        for (auto& thread : threads) thread.join();
    }

    // 2. The next server knows every save that had its answer; the one under way may have come through or not.
    GameServerProcess program(folder.path, "tests/gameserver/content");
    std::string key = Key(folder.path);
    httplib::Client connection("127.0.0.1", program.port);
    for (int i = 0; i < players; i++) {
        std::string token = Post(connection, key, "/options/load", "device=" + devices[i])["token"];
        // A save that builds on an old stamp is answered with the stored profile.
        Json profile = Post(connection, key, "/player/save", "timestamp=1&lastTimestamp=0&token=" + token)["profile"];
        EXPECT_GE(profile["timestamp"], answered[i]);
        EXPECT_LE(profile["timestamp"], answered[i] + 1);
        EXPECT_EQ(profile["data"].value("LaunchesCount", 1), profile["timestamp"]);
    }
}
