// Measures how long players wait for the game server when it is full. Each keeps a connection open and sends a request every five seconds:
// mostly for the chat, every tenth time to save, and now and then for the leaderboards. There are also idle connections, which send
// nothing, or a byte a second. A new week begins halfway through.
//
//   Crowd [connected players] [players on the boards] [idle connections] [seconds] [port]
//
// With a port, they reach the server through nginx, which listens there with what hosts have in its site.
#include <arpa/inet.h>
#include <sys/epoll.h>
#include <sys/resource.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <fstream>
#include <random>
#include <regex>
#include <utility>

#include "engine/net/Digest.h"
#include "harness/GameServerProcess.h"
#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/Files.h"
#include "servers/gameserver/Players.h"
#include "servers/gameserver/Secrets.h"
#include "servers/gameserver/Settings.h"
#include "servers/gameserver/catalogue/Catalogue.h"
#include "servers/gameserver/community/Board.h"
#include "servers/gameserver/storage/Store.h"

constexpr double period = 5;  // seconds between a player's requests

static double Now() {
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

struct Player {
    std::string token, received;
    const char* asks = nullptr;  // what it waits for
    double since = 0;
    long long lastMessage = 0, saves = 1;
    int socket = -1;
};

// Players who won't connect need no profile: a leaderboard reads only cards.
static void Populate(Database& database, std::vector<Player>& players, int onBoards) {
    Catalogue catalogue = Catalogue::Load(PACKED_CONTENT "/catalogues");
    std::mt19937 chance(1);
    std::lognormal_distribution<double> experience(9, 1.5);
    int week = WeekOf(Now());
    database.RunScript("PRAGMA cache_size = -200000");  // 200 MB; a positive number would count pages
    for (int id = 1; id <= std::max(onBoards, int(players.size())); id++) {
        int score = 1000 + int(std::min(experience(chance), 1e9));
        if (id <= int(players.size())) {
            Profile profile = LoadProfile(database, AddPlayer(database, catalogue, Now()));
            profile.experience = score;
            profile.rewards.day = DayOf(Now());
            profile.rewards.scoredWeek = week;
            StoreProfile(database, profile);
            players[id - 1].token = StartSession(database, id);
        } else {
            database.Run("INSERT INTO cards VALUES (?1, 'Player' || ?1, ?2, 0, 0, '', '', 0, '')", id, score);
        }
        const int boardOfWeek = week * 2;  // as Board numbers them; 0 is the board of all time
        database.Run("INSERT OR REPLACE INTO scores (board, member, negated) VALUES (0, ?1, ?2), (?3, ?1, ?2 / 20)", id, -score,
                     boardOfWeek);
    }
    for (int weekOfBoard : {Board::allTime, week}) Board(database, Board::Of::Players, weekOfBoard).CountBands();
}

static int StartProxy(const std::filesystem::path& folder, int port, int serverPort) {
    std::string site = ReadFile("hosting/nginx.conf");
    const std::pair<const char*, std::string> changes[] = {
        {"8080", std::to_string(serverPort)},
        {"listen 443 ssl", "listen 127.0.0.1:" + std::to_string(port)},
        {"/var/log/nginx", folder.string()},
        {"\n[^\n]*(ssl|limit_conn )[^\n]*", ""},  // there is no certificate, and all players have the same address
    };
    for (auto& [from, to] : changes) site = std::regex_replace(site, std::regex(from), to);
    std::ofstream(folder / "nginx.conf") << "worker_processes auto; pid " << folder.string() << "/nginx.pid;\n"
                                         << "events { worker_connections 16384; } http {\n"
                                         << site << "}\n";
    if (std::system(("nginx -c " + (folder / "nginx.conf").string()).c_str())) throw std::runtime_error("nginx doesn't start");
    return port;
}

static int Connect(int port) {
    int connection = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address = {AF_INET, htons(uint16_t(port)), {htonl(INADDR_LOOPBACK)}};
    if (connect(connection, reinterpret_cast<sockaddr*>(&address), sizeof address)) throw std::runtime_error("no connection");
    return connection;
}

static void Ask(Player& player, long long turn, const std::string& key) {
    // The name of a chat room is sent with the number of the last message that the player has from it.
    std::string path = "/chat/getMessages", body = "country=" + std::to_string(player.lastMessage);
    player.asks = "chat";
    if (turn % 997 == 0) {
        path = "/chat/setMessage";
        player.asks = "message";
        body = "room=country&message=Hello+" + std::to_string(turn) + "&lastMessageId=" + std::to_string(player.lastMessage);
    } else if (turn % 101 == 0) {
        path = "/statistics/setScore";  // despite its name, it sets nothing
        player.asks = "boards";
    } else if (turn % 10 == 0) {
        path = "/player/save";
        player.asks = "save";
        body = "data=%7B%7D&lastTimestamp=" + std::to_string(player.saves) + "&timestamp=" + std::to_string(player.saves + 1);
        player.saves++;
    }
    body += "&token=" + player.token;
    std::string request = "POST " + path + " HTTP/1.1\r\nHost: game\r\nX-SIGNATURE: " + Digest({key, body}) +
                          "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
    player.since = Now();
    send(player.socket, request.data(), request.size(), MSG_NOSIGNAL);
}

// Returns true when the answer is complete.
static bool Receive(Player& player) {
    char bytes[65536];
    ssize_t count = recv(player.socket, bytes, sizeof bytes, 0);
    if (count <= 0) throw std::runtime_error("a player lost the connection");
    std::string& text = player.received.append(bytes, size_t(count));
    size_t body = text.find("\r\n\r\n");
    if (body == std::string::npos || text.size() < body + 4 + std::strtoul(&text[text.find("Content-Length: ") + 16], nullptr, 10))
        return false;
    if (text.compare(body + 4, 11, "{\"status\":1")) throw std::runtime_error("refused: " + text);
    if (size_t id = text.rfind("\"messageId\":"); id != std::string::npos) player.lastMessage = std::atoll(&text[id + 12]);
    text = std::string();
    return true;
}

// Keeps a connection open without ever sending a request: it sends nothing, or one byte with each call. If the server has closed the
// connection, it opens a new one and returns true.
static bool Pester(int& connection, bool drips, int port) {
    char byte;
    bool closed = connection >= 0 && (recv(connection, &byte, 1, MSG_DONTWAIT) >= 0 || errno != EAGAIN);
    if (closed) close(connection);
    if (closed || connection < 0) connection = Connect(port);
    if (drips) send(connection, "P", 1, MSG_NOSIGNAL);
    return closed;
}

static void Report(const std::map<std::string, std::vector<double>>& waits) {
    for (auto [kind, times] : waits) {
        std::ranges::sort(times);
        std::printf("%-24s %6zu requests: median %5.1f ms, 99th percentile %5.1f ms, longest %5.1f ms\n", kind.c_str(), times.size(),
                    times[times.size() / 2], times[times.size() * 99 / 100], times.back());
    }
}

int main(int count, char** words) {
    auto argument = [&](int place, int otherwise) { return count > place ? std::atoi(words[place]) : otherwise; };
    std::vector<Player> players(argument(1, 10000));
    std::vector<int> idle(argument(3, 1000), -1);
    int seconds = argument(4, 30);
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);

    // 1. The real program. Its folder is on a disk, and not in /tmp, which may be in memory, where writing takes no time.
    auto folder = std::filesystem::current_path() / ("Crowd-" + RandomSecret(4));
    std::filesystem::create_directory(folder);
    std::string key = Settings::Load(folder).signingKey;
    Store(folder / "players.db").Change([&](Database& database) { Populate(database, players, argument(2, 1000000)); });
    GameServerProcess server(folder);
    const int port = argument(5, 0) ? StartProxy(folder, argument(5, 0), server.port) : server.port;

    // 2. The players' requests are spread evenly over time. Each player connects with the first one.
    std::map<std::string, std::vector<double>> waits;
    int events = epoll_create1(0), closed = 0, skipped = 0;
    long long turn = 0, pestered = 0;
    std::string phase = "before: ";
    for (double start = Now(), time = 0; time < seconds; time = Now() - start) {
        for (; turn < time / period * double(players.size()); turn++) {
            Player& player = players[turn % players.size()];
            if (player.socket < 0) {
                player.socket = Connect(port);
                epoll_event readable = {EPOLLIN, {&player}};
                epoll_ctl(events, EPOLL_CTL_ADD, player.socket, &readable);
            }
            if (player.asks)
                skipped++;
            else
                Ask(player, turn + turn / (long long)players.size(), key);  // one more each round, so that a player's requests vary
        }
        for (; pestered < time * double(idle.size()); pestered++) closed += Pester(idle[pestered % idle.size()], pestered % 2, port);
        if (time > seconds / 2 && phase == "before: ") {
            phase = "new week: ";
            std::ofstream(folder / "days-ahead") << 7;
            kill(server.process, SIGHUP);  // makes it read that file, and its clock jumps
        }

        epoll_event ready[256];
        for (int i = 0, number = epoll_wait(events, ready, 256, 1); i < number; i++) {
            Player& player = *static_cast<Player*>(ready[i].data.ptr);
            if (!Receive(player)) continue;
            for (auto* kind : {std::exchange(player.asks, nullptr), "all"}) waits[phase + kind].push_back((Now() - player.since) * 1000);
        }
    }

    // 3. The result. The peak of memory is that of the server alone. The usage of the children would count what fork() copied, too.
    std::string status = ReadFile("/proc/" + std::to_string(server.process) + "/status");
    server.End(SIGTERM);
    rusage usage{};
    getrusage(RUSAGE_CHILDREN, &usage);
    double cpu = double(usage.ru_utime.tv_sec + usage.ru_stime.tv_sec) + double(usage.ru_utime.tv_usec + usage.ru_stime.tv_usec) / 1e6;
    if (port != server.port && std::system(("nginx -s stop -c " + (folder / "nginx.conf").string()).c_str()))
        std::fprintf(stderr, "nginx is still running\n");
    Report(waits);
    std::printf("server: %d MB at most, %.2f ms of CPU a request; %d idle connections closed; %d turns missed\n",
                std::atoi(&status[status.find("VmHWM:") + 6]) / 1024, cpu * 1000 / double(turn), closed, skipped);
    std::filesystem::remove_all(folder);
}
