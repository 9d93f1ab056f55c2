// Puts a player's bad mobile network before the room server and the game server of this machine:
//     badnetwork ROOM-PORT GAME-PORT MILLISECONDS PER-CENT [MORE]
// Each way takes half the milliseconds, and a datagram of the room up to half of MORE longer. PER-CENT is the share of the
// datagrams that get lost each way, and of whole HTTP requests and answers. SIGUSR1 cuts the network, and SIGUSR2 restores it. The program
// prints its two ports, and then what becomes of each battle event that the game reports:
//     sent|answered BATTLE EVENT PATH
#include <httplib.h>
#include <signal.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <nlohmann/json.hpp>

#include "tools/roomplayers/BadLink.h"

namespace {
class WebLink {
public:
    WebLink(int serverPort, BadLink::Quality quality, const std::atomic<bool>& cut) : serverPort(serverPort), quality(quality), cut(cut) {
        const auto pass = [this](const httplib::Request& request, httplib::Response& answer) {
            if (!Pass(request, answer)) answer.set_content_provider(1, "text/plain", [](auto&&...) { return false; });  // hangs up
        };
        front.Get(".*", pass).Post(".*", [pass](const auto& request, auto& answer, const httplib::ContentReader& read) {
            httplib::Request whole = request;  // read here, because the library itself reads only short forms
            read([&](const char* bytes, size_t count) {
                whole.body.append(bytes, count);
                return true;
            });
            pass(whole, answer);
        });
        front.set_keep_alive_max_count(1);
        port = front.bind_to_any_port("127.0.0.1");
        std::thread([this] { front.listen_after_bind(); }).detach();
    }

    int Port() const { return port; }

private:
    bool Pass(const httplib::Request& request, httplib::Response& answer) const {
        if (!Travel()) return false;
        Note("sent", request);
        httplib::Client server("127.0.0.1", serverPort);
        server.set_read_timeout(60);
        // The game GETs only text files, in requests that have neither parameters nor a signature.
        const auto result = request.method == "GET" ? server.Get(request.path)
                                                    : server.Post(request.path, {{signature, request.get_header_value(signature)}},
                                                                  request.body, request.get_header_value("Content-Type"));
        if (!result) return false;
        constexpr int done = 1;  // the game server's status for a request that it hasn't refused
        const auto said = nlohmann::json::parse(result->body, nullptr, false);
        if (said.is_object() && said.value("status", 0) == done) Note("answered", request);  // even if the answer is then lost
        if (!Travel()) return false;

        answer.status = result->status;
        answer.set_header(signature, result->get_header_value(signature));
        answer.set_content(result->body, result->get_header_value("Content-Type"));
        return true;
    }

    // Returns false if the message is lost on the way.
    bool Travel() const {
        thread_local std::mt19937 random{std::random_device()()};
        std::this_thread::sleep_for(std::chrono::duration<double>(quality.delay));
        return !cut && std::uniform_real_distribution<>()(random) >= quality.loss;
    }

    static void Note(const char* fate, const httplib::Request& request) {
        httplib::Params form;
        httplib::detail::parse_query_text(request.body, form);
        for (const auto& [name, text] : form) {
            if (name != "events[]") continue;
            const auto event = nlohmann::json::parse(text);
            std::printf("%s %s %d %s\n", fate, form.find("battleId")->second.c_str(), event.value("eventId", -1),
                        event.value("path", "").c_str());
        }
    }

    static constexpr const char* signature = "X-SIGNATURE";
    const int serverPort;
    const BadLink::Quality quality;
    const std::atomic<bool>& cut;
    httplib::Server front;
    int port;
};
}

int main(int count, char** words) {
    if (count != 5 && count != 6) {
        std::fputs("badnetwork ROOM-PORT GAME-PORT MILLISECONDS PER-CENT [MORE]\n", stderr);
        return 2;
    }
    sigset_t signals;
    sigemptyset(&signals);
    for (int signal : {SIGUSR1, SIGUSR2}) sigaddset(&signals, signal);
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);
    std::setvbuf(stdout, nullptr, _IOLBF, 0);

    const BadLink::Quality quality{
        .loss = std::atof(words[4]) / 100, .delay = std::atof(words[3]) / 2000, .moreAtMost = count == 6 ? std::atof(words[5]) / 2000 : 0};
    BadLink rooms("127.0.0.1", std::atoi(words[1]), quality);
    const WebLink web(std::atoi(words[2]), quality, rooms.cut);
    std::printf("ports %d %d\n", rooms.Port(), web.Port());
    for (int signal; sigwait(&signals, &signal) == 0;) rooms.cut = signal == SIGUSR1;
}
