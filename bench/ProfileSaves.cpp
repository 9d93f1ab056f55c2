// Measures how many profile saves a second the game server handles from many players at once. Each is on disk before it is answered.
//
//   ProfileSaves [players at once] [stored profiles] [seconds]
#include <httplib.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <thread>

#include "engine/net/Digest.h"
#include "servers/gameserver/Players.h"
#include "servers/gameserver/Secrets.h"
#include "servers/gameserver/site/GameSite.h"

using Clock = std::chrono::steady_clock;

static std::string key;

static Json Post(httplib::Client& connection, const char* path, const std::string& body) {
    auto answer = connection.Post(path, {{"X-SIGNATURE", Digest({key, body})}}, body, "application/x-www-form-urlencoded");
    if (!answer || answer->status != 200)
        throw std::runtime_error(std::string(path) + " got no answer: " + httplib::to_string(answer.error()) +
                                 (answer ? std::to_string(answer->status) : ""));
    Json json = Json::parse(answer->body);
    if (json.at("status") != 1) throw std::runtime_error(std::string(path) + ": " + answer->body);
    return json;
}

int main(int count, char** words) {
    int players = count > 1 ? std::atoi(words[1]) : 50, stored = count > 2 ? std::atoi(words[2]) : 10000;
    double seconds = count > 3 ? std::atof(words[3]) : 5;

    // 1. A server with its profiles, in the current folder, because /tmp may be in memory, where writing takes no time.
    auto folder = std::filesystem::current_path() / ("ProfileSaves-" + RandomSecret(4));
    std::filesystem::create_directory(folder);
    {
        GameServer game(folder, PACKED_CONTENT);
        key = game.TheSettings().signingKey;
        Store(folder / "players.db").Change([&](Database& database) {
            Catalogue catalogue = Catalogue::Load(PACKED_CONTENT "/catalogues");
            for (int i = 0; i < stored; i++) AddPlayer(database, catalogue, game.clock());
        });

        Translations translations(/*folder=*/"");  // no texts are needed here
        GameSite site(game, translations, /*port=*/0);
        int port = site.Port();

        // 2. Every player saves as fast as the answers come. Each save changes something.
        std::vector<std::vector<double>> times(players);
        std::vector<std::thread> threads;
        auto start = Clock::now();
        for (auto& own : times)
            threads.emplace_back([&] {
                httplib::Client connection("127.0.0.1", port);
                connection.set_keep_alive(true);
                connection.set_tcp_nodelay(true);
                // Without a device id, each thread gets a new player, whose profile has the timestamp 1.
                std::string token = Post(connection, "/options/load", "device=")["token"], last = "1";
                for (int save = 2; Clock::now() - start < std::chrono::duration<double>(seconds); save++) {
                    auto begin = Clock::now();
                    std::string data = "%7B%22LaunchesCount%22%3A" + std::to_string(save) + "%7D";  // {"LaunchesCount":2}
                    Post(connection, "/player/save",
                         "data=" + data + "&timestamp=" + std::to_string(save) + "&lastTimestamp=" + last + "&token=" + token);
                    own.push_back(std::chrono::duration<double, std::milli>(Clock::now() - begin).count());
                    last = std::to_string(save);
                }
            });
        for (auto& thread : threads) thread.join();
        double took = std::chrono::duration<double>(Clock::now() - start).count();

        // 3. The result.
        std::vector<double> all;
        for (auto& own : times) all.insert(all.end(), own.begin(), own.end());
        std::ranges::sort(all);
        std::printf("%d players, %d stored profiles: %.0f saves a second; median %.1f ms, slowest of a hundred %.1f ms\n", players, stored,
                    all.size() / took, all[all.size() / 2], all[all.size() * 99 / 100]);
    }
    std::filesystem::remove_all(folder);
}
