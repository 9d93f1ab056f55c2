#include <pthread.h>
#include <signal.h>
#include <sys/stat.h>

#include <atomic>
#include <charconv>
#include <cstdio>

#include "engine/net/JournalMarks.h"
#include "engine/net/ReadyNotice.h"
#include "rules/GameVersion.h"
#include "servers/gameserver/Files.h"
#include "servers/gameserver/site/GameSite.h"
#include "servers/gameserver/storage/Tables.h"

static const char usage[] =
    "gameserver --port N --data FOLDER --content FOLDER [--address A]\n"
    "Keeps the players and answers the game. N 0 takes any free port. FOLDER keeps what must last; it is made when missing.\n"
    "The catalogues are read from the content folder of the edition that it serves, such as build/content/drovane.\n"
    "gameserver --check --data FOLDER --content FOLDER\n"
    "Tells what is wrong in the data folder. The status is 1 if it would keep players out, and 3 if it wouldn't.\n";

struct Options {
    int port = -1;
    std::filesystem::path data, content;
    std::string address;
};

static bool Read(int count, char** words, Options& options) {
    for (int i = 1; i + 1 < count; i += 2) {
        std::string_view option = words[i], value = words[i + 1];
        if (option == "--port") {
            auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), options.port);
            if (error != std::errc() || *end || options.port < 0 || options.port > 65535) return false;
        } else if (option == "--data") {
            options.data = value;
        } else if (option == "--content") {
            options.content = value;
        } else if (option == "--address") {
            options.address = value;
        } else {
            return false;
        }
    }
    return count % 2 == 1 && options.port >= 0 && !options.data.empty() && !options.content.empty();
}

// A tester's clock: the file `days-ahead` holds the number of days by which the server's time is ahead of the machine's.
static double DaysAhead(const std::filesystem::path& dataFolder) {
    std::filesystem::path file = dataFolder / "days-ahead";
    if (!std::filesystem::exists(file)) return 0;
    std::string text = ReadFile(file);
    double days = -1;
    std::from_chars(text.data(), text.data() + text.size(), days);
    if (!(days >= 0 && days <= 3650)) throw std::runtime_error(file.string() + ": must hold a number from 0 to 3650");
    return days;
}

static void Serve(const Options& options, const sigset_t& signals) {
    std::filesystem::create_directories(options.data);
    ClaimFile(options.data / "players.db.lock");
    Translations translations(options.content / "texts", /*own=*/options.data / "texts");
    std::atomic<double> daysAhead = DaysAhead(options.data);
    GameServer game(options.data, options.content, translations.Stamp());
    game.clock = [&, machine = game.clock] { return machine() + daysAhead * 86400; };
    game.NumberNewcomersAboveNamed();  // so that nobody gets the number of a moderator named in the settings
    if (!options.address.empty()) game.ListenAt(options.address);
    GameSite site(game, translations, options.port);
    std::printf("gameserver ready at %s\n", site.Address().c_str());
    NotifyReady();

    // The first round does the same as SIGHUP: it tells whether the tester's clock is ahead. Any other signal ends the server.
    constexpr int nothing = -1;
    constexpr timespec reportEvery{600, 0};  // seconds
    for (int signal = SIGHUP; signal == SIGHUP || signal == nothing; signal = sigtimedwait(&signals, nullptr, &reportEvery)) {
        if (signal == nothing) {
            std::printf("%s\n", site.Report().c_str());
        } else {
            daysAhead = DaysAhead(options.data);
            if (daysAhead > 0) std::printf("The clock is %g days ahead.\n", daysAhead.load());
        }
        std::fflush(stdout);
    }
}

// Tells whether the server can start, and what it would warn of or leave out. It may be running meanwhile.
static int Check(const Options& options) {
    if (!exists(options.data)) throw std::runtime_error(options.data.string() + " is missing");
    Settings settings = Settings::Read(options.data);
    settings.CheckPlayersFile();
    if (exists(options.data / "players.db")) {
        Database players(options.data / "players.db", Database::Access::Read), empty(":memory:");
        UpdateTables(empty, {});
        const char* const version = "PRAGMA user_version";
        if (players.Run(version).Number(0) > empty.Run(version).Number(0))
            throw std::runtime_error("players.db was written by a newer server");
    }
    const Catalogue catalogue = Catalogue::Load(options.content / "catalogues", options.data / "catalogues");
    const Translations texts(options.content / "texts", options.data / "texts");
    const bool isRight = !settings.doubts && catalogue.doubts.empty() && !catalogue.mistakes && !texts.mistakes;
    std::puts(isRight ? "Everything is right." : "The server starts all the same.");
    return isRight ? 0 : 3;
}

int main(int count, char** words) {
    const std::string_view first = count > 1 ? words[1] : "";
    const bool isCheck = first == "--check";
    if (!isCheck && TellVersion("gameserver", count, words)) return 0;
    Options options;
    if (isCheck) options.port = 0;
    if (!Read(count - isCheck, words + isCheck, options)) return ShowUsage(usage, count, words);

    // Blocked in all threads: the main one waits for these signals, and then ends the server between two requests.
    sigset_t interrupts;
    sigemptyset(&interrupts);
    sigaddset(&interrupts, SIGINT);
    sigaddset(&interrupts, SIGTERM);
    sigaddset(&interrupts, SIGHUP);  // reads the tester's clock again
    pthread_sigmask(SIG_BLOCK, &interrupts, nullptr);

    signal(SIGPIPE, SIG_IGN);
    umask(077);  // the data folder holds secrets and addresses

    try {
        if (isCheck) return Check(options);
        Serve(options, interrupts);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%sgameserver: %s\n", errorMark, error.what());
        return 1;
    }
}
