#include <signal.h>
#include <sys/stat.h>

#include <charconv>
#include <cstdint>
#include <cstdio>

#include "rules/GameVersion.h"
#include "servers/http/HttpServer.h"
#include "servers/standinserver/StandInServer.h"

static const char usage[] =
    "standinserver --port N --data FOLDER [--content FOLDER]\n"
    "Plays the store, the verifier and the other outside hosts, on the loopback address only. N 0 takes any free port.\n"
    "The store sells the products of the edition whose content is named. GET /received lists what the hosts were told.\n";

int main(int count, char** words) {
    if (TellVersion("standinserver", count, words)) return 0;
    std::map<std::string, std::string> options;
    for (int i = 1; i + 1 < count; i += 2) options[words[i]] = words[i + 1];
    const std::string port = options["--port"], data = options["--data"], content = options["--content"];
    uint16_t portNumber = 0;
    const auto [end, error] = std::from_chars(port.data(), port.data() + port.size(), portNumber);
    const bool hasOthers = options.size() != 3;  // reading the three above has added them, given or not
    if (count % 2 == 0 || hasOthers || error != std::errc() || *end || data.empty()) return ShowUsage(usage, count, words);

    // Blocked before any thread starts, so that only sigwait below receives them.
    sigset_t interrupts;
    sigemptyset(&interrupts);
    for (const int interrupt : {SIGINT, SIGTERM}) sigaddset(&interrupts, interrupt);
    pthread_sigmask(SIG_BLOCK, &interrupts, nullptr);
    umask(077);  // the data folder holds the secret that seals receipts and proofs of login

    try {
        StandInServer hosts(data, content);
        const HttpServer http({.port = portNumber, .threads = 2, .mostConnections = 500, .longestBody = 8 << 20},
                              [&](const HttpRequest& request) { return hosts.Answer(request); });
        std::printf("standinserver ready at http://127.0.0.1:%d\n", http.Port());
        std::fflush(stdout);
        int heard;
        sigwait(&interrupts, &heard);
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "standinserver: %s\n", failure.what());
        return 1;
    }
}
