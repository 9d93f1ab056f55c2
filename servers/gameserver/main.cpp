#include <pthread.h>
#include <signal.h>
#include <sys/stat.h>
#include <unistd.h>

#include <charconv>
#include <cstdio>
#include <thread>

#include "servers/gameserver/HttpServer.h"

static const char usage[] =
    "gameserver --port N --data FOLDER --content FOLDER\n"
    "Keeps the players and answers the game. N 0 takes any free port. FOLDER keeps what must last; it is made when missing.\n"
    "The catalogues are read from the content folder of the edition that it serves, such as build/content/drovane.\n";

struct Options {
    int port = -1;
    std::filesystem::path data, content;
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
        } else {
            return false;
        }
    }
    return count % 2 == 1 && options.port >= 0 && !options.data.empty() && !options.content.empty();
}

int main(int count, char** words) {
    Options options;
    if (!Read(count, words, options)) {
        std::fputs(usage, stderr);
        return 2;
    }

    // Interrupts reach no thread unasked: the main one waits for them, and then ends the server between two requests.
    sigset_t interrupts;
    sigemptyset(&interrupts);
    sigaddset(&interrupts, SIGINT);
    sigaddset(&interrupts, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &interrupts, nullptr);

    umask(077);  // the data folder holds secrets and addresses

    try {
        std::filesystem::create_directories(options.data);
        Translations translations(options.content / "texts");
        GameServer game(options.data, options.content, translations.Stamp());
        HttpServer http(game, translations);
        int port = http.Bind(game.TheSettings().address, options.port);
        std::thread serving([&] {
            http.Run();
            kill(getpid(), SIGTERM);  // should it ever end by itself
        });
        while (!http.Runs()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        std::printf("gameserver ready at http://%s:%d\n", game.TheSettings().address.c_str(), port);
        std::fflush(stdout);

        int interrupt;
        sigwait(&interrupts, &interrupt);
        http.Stop();
        serving.join();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "gameserver: %s\n", error.what());
        return 1;
    }
}
